#pragma once

#include "datamodel/Objects/captured/CCaptureParam.h"
#include "dsp/COutputDataSync.h"
#include "dsp/IFilter.h"
#include "foundation/CoreUtilities/TCollection.h"
#include "plugin/CFilterLock.h"
#include "plugin/io/COutputObjects.h"

#include <atomic>
#include <vector>

namespace Vantor::Audio::MIDI {
class IMIDIEvent;
}

namespace Vantor::Audio::Plugin {

class IMIDIController;

/// Shows host, MIDI and editor what the filter puts out besides sound, so many times a second. The
/// thread that holds the processing lock publishes; other threads read what was published.
class CFilterOutputs {
public:
    using CPrivateParams = CoreUtilities::TDynamicCollection<
        DataModel::Objects::CMTCaptureParam, DataModel::Objects::IConstCaptureParam,
        Containers::IConstVector<DataModel::Objects::IConstCaptureParam>,
        Core::TNCDynamicVector<DataModel::Objects::CMTCaptureParam>>;

    CFilterOutputs(DSP::IFilter& filter, CFilterLock& filterLock, const IMIDIController& settings);

    /// The parameters that only the editor sees.
    const CPrivateParams& GetPrivateParams() const { return privateParams_; }
    COutputObjects& GetObjects() { return objects_; }

    // On any thread:

    void SetRefreshRate(double rate) { refreshRate_ = rate; }
    /// Lets every controller be sent again, whatever the receiver got before.
    void ResendControllers() { mustResend_ = true; }

    // With the processing lock held:

    /// Publishes all objects, and lets the parameters follow at the next occasion.
    void Restart(double sampleRate);
    void AddProcessedSamples(int samples);
    bool IsDue();
    /// `publishParams` hands on the parameters' values. Objects that somebody is reading are left
    /// for the next call. Neither waits nor allocates.
    template <class PublishParams>
    void PublishOutputsIfDue(PublishParams publishParams) {
        if (IsDue()) {
            GetOutputDataSync().Reset();
            StartFilter();
            publishParams();
            hasUnpublished_ = true;
        }
        if (hasUnpublished_) hasUnpublished_ = !PublishOutputObjects(false);
    }
    /// Makes the control change that tells a parameter's value. False when its setting wants none
    /// or the receiver has it already.
    bool GetOutputCCEvent(int index, MIDI::IMIDIEvent& event);

private:
    static constexpr int kNotSent = -1;

    /// The filter's own pace, if it has one.
    DSP::IOutputDataSync& GetOutputDataSync();
    void ApplyRefreshRate();
    void StartFilter();
    bool PublishOutputObjects(bool mayWait);

    DSP::IFilter& filter_;
    CFilterLock& filterLock_;
    const IMIDIController& settings_;
    DSP::COutputDataSync sync_;
    std::atomic<double> refreshRate_ = 0;
    CPrivateParams privateParams_;
    COutputObjects objects_;
    bool hasUnpublished_ = false;
    std::vector<int> sentControllers_; // the last value of each parameter
    std::atomic<bool> mustResend_ = false;
};

} // namespace Vantor::Audio::Plugin
