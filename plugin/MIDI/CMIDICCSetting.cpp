#include "plugin/MIDI/CMIDICCSetting.h"

#include "foundation/Serialization/Values.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

namespace Vantor::Audio::Plugin {

using DataModel::Objects::EParamValueCurve;
using DataModel::Objects::kParamValueCurveNames;

namespace {

// Version 1 had one switch, "enabled", and no type; version 2 brought the type, version 3 switches
// for MIDI and for automation.
constexpr int kVersion = 3;

constexpr std::array<const char*, 3> kTypeNames = {"CC", "NoteOnOff", "Note"};

template <class Names>
bool WriteName(Serialization::IWriteDataStream& stream, const char* key, const Names& names,
               int index) {
    const bool hasName = index >= 0 && index < static_cast<int>(names.size());
    return hasName && stream.WriteString(key, names[index]);
}

/// The index of the stored name; none when it is not among the names.
template <class Names>
std::optional<int> ReadName(const Serialization::IReadDataStream& stream, const char* key,
                            const Names& names) {
    Core::CCharString name;
    if (!ReadValue(stream, key, name)) return std::nullopt;
    const auto found =
        std::find_if(names.begin(), names.end(), [&](const char* known) { return name == known; });
    if (found == names.end()) return std::nullopt;
    return static_cast<int>(found - names.begin());
}

/// Reads values into the fields of a setting and remembers what came of it.
class CFieldsReader {
public:
    explicit CFieldsReader(const Serialization::IReadDataStream& stream) : stream_(stream) {}

    template <class T>
    void Read(const char* key, Core::TStoredValue<T>& field) {
        T value = field.Get();
        // A range with an end that is no number would turn the parameter's value into none.
        if (ReadValue(stream_, key, value) && std::isfinite(value))
            Set(field, value);
        else
            Fail();
    }

    template <class T>
    void Set(Core::TStoredValue<T>& field, T value) {
        if (field.Set(value)) isChanged_ = true;
    }

    void Fail() { isComplete_ = false; }
    bool IsComplete() const { return isComplete_; }
    bool IsChanged() const { return isChanged_; }

private:
    const Serialization::IReadDataStream& stream_;
    bool isComplete_ = true;
    bool isChanged_ = false;
};

} // namespace

CMIDICCSetting::CMIDICCSetting(bool isAutomationEnabled)
    : isAutomationEnabled_(isAutomationEnabled), automationDefault_(isAutomationEnabled),
      curve_(EParamValueCurve::Linear) {}

CMIDICCSetting::CMIDICCSetting(const IMIDICCSetting& source) : CMIDICCSetting() {
    CopyFrom(source);
}

CMIDICCSetting::CMIDICCSetting(const CMIDICCSetting& source)
    : CMIDICCSetting(source.automationDefault_) {
    CopyFrom(source);
}

void CMIDICCSetting::CopyFrom(const IMIDICCSetting& source) {
    channel_.Set(source.GetChannel());
    number_.Set(source.GetNumber());
    isMIDIEnabled_.Set(source.IsMIDIEnabled());
    isAutomationEnabled_.Set(source.IsAutomationEnabled());
    min_.Set(source.GetMin());
    max_.Set(source.GetMax());
    curve_.Set(source.GetCurve());
    type_.Set(source.GetType());
}

bool CMIDICCSetting::Serialize(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt("channel", GetChannel());
    isWritten &= stream.WriteInt("version", kVersion);
    isWritten &= stream.WriteInt("number", GetNumber());
    isWritten &= stream.WriteBool("midiEnabled", IsMIDIEnabled());
    isWritten &= stream.WriteBool("automationEnabled", IsAutomationEnabled());
    isWritten &= WriteName(stream, "curve", kParamValueCurveNames, static_cast<int>(GetCurve()));
    isWritten &= stream.WriteDouble("min", GetMin());
    isWritten &= stream.WriteDouble("max", GetMax());
    isWritten &= WriteName(stream, "type", kTypeNames, GetType());
    return isWritten;
}

bool CMIDICCSetting::DeSerialize(const Serialization::IReadDataStream& stream) {
    // An increment only holds what changed: it may lack the version, and a curve that it lacks
    // stays.
    const bool isIncremental = stream.IsIncremental();
    int version = isIncremental ? kVersion : 0;
    CFieldsReader reader(stream);
    if (!stream.ReadInt("version", version)) reader.Fail();

    reader.Read("channel", channel_);
    reader.Read("number", number_);
    if (version < 3) {
        reader.Read("enabled", isMIDIEnabled_);
        reader.Set(isAutomationEnabled_, automationDefault_);
    } else {
        reader.Read("midiEnabled", isMIDIEnabled_);
        reader.Read("automationEnabled", isAutomationEnabled_);
    }

    if (const auto curve = ReadName(stream, "curve", kParamValueCurveNames)) {
        reader.Set(curve_, static_cast<EParamValueCurve>(*curve));
    } else {
        if (!isIncremental) reader.Set(curve_, EParamValueCurve::Linear);
        reader.Fail();
    }
    reader.Read("min", min_);
    reader.Read("max", max_);
    if (version >= 2) {
        if (const auto type = ReadName(stream, "type", kTypeNames))
            reader.Set(type_, *type);
        else
            reader.Fail();
    }

    if (reader.IsChanged()) changedEvent_.Notify();
    return reader.IsComplete() || isIncremental;
}

bool FollowsController(const IMIDICCSetting& setting, int channel, int number) {
    const bool isOnChannel = setting.GetChannel() == 0 || setting.GetChannel() == channel;
    return setting.IsMIDIEnabled() && setting.GetType() == kCCType && isOnChannel &&
           setting.GetNumber() == number;
}

void CopyMIDICCSettings(const Containers::IConstVector<IMIDICCSetting>& source,
                        Containers::IVector<IMIDICCSetting>& destination) {
    const int count = std::min(source.GetCount(), destination.GetCount());
    for (int i = 0; i < count; ++i) {
        const IMIDICCSetting& from = source.GetItem(i);
        IMIDICCSetting& to = destination.GetItem(i);
        to.SetType(from.GetType());
        to.SetChannel(from.GetChannel());
        to.SetMIDIEnabled(from.IsMIDIEnabled());
        to.SetAutomationEnabled(from.IsAutomationEnabled());
        to.SetNumber(from.GetNumber());
        to.SetCurve(from.GetCurve());
        to.SetMax(from.GetMax());
        to.SetMin(from.GetMin());
    }
}

} // namespace Vantor::Audio::Plugin
