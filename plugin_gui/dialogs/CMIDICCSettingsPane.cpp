#include "plugin_gui/dialogs/CMIDICCSettingsPane.h"

#include "SkinEngine/wrappers/ParamInfos.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "plugin/MIDI/IMIDICCMessage.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin_gui/dialogs/CMIDITable.h"

#include <list>

namespace Vantor::Audio::Plugin {

using namespace DataModel::Objects;

namespace {

/// A value of the table that is not one of a setting.
class CTableParam : public CCaptureParam {
public:
    explicit CTableParam(const IConstParamInfo& info) {
        GetInfo().CopyFrom(info);
        SetValue(info.GetDefault());
    }
};

class CRow {
public:
    CRow(std::list<CRow>& allRows, const IConstMIDICCMessage& lastMessage, IMIDICCSetting& setting,
         const IConstParamInfo& info, EParamSide side)
        : params(setting, setting.GetChangedEvent(), info, side), allRows_(allRows),
          lastMessage_(lastMessage) {
        // The titles of their fine-edit dialogs.
        params.min->GetInfo().SetName((std::string("Min ") + info.GetName()).c_str());
        params.max->GetInfo().SetName((std::string("Max ") + info.GetName()).c_str());
        learnListener_.ListenTo(&learn.GetValueChangedEvent());
        messageListener_.ListenTo(&lastMessage.GetReceivedEvent());
    }

    CMIDISettingParams params;
    CTableParam learn{DataModel::MakeBooleanInfo()};

private:
    bool IsLearning() const { return learn.GetValue() != 0; }

    void OnLearnSwitched() {
        if (!IsLearning()) return;
        for (CRow& row : allRows_)
            if (&row != this) row.learn.SetValue(0);
        OnMessage();
    }

    void OnMessage() {
        const int number = lastMessage_.GetNumber();
        if (!IsLearning() || !IsController(number)) return;
        // Before the first message the channel is 0, on which an output cannot send.
        params.channel->SetValue(
            ClampToRange(params.channel->GetInfo(), lastMessage_.GetChannel()));
        params.number->SetValue(number);
    }

    std::list<CRow>& allRows_;
    const IConstMIDICCMessage& lastMessage_;
    Core::TListener<CRow> learnListener_{this, &CRow::OnLearnSwitched};
    Core::TListener<CRow> messageListener_{this, &CRow::OnMessage};
};

/// Writes a column of all rows when the user sets it, and not before.
class CColumnParam : public CTableParam {
public:
    using Column = CMIDISettingParams::Param CMIDISettingParams::*;

    CColumnParam(const IConstParamInfo& info, std::list<CRow>& rows, Column column)
        : CTableParam(info), rows_(rows), column_(column) {
        listener_.ListenTo(&GetValueChangedEvent());
    }

    void WriteUnchangedValuesToo() { listener_.ListenTo(&GetValueSetEvent()); }

private:
    void WriteRows() {
        for (CRow& row : rows_)
            (row.params.*column_)->SetValue(GetValue());
    }

    std::list<CRow>& rows_;
    const Column column_;
    Core::TListener<CColumnParam> listener_{this, &CColumnParam::WriteRows};
};

CMIDITable::CCommonParams MakeCommonParams(CSettingsForm& form, std::list<CRow>& rows,
                                           EParamSide side) {
    using Params = CMIDISettingParams;
    auto& curve = form.Make<CColumnParam>(MakeCurveInfo(), rows, &Params::curve);
    curve.WriteUnchangedValuesToo(); // so that the item which the list shows can be chosen
    return {form.Make<CColumnParam>(DataModel::MakeBooleanInfo(), rows, &Params::automation),
            form.Make<CColumnParam>(DataModel::MakeBooleanInfo(), rows, &Params::midi),
            form.Make<CColumnParam>(MakeChannelInfo(side), rows, &Params::channel), curve};
}

} // namespace

CMIDICCSettingsPane::CMIDICCSettingsPane(const IConstMIDICCMessage& lastMessage,
                                         const CMIDISideSettings& settings, EParamSide side)
    : CSettingsPane(15), lastMessage_(lastMessage), edited_(settings), side_(side) {
    SetHorizontalLineScroll(5);
    SetVerticalLineScroll(20);
}

void CMIDICCSettingsPane::Fill(CSettingsForm& form, Layout::IGroupLayoutCell& column) {
    if (edited_.usesGlobal)
        form.AddUseGlobalSwitch(column, "Use global setting", *edited_.usesGlobal);

    auto& rows = form.Make<std::list<CRow>>();
    CMIDITable table(form, column, side_, CMIDITable::ENames::Shown);
    table.AddAllParametersRow(MakeCommonParams(form, rows, side_));
    const int count = std::min(edited_.settings.GetCount(), edited_.params.GetCount());
    for (int i = 0; i < count; ++i) {
        const IConstParamInfo& info = edited_.params.GetItem(i).GetInfo();
        CRow& row = rows.emplace_back(rows, lastMessage_, edited_.settings.GetItem(i), info, side_);
        table.AddSettingRow(info.GetName(), row.params, row.learn);
    }
    SetHasVerticalScroller(true);
    SetHasHorizontalScroller(true);
}

} // namespace Vantor::Audio::Plugin
