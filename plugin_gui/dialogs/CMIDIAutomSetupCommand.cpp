#include "plugin_gui/dialogs/CMIDIAutomSetupCommand.h"

#include "foundation/System/timers/ITimerProvider.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/windows/NativeWindows.h"
#include "gui/system/SystemServices.h"
#include "plugin/MIDI/IMIDICCMessage.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin_gui/dialogs/CGUIControlSetupDialog.h"

namespace Vantor::Audio::Plugin {

namespace {
enum EMenuItem { kLearn, kUnlearn, kAutomation, kSettings };
constexpr int kSightMs = 100;
} // namespace

CMIDIAutomSetupCommand::CMIDIAutomSetupCommand(const CContext& context, IMIDICCSetting& setting,
                                               const DataModel::Objects::IConstParamInfo& paramInfo)
    : context_(context), setting_(setting), paramInfo_(paramInfo), gesture_({&context.skinCapture}),
      learnGesture_({&context.skinCapture}),
      endLearningLater_(this, &CMIDIAutomSetupCommand::EndLearningTakenBack,
                        context.parent.GetThreadInvoker()) {
    for (Core::ICommand* command :
         std::initializer_list<Core::ICommand*>{&context.stateChanged, &endLearningLater_}) {
        connections_.emplace_back(setting.GetChangedEvent(), command);
        if (context.usesGlobal)
            connections_.emplace_back(context.usesGlobal->GetValueChangedEvent(), command);
    }
    messageListener_.ListenTo(&context.lastMessage.GetChangedEvent());
    stateListener_.ListenTo(context.stateApplied);
}

CMIDIAutomSetupCommand::~CMIDIAutomSetupCommand() {
    EndLearning();
}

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
        EndLearning();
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
    if (learner_) return EndLearning();
    learner_ = std::make_unique<CMIDILearner>(context_.lastMessage, setting_, false);
    context_.parent.GetTimerProvider()->AddTimer(kSightMs, &checkSight_);
}

void CMIDIAutomSetupCommand::EndLearning() {
    learner_.reset();
    context_.parent.GetTimerProvider()->RemoveTimer(&checkSight_, false);
}

/// Some hosts only hide an editor that is closed.
void CMIDIAutomSetupCommand::CheckSight() {
    if (!GUI::IsNativeWindowShown(context_.parent.GetWindow())) EndLearning();
}

/// Only the first controller switches MIDI on: the setting names one already, and a learning that
/// hears none must leave no trace.
void CMIDIAutomSetupCommand::OnMessage() {
    if (!learner_ || learner_->IsEnabled()) return;
    const bool isPartOfEdit = context_.skinCapture.IsCaptured();
    learnGesture_.Finish([&] {
        if (!learner_->Learn()) return;
        learner_->SetEnabled(true);
        learner_->GetLearnedEvent().Connect(&onLearned_);
        LeaveGlobalSettings();
        setting_.SetMIDIEnabled(true);
        if (isPartOfEdit) OnLearned(); // the host may hear only of the parameter that is edited
    });
}

/// The settings windows, for one, may have taken back what was learned.
void CMIDIAutomSetupCommand::EndLearningTakenBack() {
    const bool usesGlobal = context_.usesGlobal && context_.usesGlobal->GetValue();
    const bool isTakenBack = usesGlobal || !setting_.IsMIDIEnabled();
    if (isTakenBack && learner_ && learner_->IsEnabled()) EndLearning();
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
