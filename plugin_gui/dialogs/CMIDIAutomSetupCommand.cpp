#include "plugin_gui/dialogs/CMIDIAutomSetupCommand.h"

#include "gui/osx/menus/Menus.h"
#include "gui/osx/windows/NativeWindows.h"
#include "gui/system/SystemServices.h"
#include "plugin/MIDI/IMIDICCMessage.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin_gui/dialogs/CGUIControlSetupDialog.h"

namespace Vantor::Audio::Plugin {

namespace {
enum EMenuItem { kLearn, kUnlearn, kAutomation, kSettings };
}

CMIDIAutomSetupCommand::CMIDIAutomSetupCommand(const CContext& context, IMIDICCSetting& setting,
                                               const DataModel::Objects::IConstParamInfo& paramInfo)
    : context_(context), setting_(setting), paramInfo_(paramInfo), gesture_({&context.skinCapture}),
      learnGesture_({&context.skinCapture}),
      endLearningLater_(this, &CMIDIAutomSetupCommand::EndLearningInVain,
                        context.parent.GetThreadInvoker()) {
    for (Core::ICommand* command :
         std::initializer_list<Core::ICommand*>{&context.stateChanged, &endLearningLater_}) {
        connections_.emplace_back(setting.GetChangedEvent(), command);
        if (context.usesGlobal)
            connections_.emplace_back(context.usesGlobal->GetValueChangedEvent(), command);
    }
    messageListener_.ListenTo(&context.lastMessage.GetChangedEvent());
}

CMIDIAutomSetupCommand::~CMIDIAutomSetupCommand() = default;

void CMIDIAutomSetupCommand::Execute() {
    const Core::C2DPoint position = GUI::GetMouseScreenPosition();
    int choice = GUI::CPopupMenu::kNoChoice;
    if (gesture_.Continue([&] { choice = ShowMenu(position); }))
        gesture_.Finish([&] { ActOn(choice, position); });
}

int CMIDIAutomSetupCommand::ShowMenu(const Core::C2DPoint& position) const {
    GUI::CPopupMenu menu;
    for (const char* title : {"MIDI Learn", "MIDI Unlearn", "Enable Automation", "Settings..."})
        menu.AddItem(title);
    menu.SetItemChecked(kLearn, learner_ != nullptr);
    menu.SetItemChecked(kAutomation, setting_.IsAutomationEnabled());
    menu.SetItemEnabled(kAutomation, context_.side == EParamSide::Output);
    return menu.Show(&context_.parent, position);
}

void CMIDIAutomSetupCommand::ActOn(int choice, const Core::C2DPoint& position) {
    switch (choice) {
    case kLearn:
        return ToggleLearning();
    case kUnlearn:
        learner_.reset();
        if (setting_.IsMIDIEnabled()) LeaveGlobalSettings();
        return setting_.SetMIDIEnabled(false);
    case kAutomation:
        LeaveGlobalSettings();
        return setting_.SetAutomationEnabled(!setting_.IsAutomationEnabled());
    case kSettings:
        return ShowDialog(position);
    }
}

void CMIDIAutomSetupCommand::ToggleLearning() {
    if (learner_) return learner_.reset();
    learner_ = std::make_unique<CMIDILearner>(context_.lastMessage, setting_, false);
}

/// Only the first controller switches MIDI on: the setting names one already, and a learning that
/// hears none must leave no trace.
void CMIDIAutomSetupCommand::OnMessage() {
    if (!learner_) return;
    // Some hosts only hide an editor that is closed.
    if (!GUI::IsNativeWindowShown(context_.parent.GetWindow())) return learner_.reset();
    if (learner_->IsEnabled() || !IsFromController(context_.lastMessage)) return;
    learnGesture_.Finish([this] {
        LeaveGlobalSettings();
        learner_->SetEnabled(true);
        learner_->Learn();
        setting_.SetMIDIEnabled(true);
        learner_->GetLearnedEvent().Connect(&onLearned_);
    });
}

/// Undo, a preset or the host may have taken back what the learning began with.
void CMIDIAutomSetupCommand::EndLearningInVain() {
    const bool usesGlobal = context_.usesGlobal && context_.usesGlobal->GetValue();
    const bool isTakenBack = usesGlobal || !setting_.IsMIDIEnabled();
    if (isTakenBack && learner_ && learner_->IsEnabled()) learner_.reset();
    if (usesGlobal && dialog_) dialog_->EndLearning();
}

void CMIDIAutomSetupCommand::ShowDialog(const Core::C2DPoint& position) {
    if (!dialog_) {
        dialog_ = std::make_unique<CGUIControlSetupDialog>(
            setting_, context_.lastMessage, paramInfo_, context_.skinCapture, context_.side);
        dialog_->GetChangeEvent().Connect(&onDialogChanged_);
        dialog_->GetLearnedEvent().Connect(&onLearned_);
    }
    if (!dialog_->IsCreated()) {
        dialog_->SetVisible(false);
        dialog_->CreateInWidget(&context_.parent);
    }
    dialog_->SetPosition(position);
    dialog_->BringToFront();
    dialog_->SetVisible(true);
}

void CMIDIAutomSetupCommand::LeaveGlobalSettings() {
    if (context_.usesGlobal) context_.usesGlobal->SetValue(false);
}

void CMIDIAutomSetupCommand::OnLearned() {
    if (context_.learned) context_.learned->Execute();
}

} // namespace Vantor::Audio::Plugin
