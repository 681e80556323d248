#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Containers/IVector.h"
#include "plugin_gui/dialogs/CMIDISettingParams.h"
#include "plugin_gui/dialogs/CSettingsPane.h"

namespace Vantor::Audio::Plugin {

class IConstMIDICCMessage;

/// What the page of the inputs or of the outputs edits. None of it is owned.
struct CMIDISideSettings {
    /// Only read, for names and ranges.
    const Containers::IConstVector<DataModel::Objects::IConstCaptureParam>& params;
    /// Working copies, which no other thread changes.
    Containers::IVector<IMIDICCSetting>& settings;
    /// Whether the global settings are used in their place. Null: not offered.
    Core::TIValue<bool>* usesGlobal = nullptr;
};

/// A table with the MIDI setting of each parameter of one side. One row at a time can learn: it
/// takes channel and number from the last message at once, and from every later one.
class CMIDICCSettingsPane : public CSettingsPane {
public:
    /// The message must fire its events on the user-interface thread.
    CMIDICCSettingsPane(const IConstMIDICCMessage& lastMessage, const CMIDISideSettings& settings,
                        EParamSide side);

    bool HasSettings() const { return edited_.settings.GetCount() > 0; }

private:
    void Fill(CSettingsForm& form, Layout::IGroupLayoutCell& column) override;

    const IConstMIDICCMessage& lastMessage_;
    const CMIDISideSettings edited_;
    const EParamSide side_;
};

} // namespace Vantor::Audio::Plugin
