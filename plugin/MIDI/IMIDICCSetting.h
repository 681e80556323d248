#pragma once

#include "datamodel/Objects/descriptions/EParamValueCurve.h"

namespace Vantor::Core {
class IEventProvider;
}

namespace Vantor::Audio::Plugin {

/// What moves a parameter, or is sent for one. Stored by name.
enum EMIDICCType : int {
    kCCType = 0,
    kNoteOnOffType = 1,
    kNoteType = 2,
};

/// How one parameter meets MIDI and the host's automation. Curve, minimum and maximum also define
/// the range of 0 to 1 in which the host sees the parameter.
class IMIDICCSetting {
public:
    virtual void SetMIDIEnabled(bool isEnabled) = 0;
    virtual bool IsMIDIEnabled() const = 0;
    virtual int GetType() const = 0;
    virtual void SetType(int type) = 0;
    /// 1 to 16; 0 receives on any channel.
    virtual int GetChannel() const = 0;
    virtual void SetChannel(int channel) = 0;
    /// Of the controller.
    virtual int GetNumber() const = 0;
    virtual void SetNumber(int number) = 0;
    /// Only heeded for outputs: their changes are told to the host as automation.
    virtual void SetAutomationEnabled(bool isEnabled) = 0;
    virtual bool IsAutomationEnabled() const = 0;
    virtual DataModel::Objects::EParamValueCurve GetCurve() const = 0;
    virtual void SetCurve(DataModel::Objects::EParamValueCurve curve) = 0;
    // In the parameter's own units.
    virtual double GetMin() const = 0;
    virtual void SetMin(double min) = 0;
    virtual double GetMax() const = 0;
    virtual void SetMax(double max) = 0;
    /// Fires on the thread that made the change.
    virtual Core::IEventProvider& GetChangedEvent() const = 0;
    virtual ~IMIDICCSetting() = default;
};

} // namespace Vantor::Audio::Plugin
