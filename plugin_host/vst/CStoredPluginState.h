#pragma once

#include "foundation/Serialization/CMemDataObject.h"

namespace Vantor::Audio::VSTHost {

/// The names under which the settings of a VST plug-in are stored.
namespace StateKey {
inline constexpr const char* kVersion = "version";
inline constexpr const char* kBypassed = "bypassed";
inline constexpr const char* kUniqueID = "uniqueID";
inline constexpr const char* kChunk = "chunk";
inline constexpr const char* kParam = "p"; // with its index
inline constexpr const char* kProgramNumber = "programNumber";
inline constexpr const char* kProgramName = "programName";
} // namespace StateKey

/// The settings of a VST plug-in that has not taken them yet. What it reads is laid over what it
/// has, and written back as it was.
class CStoredPluginState : public Serialization::ISerializable {
public:
    /// Starts with the settings of a plug-in or of another of its kind; with none for null.
    explicit CStoredPluginState(const Serialization::ISerialize* source);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    void ApplyTo(Serialization::IDeSerialize& plugin) const { plugin.DeSerialize(values_); }

private:
    Serialization::CMemDataObject values_;
};

} // namespace Vantor::Audio::VSTHost
