#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/values/IValue.h"
#include "foundation/CoreUtilities/CCallbackHelper.h"
#include "foundation/System/threads/TAsyncCommand.h"
#include "plugin_gui/dialogs/CMIDISettingParams.h"

#include <list>
#include <memory>

namespace Vantor::GUI {
class IWidget;
}

namespace Vantor::Audio::Plugin {

class CGUIControlSetupDialog;
class CMIDILearner;
class IConstMIDICCMessage;

/// Opens the MIDI and automation menu of one parameter at the mouse, and does what the user
/// chooses. The learning and the dialog that it starts end with it, and the learning also when the
/// host hides the editor. Its owner holds it while its menu is open; if it has to be deleted all
/// the same, the choice is dropped. What it is given must outlive it. User-interface thread only.
class CMIDIAutomSetupCommand : public Core::ICommand {
public:
    /// What the commands of one side share.
    struct CContext {
        GUI::IWidget& parent;
        /// Must fire its events on the user-interface thread.
        const IConstMIDICCMessage& lastMessage;
        /// All that the user does is inside a gesture on this.
        Core::ICapture& skinCapture;
        /// Runs when the setting or the flag changes, on the thread that changes it.
        Core::ICommand& stateChanged;
        /// Whether the side uses the global settings; editing turns it off. May be null.
        Core::TIValue<bool>* usesGlobal;
        EParamSide side;
        /// Runs when a controller has been learned, which is no gesture. May be null.
        Core::ICommand* learned = nullptr;
        /// Fires when a state is applied, which ends the learning. May be null.
        Core::IEventProvider* stateApplied = nullptr;
    };

    CMIDIAutomSetupCommand(const CContext& context, IMIDICCSetting& setting,
                           const DataModel::Objects::IConstParamInfo& paramInfo);
    ~CMIDIAutomSetupCommand() override;

    void Execute() override;

private:
    int ShowMenu(const Core::C2DPoint& position) const;
    void ActOn(int choice, const Core::C2DPoint& position);
    void ToggleLearning();
    void OnMessage();
    void EndLearning();
    void CheckSight();
    void EndLearningTakenBack();
    void ShowDialog(const Core::C2DPoint& position);
    void LeaveGlobalSettings();
    void OnLearned();

    const CContext context_;
    IMIDICCSetting& setting_;
    const DataModel::Objects::IConstParamInfo& paramInfo_;
    DataModel::GUIWidgets::CGesture gesture_;
    Core::TCommand<CMIDIAutomSetupCommand> onLearned_{this, &CMIDIAutomSetupCommand::OnLearned};
    std::unique_ptr<CMIDILearner> learner_; // disabled until a controller moves
    DataModel::GUIWidgets::CGesture learnGesture_;
    Core::TListener<CMIDIAutomSetupCommand> messageListener_{this,
                                                             &CMIDIAutomSetupCommand::OnMessage};
    Core::TListener<CMIDIAutomSetupCommand> stateListener_{this,
                                                           &CMIDIAutomSetupCommand::EndLearning};
    Core::TCommand<CMIDIAutomSetupCommand> checkSight_{this, &CMIDIAutomSetupCommand::CheckSight};
    System::TAsyncCommand<CMIDIAutomSetupCommand> endLearningLater_;
    std::list<CoreUtilities::CCallbackHelper> connections_;
    Core::TCommand<CMIDIAutomSetupCommand> onDialogChanged_{
        this, &CMIDIAutomSetupCommand::LeaveGlobalSettings};
    std::unique_ptr<CGUIControlSetupDialog> dialog_;
};

} // namespace Vantor::Audio::Plugin
