#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "foundation/System/threads/TAsyncCommand.h"
#include "gui/input/TOwnEventsTarget.h"
#include "gui/osx/windows/CWindow.h"
#include "plugin/MIDI/CMIDILearner.h"
#include "plugin_gui/dialogs/CMIDISettingParams.h"
#include "plugin_gui/dialogs/CSettingsForm.h"

#include <thread>

namespace Vantor::Audio::Plugin {

/// The small window with the MIDI setting of one parameter. It edits the live setting, and shows
/// what others do to it, on whatever thread. Closing it ends its learning; it can be created again.
/// What it is given must outlive it. Made and used on the user-interface thread.
class CGUIControlSetupDialog : public GUI::TOwnEventsTarget<GUI::CWindow> {
public:
    /// Every edit is a gesture on the capture target. The message must fire its events on the
    /// user-interface thread.
    CGUIControlSetupDialog(IMIDICCSetting& setting, const IConstMIDICCMessage& lastMessage,
                           const DataModel::Objects::IConstParamInfo& paramInfo,
                           Core::ICapture& captureTarget, EParamSide side);
    ~CGUIControlSetupDialog() override;

    /// An edit has begun. Fires inside its gesture.
    Core::IEventProvider& GetChangeEvent() { return changeEvent_; }
    Core::IEventProvider& GetLearnedEvent() { return learner_.GetLearnedEvent(); }
    void EndLearning() { learner_.SetEnabled(false); }

private:
    using Listener = Core::TListener<CGUIControlSetupDialog>;

    bool CreateNative(GUI::NativeHandle owner) override { return CreateNativeClosablePanel(owner); }
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent&) override { DestroyWidgets(); }
    void AddTable(Layout::IGroupLayoutCell& parent);
    void ConnectCapture(const Core::IConstCapture& capture);
    void DestroyWidgets();
    void OnEditBegin();
    void OnEditEnd();
    void OnSettingChanged();
    void ShowSetting() { shownSettingEvent_.Notify(); }

    IMIDICCSetting& setting_;
    const DataModel::Objects::IConstParamInfo& paramInfo_;
    const EParamSide side_;
    CMIDILearner learner_;
    DataModel::GUIWidgets::CGesture gesture_;
    int openEdits_ = 0; // a box can be edited while another control is used
    Core::CEventProvider changeEvent_;
    Core::CEventProvider shownSettingEvent_; // the setting's, on this thread
    CSettingsForm form_;
    const std::thread::id thread_ = std::this_thread::get_id();
    System::TAsyncCommand<CGUIControlSetupDialog> showSettingLater_{
        this, &CGUIControlSetupDialog::ShowSetting, GetThreadInvoker()};
    Listener settingListener_{this, &CGUIControlSetupDialog::OnSettingChanged};
};

} // namespace Vantor::Audio::Plugin
