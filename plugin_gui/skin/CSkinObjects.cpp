/*
 * Fills a skin's model with what the plug-in and the editor offer, guided by the skin's requests.
 * Expose adds the plug-in's objects, the editor's actions, the MIDI setup actions and the
 * plug-in's own models, while ExposePreset adds the preset's name and modified mark. The model
 * only borrows the actions: most belong to the editor, and the setup actions are kept in
 * setupActions_ until Release. A setup command that is running is also held by runningCommand_, so
 * it can outlast its action; Disconnect lets go of both.
 */
#include "plugin_gui/skin/CSkinObjects.h"

#include "SkinEngine/model/AddSkinObject.h"
#include "SkinEngine/model/exposure/ExposeModelObjects.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "foundation/System/threads/Invoke.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/model/ExposePlugin.h"
#include "plugin/model/IAudioPluginModel.h"
#include "plugin_gui/CEditorCore.h"
#include "plugin_gui/actions/CEditorActions.h"
#include "plugin_gui/dialogs/CMIDIAutomSetupCommand.h"

namespace Vantor::Audio::Plugin {

using AppEngine::ISkinModel;
using AppEngine::ISkinModelExposure;
using namespace DataModel::Objects;

CSkinObjects::CSkinObjects(CEditorCore& core, CEditorActions& actions)
    : core_(core), actions_(actions) {}

// Defined here and not in the header, which itself only declares IConstAction: destroying
// setupActions_ needs the complete type.
CSkinObjects::~CSkinObjects() = default;

void CSkinObjects::Expose(const ISkinModelExposure& requests) {
    ExposePlugin(requests);
    ExposeActions(requests);
    // ExposeSetupActions dereferences the last message without a test of its own, so this check
    // has to stay in front of it.
    if (core_.GetLastMIDIMessage()) {
        ExposeSetupActions(requests, EParamSide::Input);
        ExposeSetupActions(requests, EParamSide::Output);
    }
    ExposeModels(requests);
}

// The skin's model holds plain pointers to these actions. Clearing them while the skin is still
// loaded would leave those pointers dangling.
void CSkinObjects::Release() {
    setupActions_.clear();
}

void CSkinObjects::Disconnect() {
    Release();
    // If a command is running, this may destroy it in the middle of its Execute; RunHeld is
    // written to notice that.
    runningCommand_.reset();
}

void CSkinObjects::ExposeActions(const ISkinModelExposure& requests) {
    ISkinModel& model = core_.GetSkinWindow().GetSkinModel();
    // Adds an action only under a name that the skin asks for. The false leaves the action with
    // the editor, so it has to outlive its use in the model.
    const auto offer = [&](const char* name, IConstAction& action) {
        if (requests.IsRequested(name)) model.AddAction(name, &action, false);
    };
    offer("OpenMenu", actions_.openMenu);
    offer("OpenPresetsMenu", actions_.openPresetsMenu);
    offer("DisplayAbout", actions_.about);
    offer("OpenManual", actions_.userManual);
    offer("OpenWebsite", actions_.checkForUpdates);
    offer("ResetPresetMIDISettings", actions_.resetMIDISettings);
    if (actions_.undo) offer("Undo", *actions_.undo);
    if (actions_.redo) offer("Redo", *actions_.redo);
    // The offers below work on presets and are left out without a manager; those above do not
    // depend on one.
    if (!core_.GetPlugin().presetsManager) return;
    offer("LoadPreset", actions_.loadPreset);
    offer("SavePreset", actions_.savePreset);
    offer("SaveAsDefaultPreset", actions_.saveAsDefault);
    offer("NextPreset", actions_.nextPreset);
    offer("PreviousPreset", actions_.previousPreset);
}

void CSkinObjects::ExposeSetupActions(const ISkinModelExposure& requests, EParamSide side) {
    const CGUIConnections& plugin = core_.GetPlugin();
    const bool isInput = side == EParamSide::Input;
    // A plug-in without parameters on this side has nothing to set up, and the loop below would
    // dereference the null list.
    if (isInput ? !plugin.inputParams : !plugin.outputParams) return;

    AppEngine::CGUISkinWindow& window = core_.GetSkinWindow();
    IMIDIController::CSettings& settings = isInput ? plugin.midiController->GetInputSettings()
                                                   : plugin.midiController->GetOutputSettings();
    const CMIDIAutomSetupCommand::CContext context{
        .parent = window,
        .lastMessage = *core_.GetLastMIDIMessage(),
        .skinCapture = window.GetSkinUI(),
        .stateChanged = core_.GetStateChangedCommand(),
        .usesGlobal =
            isInput ? plugin.useDefaultMIDIInputSettings : plugin.useDefaultMIDIOutputSettings,
        .side = side,
        .learned = &core_.GetAnnounceEditCommand(),
        .stateApplied = &window.GetSkinModel().GetEnabledChangedEvent()};

    // One index picks the setting, the parameter and the name, so the lists have to run in
    // parallel. Index 2 of the inputs answers to "Show_dsp.input2_ControlSetup".
    for (int i = 0; i < settings.GetCount(); ++i) {
        const std::string name =
            (isInput ? "Show_dsp.input" : "Show_dsp.output") + std::to_string(i) + "_ControlSetup";
        if (!requests.IsRequested(name.c_str())) continue;
        const IConstCaptureParam& param =
            isInput ? plugin.inputParams->GetItem(i) : plugin.outputParams->GetItem(i);
        // Shared, not owned by the action alone, so that RunHeld can keep the command when the
        // action is destroyed.
        const auto command =
            std::make_shared<CMIDIAutomSetupCommand>(context, settings.GetItem(i), param.GetInfo());
        setupActions_.push_back(std::make_unique<CAction>(
            new System::TFunctionCommand([this, command] { RunHeld(command); }), true));
        window.GetSkinModel().AddAction(name.c_str(), setupActions_.back().get(), false);
    }
}

/// The skin, and with it the command's action, may go while the command's menu is open.
void CSkinObjects::RunHeld(std::shared_ptr<Core::ICommand> command) {
    // Taken before the move below, which leaves command empty. Being weak, it does not keep the
    // command alive and so can tell whether it has gone.
    const std::weak_ptr<Core::ICommand> life = command;
    runningCommand_ = std::move(command);
    // Release during this call destroys the action, but runningCommand_ still holds the command.
    // Disconnect drops that as well; life has then expired, and no member may be touched after the
    // return.
    runningCommand_->Execute();
    // When it is gone all the same, the editor may be gone too.
    if (!life.expired()) runningCommand_.reset();
}

// Both objects are read-only views of the core: they read through its getter, and its event tells
// of a change. So the core has to outlive them.
void CSkinObjects::ExposePreset(const ISkinModelExposure& requests) {
    ISkinModel& model = core_.GetSkinWindow().GetSkinModel();
    OfferSkinObject(model, requests, "current_preset.name", [&] {
        CStringInfo info;
        info.SetName("Preset Name");
        info.SetDefaultValue("No Name");
        return DataModel::WrapConstString(info, core_, &CEditorCore::GetPresetName,
                                          core_.GetPresetNameChangedEvent());
    });
    OfferSkinObject(model, requests, "current_preset.modified", [&] {
        CParamInfo info = DataModel::MakeBooleanInfo();
        info.SetName("Preset Modified");
        return DataModel::WrapConstParam(info, core_, &CEditorCore::IsModified,
                                         core_.GetModifiedChangedEvent());
    });
}

void CSkinObjects::ExposePlugin(const ISkinModelExposure& requests) {
    AppEngine::CGUISkinWindow& window = core_.GetSkinWindow();
    // The commands are passed by address. That is why the two that stop the MIDI defaults are
    // members and not locals: they have to last beyond this call.
    AppEngine::ExposePluginObjects(core_.GetPlugin(), window.GetSkinModel(), &requests,
                                   {.stateChanged = &window.GetModelStateCommand(),
                                    .trackedStateChanged = &window.GetTrackedChangeCommand(),
                                    .stopDefaultMIDIInput = &stopDefaultMIDIInput_,
                                    .stopDefaultMIDIOutput = &stopDefaultMIDIOutput_});
}

void CSkinObjects::ExposeModels(const ISkinModelExposure& requests) {
    ISkinModel& skinModel = core_.GetSkinWindow().GetSkinModel();
    IAudioPluginModel* models = core_.GetPlugin().pluginModel;
    if (!models) return;
    // Each of the three models may be missing. Those that exist all go into the one skin model.
    for (ISkinModel* model :
         {models->GetModel(), models->GetSharedModel(), models->GetGlobalModel()})
        if (model) AppEngine::ExposeModelObjectsMT(skinModel, *model, &requests);
}

// Runs through stopDefaultMIDIInput_. A plug-in without this switch has a null pointer here, and
// nothing happens.
void CSkinObjects::StopDefaultMIDIInput() {
    if (auto* usesDefaults = core_.GetPlugin().useDefaultMIDIInputSettings)
        usesDefaults->SetValue(false);
}

void CSkinObjects::StopDefaultMIDIOutput() {
    if (auto* usesDefaults = core_.GetPlugin().useDefaultMIDIOutputSettings)
        usesDefaults->SetValue(false);
}

} // namespace Vantor::Audio::Plugin
