#pragma once

#include "foundation/Serialization/ISerializable.h"
#include "plugin/MIDI/TInstanceMIDISettings.h"

#include <atomic>

namespace Vantor::Audio::Plugin {

class CAudioPluginModel;
class CFilterInputs;
class CFilterLock;
class CFilterOutputs;
class CPresetsManager;
class IPluginGUI;
class IPluginGUIConnections;

/// Everything that a plug-in instance stores, as one document: for the host's projects, preset
/// files, the clipboard and the undo history. Any thread may write and read it, also while the
/// filter works.
///
/// A whole document defines the whole state: what it lacks, or holds damaged, takes its default.
/// Only MIDI settings that it lacks stay, so that factory presets leave the user's alone.
class CPluginState : public Serialization::ISerializable {
public:
    /// What the state consists of; the core owns it.
    struct CParts {
        const IPluginGUIConnections& connections; // for the options and the way of processing
        CPresetsManager& presets;
        TInstanceMIDISettings<CInputMIDICCSetting>& midiInputs;
        TInstanceMIDISettings<CMIDICCSetting>& midiOutputs;
        CFilterInputs& inputs;
        CFilterOutputs& outputs;
        Serialization::ISerializable* filterState; // null when the filter has none of its own
        CFilterLock& filterLock;
        CAudioPluginModel& model;
        IPluginGUI* gui; // may be null
    };

    explicit CPluginState(const CParts& parts) : parts_(parts) {}

    /// Goes on after a failed write: the other parts are worth keeping.
    bool SaveState(Serialization::IWriteDataStream& stream) const;
    /// For projects and presets: writes nothing when the product stores no state.
    bool SaveStateIfAllowed(Serialization::IWriteDataStream& stream) const;
    /// Always true. The load ends also when memory runs out; the exception goes on to the caller.
    bool LoadState(const Serialization::IReadDataStream& stream);
    /// The same for a state of the host's.
    bool LoadProject(const Serialization::IReadDataStream& stream);

    // For the clipboard and the undo history, to which the state is an object like any other.
    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return SaveState(stream);
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        return LoadState(stream);
    }

    /// The command, if any, runs after a load that changed the filter's own state. Not owned.
    void SetFilterStateLoadedCommand(Core::ICommand* command) { onFilterStateLoaded_ = command; }

    /// While it is, the filter has half of one state and half of another.
    bool IsLoading() const { return loading_ > 0; }

private:
    bool ReadParts(const Serialization::IReadDataStream& stream);
    bool ReadFilterState(const Serialization::IReadDataStream& stream, int version);
    void BeginLoad();
    void EndLoad();

    const CParts parts_;
    Core::ICommand* onFilterStateLoaded_ = nullptr;
    std::atomic<int> loading_ = 0;
};

} // namespace Vantor::Audio::Plugin
