#pragma once

#include "foundation/CoreUtilities/TCollection.h"
#include "foundation/Serialization/ISerializable.h"
#include "gui/controls/COkCancelDialog.h"
#include "gui/osx/controls/CTabWidget.h"
#include "plugin/MIDI/CMIDICCSetting.h"
#include "plugin_gui/dialogs/CGeneralSettingsPane.h"
#include "plugin_gui/dialogs/CMIDICCSettingsPane.h"

namespace Vantor::Audio::Plugin {

/// Settings for the dialog to edit: an independent copy of a list, or a number of new ones.
using CMIDICCSettingsCopy =
    CoreUtilities::TCollection<CMIDICCSetting, IMIDICCSetting, Containers::IVector<IMIDICCSetting>>;

/// The modal window for the global settings or those of the current preset. It edits working
/// copies, which must outlive it; its owner applies them when ShowModal answers true. Its stored
/// state is the selected tab, which can be restored once the window has been created.
class CPluginSettingsDialog : public GUI::Dialogs::COkCancelDialog,
                              public Serialization::ISerializable {
public:
    /// The message must fire its events on the user-interface thread.
    CPluginSettingsDialog(const IConstMIDICCMessage& lastMessage, const CGeneralSettings& general,
                          const CMIDISideSettings& inputs, const CMIDISideSettings& outputs);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent&) override { tabs_.RemoveAllTabs(); }
    void AddPage(CSettingsPane& page, const char* label);

    GUI::Widgets::CTabWidget tabs_;
    CGeneralSettingsPane generalPane_;
    CMIDICCSettingsPane inputPane_;
    CMIDICCSettingsPane outputPane_;
};

} // namespace Vantor::Audio::Plugin
