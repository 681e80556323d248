#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "graphics/text/CFont.h"
#include "plugin_gui/dialogs/CMIDISettingParams.h"

namespace Vantor::Layout {
class CTableLayoutCell;
class IGroupLayoutCell;
} // namespace Vantor::Layout

namespace Vantor::Audio::Plugin {

class CSettingsForm;

/// Fills a form with a table of MIDI settings, one in a row. It is needed only for that: the form
/// owns the controls and the parent cell the layout. Only outputs have a column for automation.
class CMIDITable {
public:
    using Param = DataModel::Objects::ICaptureParam;

    /// The columns that can be set for all rows at once.
    struct CCommonParams {
        Param& automation;
        Param& midi;
        Param& channel;
        Param& curve;
    };

    /// With names, the rows start with a column for them.
    enum class ENames { Hidden, Shown };

    /// Adds the table with its headings.
    CMIDITable(CSettingsForm& form, Layout::IGroupLayoutCell& parent, EParamSide side,
               ENames names);

    void AddAllParametersRow(const CCommonParams& params);
    void AddSettingRow(const char* name, const CMIDISettingParams& params, Param& learn);

private:
    void AddHeadings();
    void AddHeading(const char* first, const char* second, const Graphics::IFont& secondFont);
    void StartRow(const char* name, const Graphics::IFont& font);
    void AddEmptyCells(int count);
    template <class Control, class... Arguments>
    Control& AddControl(Arguments&&... arguments);
    void AddSwitches(Param& automation, Param& midi);
    void AddNumberBox(Param& param);
    void AddLearnButton(Param& param);
    void AddCurveList(Param& param);
    void AddRangeEnd(Param& param);

    CSettingsForm& form_;
    Layout::CTableLayoutCell& table_;
    const bool isOutput_;
    const bool hasNames_;
    Graphics::CSharedFont plainFont_;
    Graphics::CSharedFont boldFont_;
};

} // namespace Vantor::Audio::Plugin
