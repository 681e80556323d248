/*
 * Defines a small flanger product through the functions a plug-in entry asks for, and the helpers
 * with which tests drive its editor. A hosted instance is built by parking a hosting factory,
 * letting the host create the plug-in, and picking up the editor that was made on the way. Both
 * handovers go through file-level variables, so instances must be built one after another. After
 * that, actions go through the host's dispatcher, the skin's objects or simulated input, most
 * followed by a wait.
 */
#include "tests/plugin_gui/EditorFixture.h"

#include "datamodel/Objects/captured/IAction.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "dsp/CFilterProductInfo.h"
#include "dsp/CPackageInfo.h"
#include "dsp/flanger/CFlanger.h"
#include "foundation/CoreUtilities/TCollection.h"
#include "platform/appkit/dialogs/DialogPanel.h"
#include "platform/appkit/views/NSApplication.h"
#include "plugin/vst/entry/Product.h"
#include "plugin/vst/entry/VSTPluginMain.h"

namespace Vantor::Audio::Plugin {

using namespace DataModel::Objects;

namespace {

// Not owning: the editor belongs to whoever called CreatePluginGUI, and this is only good for
// fetching it straight after creation.
CProbedEditor* newestEditor = nullptr;
CProbedEditor::CMakeHostingFactory nextHostingFactory;

// Runs while the argument for `host` is evaluated, so the factory is in place before the host can
// call the entry.
auto PrepareEntry(CProbedEditor::CMakeHostingFactory makeHostingFactory) {
    nextHostingFactory = std::move(makeHostingFactory);
    return VSTPluginMain;
}

std::string InHome(const char* name) {
    return std::string(std::getenv("HOME")) + "/" + name;
}

auto CopyInfos(const auto& params) {
    using CInfos = CAudioPluginDefaultSettings::CParamInfos;
    std::vector<CParamInfo> infos;
    for (int i = 0; i < params.GetCount(); ++i)
        infos.emplace_back(params.GetItem(i).GetInfo());
    return CoreUtilities::TCollection<CParamInfo, IConstParamInfo, CInfos>(params.GetCount(),
                                                                           infos.data());
}

// Depth first: a label's own lines come before those of its subviews. One space parts the pieces
// unless the text is empty or already ends in one, so "Save" and "changes?" give "Save changes?".
void CollectWords(NSView* view, std::string& words) {
    if (const auto* label = platform::Cast<platform::appkit::Label>(view)) {
        for (const std::string& line : label->Lines())
            if (!line.empty()) words += (words.empty() || words.ends_with(' ') ? "" : " ") + line;
    }
    for (const auto& child : view->Subviews())
        CollectWords(child, words);
}

} // namespace

// The product

bool CanCreatePlugin() {
    return true;
}

const DSP::CFilterProductInfo& GetPluginObjectInfo() {
    static const DSP::CFilterProductInfo info("Maker", "Edited", "3.1", "The Maker", "", 5, "");
    return info;
}

const IPackageInfo& GetPluginPackageInfo() {
    static const CPackageInfo info("Maker", "Editors", "Mono");
    return info;
}

int GetPluginUniqueID() {
    return CCONST('e', 'd', 'i', 't');
}

double GetPluginOutputRefreshRate() {
    return 50;
}

CPluginOptions GetPluginOptions() {
    return kDefaultPluginOptions;
}

std::unique_ptr<DSP::IFilter> CreatePluginFilter() {
    return std::make_unique<PluginsFilters::CFlanger>();
}

std::unique_ptr<IPluginGUI> CreatePluginGUI() {
    // The exchange empties the slot, so a factory serves one editor and can't leak into the next.
    auto editor = std::make_unique<CProbedEditor>(std::exchange(nextHostingFactory, nullptr));
    newestEditor = editor.get();
    return editor;
}

// The editor

CProbedEditor::CPaths::CPaths()
    : CAudioPluginDllFilePaths(&GetPluginPackageInfo()), factorySkin_(InHome("factory.xml")),
      about_(InHome("about.xml")), manual_(InHome("manual.pdf")), legal_(InHome("Legal")) {}

CProbedEditor::CProbedEditor(CMakeHostingFactory makeHostingFactory)
    : CAudioPluginSkinGUI(std::move(makeHostingFactory)) {}

// The destructor calls this with null too, while `paths_` and `settings_` still exist; the base
// class then gets null instead of `plugin`.
void CProbedEditor::Connect(const IPluginGUIConnections* connections) {
    plugin.CopyFrom(connections);
    if (connections) {
        settings_.SetParamInfos(CopyInfos(*plugin.inputParams), CopyInfos(*plugin.outputParams));
        settings_.Load();
    }
    // Set after the copy, so that the base class sees the test's paths and settings rather than
    // the ones copied in.
    plugin.dataPath = &paths_;
    plugin.defaultSettings = &settings_;
    CAudioPluginSkinGUI::Connect(connections ? &plugin : nullptr);
}

// The instance

CEditedPlugin::CEditedPlugin(CProbedEditor::CMakeHostingFactory makeHostingFactory)
    : host(PrepareEntry(std::move(makeHostingFactory))), editor(*newestEditor) {}

void CEditedPlugin::Open() {
    // The parent is just a non-null number, not a view, so nothing may dereference it.
    host.Dispatch(effEditOpen, 0, 0, reinterpret_cast<void*>(1));
    Wait();
}

// Needs an open editor, as the native handle is used unchecked.
NSWindow* CEditedPlugin::GetWindow() const {
    return static_cast<NSView*>(editor.GetNativeHandle())->window();
}

void CEditedPlugin::Click(int x, int y, platform::testing::MouseButton button) {
    // Callers count y from the top, the window from the bottom: in a window 40 high, y 0 becomes
    // 39 and y 39 becomes 0.
    const double height = GetWindow()->frame().size.height;
    platform::testing::Click(GetWindow(), NSMakePoint(x, height - 1 - y), button);
    platform::testing::TurnFor(1); // the next is no double click
}

// Find goes through `editor.model`, which is null until a skin has registered its objects, so open
// the editor first. An unknown id throws.
double CEditedPlugin::Get(const char* id) {
    return Find<IConstCaptureParam>(id).GetValue();
}

void CEditedPlugin::Set(const char* id, double value) {
    Find<ICaptureParam>(id).SetValue(value);
    Wait();
}

std::string CEditedPlugin::GetPresetName() {
    return Find<IConstCaptureString>("current_preset.name").GetValue();
}

bool CEditedPlugin::IsEnabled(const char* action) {
    return Find<IConstAction>(action).IsEnabled();
}

void CEditedPlugin::Run(const char* action) {
    Find<IConstAction>(action).Execute();
    Wait();
}

void CEditedPlugin::Choose(std::vector<std::string> titles, const std::function<void()>& then) {
    // The answers must be lined up before the menu opens, since Run returns only after the action
    // has executed.
    platform::testing::AnswerNextMenu(std::move(titles));
    then();
    Run("OpenMenu");
}

// The fixture

EditorTest::EditorTest() {
    platform::testing::UseNoScreen();
    // The name has to match the one CPaths gives for the factory skin.
    WriteSkin("factory.xml", kFactoryWidth);
}

std::string EditorTest::WriteSkin(const std::string& name, int width, const std::string& more) {
    Write(home / name, R"(<SKIN name="Plain" height="40" width=")" + std::to_string(width) + R"(">
        <PARAM id="page" min="0" max="9" default="1" persistent="true"/>
        <INVISIBLE_PARAM_BUTTON param_id="dsp.input0" width="20" height="20"/>)" +
                           more + "</SKIN>");
    return home / name;
}

void EditorTest::ReadNextMessage() {
    // The lambda runs when the message appears, so `messages` grows then and not at this call, and
    // the fixture must still be alive.
    platform::testing::AnswerNextModalRun([this] {
        NSWindow* alert = NSApplication::sharedApplication()->keyWindow();
        CollectWords(alert->RootView(), messages.emplace_back());
        platform::testing::Type(alert, "\r");
    });
}

void EditorTest::SetPresetSkin(CEditedPlugin& plugin, const std::string& file) {
    plugin.Choose({"Set Preset Skin..."}, [&] { platform::testing::AnswerNextPanel(file); });
}

} // namespace Vantor::Audio::Plugin
