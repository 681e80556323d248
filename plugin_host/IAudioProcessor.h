#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Containers/IVector.h"

namespace Vantor::Audio::DSP {
struct CProcessConfig;
struct CProcessData;
class IProcessInfo;
} // namespace Vantor::Audio::DSP

namespace Vantor::Audio::Plugin {

/// The sound of a hosted plug-in, for filters that send theirs through one: the flanger does not.
/// It has no lock: whoever drives it sees to it that configuring, bypassing and processing never
/// run at the same time.
class IAudioProcessor {
public:
    using Parameters = Containers::IVector<DataModel::Objects::ICaptureParam>;

    virtual const DSP::IProcessInfo& GetProcessInfo() const = 0;
    /// In samples; -1 when the plug-in does not tell.
    virtual int GetTailSize() const = 0;
    virtual int GetLatency() const = 0;

    /// Leaves it resumed. May be called again.
    virtual void Initialize(const DSP::CProcessConfig& config, double sampleRate) = 0;
    virtual void Resume() = 0;
    /// Takes any number of streams and of samples, and writes every output.
    virtual void Process(const DSP::CProcessData& data) = 0;
    virtual void Suspend() = 0;

    /// Bypassed sound is as late as processed sound.
    virtual void SetBypass(bool isBypassed) = 0;
    virtual bool IsBypassed() const = 0;

    /// Their events fire on whichever thread the plug-in reports from.
    virtual const Parameters& GetParameters() const = 0;
    virtual Parameters& GetParameters() = 0;
    /// Tells no listener.
    virtual void SetParameter(int index, float value) = 0;

    virtual ~IAudioProcessor() = default;
};

} // namespace Vantor::Audio::Plugin
