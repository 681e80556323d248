#pragma once

#include "dsp/IOutputDataSync.h"

namespace Vantor::Audio::DSP {

class IFilter;

/// Paces publication by counting processed samples, so that it falls on the first block boundary
/// after each period. Due at every check until both rates are set.
class COutputDataSync : public IOutputDataSync {
public:
    bool IsSyncNeeded() const override { return elapsed_ >= period_; }
    void Reset() override { elapsed_ = 0; }
    void SetRefreshRate(double rate) override;
    double GetRefreshRate() const override { return refreshRate_; }

    void AddSamples(int samples) { elapsed_ += samples; }
    /// The next check is due at once.
    void SetSampleRate(double sampleRate);

private:
    void UpdatePeriod();

    int elapsed_ = 0;
    int period_ = 0;
    double refreshRate_ = 0;
    double sampleRate_ = 0;
};

/// Two filters' own synchronisation as one. A filter without any is left out.
class COutputDataSyncMux : public virtual IOutputDataSync {
public:
    COutputDataSyncMux(IFilter& first, IFilter& second) : filters_{&first, &second} {}

    bool IsSyncNeeded() const override;
    void Reset() override;
    void SetRefreshRate(double rate) override;
    /// The faster of the two.
    double GetRefreshRate() const override;

    /// This object, or null when neither filter has a synchronisation.
    IOutputDataSync* GetActiveSync();

private:
    template <class Operation>
    void ForEach(Operation operation) const;

    IFilter* filters_[2];
};

} // namespace Vantor::Audio::DSP
