#include "plugin/state/CPluginState.h"

#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/TScopeExit.h"
#include "foundation/Serialization/Values.h"
#include "plugin/editor/IPluginGUI.h"
#include "plugin/io/CFilterInputs.h"
#include "plugin/io/CFilterOutputs.h"
#include "plugin/io/GetAudioSettings.h"
#include "plugin/model/CAudioPluginModel.h"
#include "plugin/presets/CPresetsManager.h"
#include "plugin/state/InputsState.h"
#include "plugin/state/ReadOrReset.h"

namespace Vantor::Audio::Plugin {

namespace {

constexpr int kVersion = 4;
// Filters stored their own state otherwise before.
constexpr int kFirstVersionWithFilterState = 4;

} // namespace

bool CPluginState::SaveState(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt("version", kVersion);
    isWritten &= stream.WriteString("progName", parts_.presets.GetCurrentPresetName());
    isWritten &= parts_.midiInputs.Serialize(stream);
    isWritten &= parts_.midiOutputs.Serialize(stream);
    isWritten &= WriteInputs(stream, parts_.inputs);
    if (parts_.filterState) {
        const Core::CAutoLock lock(parts_.filterLock);
        isWritten &= stream.WriteObject("internalDSPState", *parts_.filterState);
    }
    isWritten &= stream.WriteObject("model", parts_.model);
    if (parts_.gui) isWritten &= stream.WriteObject("GUI", *parts_.gui);
    return isWritten;
}

bool CPluginState::SaveStateIfAllowed(Serialization::IWriteDataStream& stream) const {
    return !parts_.connections.GetOptions()[kStoresState] || SaveState(stream);
}

bool CPluginState::LoadState(const Serialization::IReadDataStream& stream) {
    bool isFilterStateRead = false;
    ++loading_;
    const Core::TScopeExit count([this] { --loading_; });
    try {
        BeginLoad();
        isFilterStateRead = ReadParts(stream);
    } catch (const std::exception&) {
        EndLoad(); // what has been read stays, and the instance works on
        throw;
    }
    EndLoad();
    if (isFilterStateRead && onFilterStateLoaded_) onFilterStateLoaded_->Execute();
    return true;
}

bool CPluginState::LoadProject(const Serialization::IReadDataStream& stream) {
    // First, or a drag would go on in the new state.
    if (parts_.gui) parts_.gui->MakeWayForHost();
    const bool isLoaded = LoadState(stream);
    if (parts_.gui) parts_.gui->MakeWayForHost();
    return isLoaded;
}

/// Whether the filter's own state was among them.
bool CPluginState::ReadParts(const Serialization::IReadDataStream& stream) {
    int version = 0;
    stream.ReadInt("version", version);
    Core::CCharString name("Default");
    if (ReadValue(stream, "progName", name) || !stream.IsIncremental())
        parts_.presets.SetCurrentPresetName(name);
    parts_.midiInputs.DeSerialize(stream);
    parts_.midiOutputs.DeSerialize(stream);
    ReadInputs(stream, parts_.inputs, version, GetAudioSettings(parts_.connections),
               parts_.model.GetGlobalModel());
    const bool isFilterStateRead = ReadFilterState(stream, version);
    ReadOrReset(stream, "model", parts_.model);
    if (parts_.gui) ReadOrReset(stream, "GUI", *parts_.gui);
    return isFilterStateRead;
}

bool CPluginState::ReadFilterState(const Serialization::IReadDataStream& stream, int version) {
    if (!parts_.filterState) return false;
    if (version < kFirstVersionWithFilterState && !stream.IsIncremental()) return false;
    const Core::CAutoLock lock(parts_.filterLock);
    return stream.ReadObject("internalDSPState", *parts_.filterState);
}

void CPluginState::BeginLoad() {
    parts_.outputs.ResendControllers();
    if (parts_.gui) parts_.gui->BeginStateLoad();
    parts_.model.SetEnabled(false);
}

void CPluginState::EndLoad() {
    parts_.model.SetEnabled(true);
    if (parts_.gui) parts_.gui->EndStateLoad();
}

} // namespace Vantor::Audio::Plugin
