#pragma once

#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/ISkinModel.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "platform/appkit/testing/Testing.h"
#include "plugin/editor/CGUIConnections.h"
#include "plugin/settings/CAudioPluginDefaultSettings.h"
#include "plugin/settings/CAudioPluginDllFilePaths.h"
#include "plugin_gui/CAudioPluginSkinGUI.h"
#include "tests/plugin/FilesTest.h"
#include "tools/vsthost/CHostedEffect.h"

namespace Vantor::Audio::Plugin {

/// The real editor, with a look into its skin, and with delivered files and preferences that lie in
/// the test's home folder.
class CProbedEditor : public CAudioPluginSkinGUI {
public:
    explicit CProbedEditor(CMakeHostingFactory makeHostingFactory);
    ~CProbedEditor() override { Connect(nullptr); }

    void Connect(const IPluginGUIConnections* connections) override;

    CGUIConnections plugin;
    AppEngine::ISkinModel* model = nullptr;
    int loads = 0;

private:
    class CPaths : public CAudioPluginDllFilePaths {
    public:
        CPaths();
        const char* GetFactoryDefaultSkinPath() const override { return factorySkin_.c_str(); }
        const char* GetAboutFilePath() const override { return about_.c_str(); }
        const char* GetManualFilePath() const override { return manual_.c_str(); }
        const char* GetLegalFolderPath() const override { return legal_.c_str(); }

    private:
        const std::string factorySkin_;
        const std::string about_;
        const std::string manual_;
        const std::string legal_;
    };

    void OnSkinPreParsed(AppEngine::ISkinModelExposure& requests) override {
        requests.AddRequest("*");
    }
    void OnRegisterSkinObjects(AppEngine::ISkinModelExposure&,
                               AppEngine::ISkinModel& skinModel) override {
        model = &skinModel;
    }
    void OnSkinLoaded() override { ++loads; }

    CPaths paths_;
    CAudioPluginDefaultSettings settings_{paths_};
};

/// A flanger with that editor, in a host.
class CEditedPlugin {
public:
    explicit CEditedPlugin(CProbedEditor::CMakeHostingFactory makeHostingFactory = nullptr);

    void Open();
    void Close() { host.Dispatch(effEditClose); }
    /// Lets the skin catch up.
    static void Wait() { platform::testing::TurnFor(0.3); }

    NSWindow* GetWindow() const;
    void Click(int x, int y, platform::testing::MouseButton button = {});
    /// The skins of the tests differ by it.
    int GetWidth() const { return editor.GetSize().GetWidth(); }

    template <class Object>
    Object& Find(const char* id) {
        if (auto* object = AppEngine::FindSkinObject<Object>(editor.model->GetObjects(), id, false))
            return *object;
        throw std::logic_error(std::string("the skin has no ") + id);
    }
    double Get(const char* id);
    void Set(const char* id, double value);
    std::string GetPresetName();
    bool IsModified() { return Get("current_preset.modified") != 0; }
    bool IsEnabled(const char* action);
    void Run(const char* action);
    /// From the main menu. The answers to what that asks are given by `then`.
    void Choose(
        std::vector<std::string> titles, const std::function<void()>& then = [] {});

    VSTHost::CHostedEffect host;
    CProbedEditor& editor;
};

class EditorTest : public CFilesTest {
protected:
    static constexpr int kFactoryWidth = 100;

    EditorTest();

    /// 40 pixels high, with a switch for the bypass in its middle; it keeps a value called "page".
    std::string WriteSkin(const std::string& name, int width, const std::string& more = "");
    /// Has the user note the words of the next message in `messages`, and confirm it.
    void ReadNextMessage();
    void SetPresetSkin(CEditedPlugin& plugin, const std::string& file);

    const GUI::CNSAutoreleasePool pool;
    std::vector<std::string> messages;
};

} // namespace Vantor::Audio::Plugin
