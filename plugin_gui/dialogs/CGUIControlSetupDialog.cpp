#include "plugin_gui/dialogs/CGUIControlSetupDialog.h"

#include "SkinEngine/wrappers/WrapValue.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin_gui/dialogs/CMIDITable.h"

namespace Vantor::Audio::Plugin {

CGUIControlSetupDialog::CGUIControlSetupDialog(IMIDICCSetting& setting,
                                               const IConstMIDICCMessage& lastMessage,
                                               const DataModel::Objects::IConstParamInfo& paramInfo,
                                               Core::ICapture& captureTarget, EParamSide side)
    : setting_(setting), paramInfo_(paramInfo), side_(side), learner_(lastMessage, setting, false),
      gesture_({&captureTarget}) {
    SetCloseOnEscape(true);
    settingListener_.ListenTo(&setting.GetChangedEvent());
}

CGUIControlSetupDialog::~CGUIControlSetupDialog() {
    DestroyWidgets();
}

bool CGUIControlSetupDialog::OnCreate(const GUI::IWindowCreateEvent&) {
    SetTitle(
        ('"' + std::string(paramInfo_.GetName()) + "\" - MIDI & Automation Setttings").c_str());
    GUI::IWidget* const content = GetContentWidget();
    if (!content || !form_.GetHost().CreateInWidget(content)) return false;

    GUI::CWidgetLayoutCell root(content);
    GUI::CWidgetLayoutCell sheet(&form_.GetHost(), 10, 10);
    sheet.SetAutoSize(true);
    root.AddChild(&sheet, {}, false);
    AddTable(sheet);
    Layout::PlaceAndFit(root);
    return true;
}

void CGUIControlSetupDialog::AddTable(Layout::IGroupLayoutCell& parent) {
    auto& params = form_.Make<CMIDISettingParams>(setting_, shownSettingEvent_, paramInfo_, side_);
    auto& learn = form_.Keep(
        DataModel::WrapParam(DataModel::MakeBooleanInfo(), learner_, &CMIDILearner::IsEnabled,
                             &CMIDILearner::SetEnabled, learner_.GetEnabledChangedEvent()));
    CMIDITable(form_, parent, side_, CMIDITable::ENames::Hidden)
        .AddSettingRow(paramInfo_.GetName(), params, learn);

    for (const auto* param : {&params.automation, &params.midi, &params.channel, &params.number,
                              &params.curve, &params.min, &params.max})
        ConnectCapture(**param);
    ConnectCapture(learn);
}

void CGUIControlSetupDialog::ConnectCapture(const Core::IConstCapture& capture) {
    form_.Make<Listener>(this, &CGUIControlSetupDialog::OnEditBegin)
        .ListenTo(&capture.GetBeginCaptureEvent());
    form_.Make<Listener>(this, &CGUIControlSetupDialog::OnEditEnd)
        .ListenTo(&capture.GetEndCaptureEvent());
}

void CGUIControlSetupDialog::DestroyWidgets() {
    EndLearning();
    form_.Clear();
}

void CGUIControlSetupDialog::OnEditBegin() {
    ++openEdits_;
    gesture_.Begin();
    changeEvent_.Notify();
}

void CGUIControlSetupDialog::OnEditEnd() {
    if (--openEdits_ == 0) gesture_.End();
}

void CGUIControlSetupDialog::OnSettingChanged() {
    if (std::this_thread::get_id() == thread_)
        ShowSetting();
    else
        showSettingLater_.Execute();
}

} // namespace Vantor::Audio::Plugin
