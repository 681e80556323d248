#pragma once

#include "plugin_gui/ICustomPluginGUI.h"

#include <functional>
#include <memory>
#include <string>

namespace Vantor::Core {
class ICommand;
}
namespace Vantor::Containers {
class INamedAttributes;
}
namespace Vantor::GUI {
class IMenu;
}
namespace Vantor::AppEngine {
class ISkinModel;
class ISkinModelExposure;
class ISkinWindow;
} // namespace Vantor::AppEngine

namespace Vantor::Audio::Plugin {

/// The editor of a plug-in: shows a skin in the host's view, with menus, presets and settings
/// around it. The plug-in's core owns it. Until it is opened it touches no screen, font or skin.
///
/// It belongs to the thread that opened it. States are saved and loaded on any, without waiting for
/// that thread, which shows what was loaded when it gets round to it.
class CAudioPluginSkinGUI : public ICustomPluginGUI {
public:
    /// Makes the factory of the action by which a skin hosts another plug-in. It is given the
    /// skin's window, the command that reports a change of state, and the global model or null.
    using CMakeHostingFactory = std::function<std::unique_ptr<AppEngine::ICustomActionFactory>(
        AppEngine::ISkinWindow&, Core::ICommand&, AppEngine::ISkinModel*)>;

    /// Without the function, skins cannot host.
    explicit CAudioPluginSkinGUI(CMakeHostingFactory makeHostingFactory = nullptr);
    ~CAudioPluginSkinGUI() override;

    void Connect(const IPluginGUIConnections* connections) override;
    bool Open(id parentView) override;
    void Close() override;
    void SetVisible(bool isVisible) override;
    void SetRect(const Core::C2DRectangle& rectangle) override;
    void Redraw() override;
    Core::C2DSize GetSize() const override;
    const char* GetSkinName() const override { return ""; }
    id GetNativeHandle() const override;
    double GetOpacity() const override;
    Core::IEventProvider& GetSizeChangedEvent() const override;
    Core::IEventProvider& GetStateChangedEvent() const override;
    Core::IEventProvider& GetEditedEvent() const override;
    Core::IEventProvider& GetOpacityChangedEvent() const override;

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;
    void BeginStateLoad() override;
    void EndStateLoad() override;
    void MakeWayForHost() override;

    bool RegisterCustomObject(const char* type, AppEngine::ICustomActionFactory* factory,
                              bool isOwned) override;
    bool RegisterCustomWidget(const char* name, AppEngine::ICustomWidgetFactory* factory,
                              bool isOwned) override;
    void SetSkinVariable(const char* name, const char* value) override;

    virtual void OpenMenu();
    virtual void OpenPresetsMenu();
    void BuildPresetsMenu(GUI::IMenu& menu);
    virtual void ShowAbout();
    virtual void OpenSkinsPage();
    virtual void OpenWebsite();
    virtual void OpenManual();
    virtual void OpenLegalInformation();

protected:
    // The steps of loading a skin, in their order.
    virtual void OnRegisterDefines(Containers::INamedAttributes&) {}
    virtual void OnSkinPreParsed(AppEngine::ISkinModelExposure&) {}
    virtual void OnRegisterSkinObjects(AppEngine::ISkinModelExposure&, AppEngine::ISkinModel&) {}
    virtual void OnSkinLoaded() {}

    // On the thread that saves or loads.
    virtual void WriteState(Serialization::IWriteDataStream& stream) const;
    virtual void ReadState(const Serialization::IReadDataStream& stream);

    // On the editor's.
    virtual void DisableSkinModel();
    virtual void EnableSkinModel();
    /// The chosen skin or, when that is broken, what the user makes of it.
    bool LoadSkin();

private:
    struct CParts;

    bool LoadSkinFile(const std::string& file);
    void UnloadSkin();
    void SetDefines();
    void RegisterHostingAction();
    void RunOnEditorThread(void (CAudioPluginSkinGUI::*function)());
    void ShowLoadedState();
    void DropEdits();
    void OnSkinWindowSizeChanged();

    const CMakeHostingFactory makeHostingFactory_;
    const std::unique_ptr<CParts> parts_;
};

} // namespace Vantor::Audio::Plugin
