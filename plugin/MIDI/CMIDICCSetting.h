#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/values/TStoredValue.h"
#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/threads/CMTEventProvider.h"
#include "plugin/MIDI/IMIDICCSetting.h"

namespace Vantor::Audio::Plugin {

/// The MIDI setting of a parameter. Any thread may read it while the editor or a loading state
/// changes it; the fields change one after the other.
class CMIDICCSetting : public IMIDICCSetting, public Serialization::ISerializable {
public:
    /// The argument is also what old records, which do not tell about automation, stand for.
    explicit CMIDICCSetting(bool isAutomationEnabled = false);
    explicit CMIDICCSetting(const IMIDICCSetting& source);
    CMIDICCSetting(const CMIDICCSetting& source);
    CMIDICCSetting& operator=(const CMIDICCSetting&) = delete;

    bool IsMIDIEnabled() const override { return isMIDIEnabled_.Get(); }
    int GetType() const override { return type_.Get(); }
    int GetChannel() const override { return channel_.Get(); }
    int GetNumber() const override { return number_.Get(); }
    bool IsAutomationEnabled() const override { return isAutomationEnabled_.Get(); }
    DataModel::Objects::EParamValueCurve GetCurve() const override { return curve_.Get(); }
    double GetMin() const override { return min_.Get(); }
    double GetMax() const override { return max_.Get(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }

    void SetMIDIEnabled(bool isEnabled) override { Set(isMIDIEnabled_, isEnabled); }
    void SetType(int type) override { Set(type_, type); }
    void SetChannel(int channel) override { Set(channel_, channel); }
    void SetNumber(int number) override { Set(number_, number); }
    void SetAutomationEnabled(bool isEnabled) override { Set(isAutomationEnabled_, isEnabled); }
    void SetCurve(DataModel::Objects::EParamValueCurve curve) override { Set(curve_, curve); }
    void SetMin(double min) override { Set(min_, min); }
    void SetMax(double max) override { Set(max_, max); }

    /// Without an event, for copies that nobody listens to yet.
    void CopyFrom(const IMIDICCSetting& source);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    /// Fires the changed event at most once.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    template <class T>
    void Set(Core::TStoredValue<T>& field, T value) {
        if (field.Set(value)) changedEvent_.Notify();
    }

    Core::TStoredValue<int> channel_;
    Core::TStoredValue<int> number_;
    Core::TStoredValue<bool> isMIDIEnabled_;
    Core::TStoredValue<bool> isAutomationEnabled_;
    const bool automationDefault_;
    Core::TStoredValue<double> min_;
    Core::TStoredValue<double> max_;
    Core::TStoredValue<DataModel::Objects::EParamValueCurve> curve_;
    Core::TStoredValue<int> type_;
    mutable System::CMTEventProvider changedEvent_;
};

/// The setting of an input parameter.
class CInputMIDICCSetting : public CMIDICCSetting {
public:
    CInputMIDICCSetting() : CMIDICCSetting(true) {}
};

/// Whether an input parameter with this setting follows the controller. Channels count from 1.
bool FollowsController(const IMIDICCSetting& setting, int channel, int number);

/// Copies as many settings as both lists have, through the setters: listeners hear what changed.
void CopyMIDICCSettings(const Containers::IConstVector<IMIDICCSetting>& source,
                        Containers::IVector<IMIDICCSetting>& destination);

} // namespace Vantor::Audio::Plugin
