#pragma once

namespace Vantor::Audio::DSP {

/// Says when the output values of a filter are due for publication to host and editor.
class IOutputDataSync {
public:
    virtual bool IsSyncNeeded() const = 0;
    /// Tells that the outputs were published: counting starts again.
    virtual void Reset() = 0;
    /// In publications a second; 0 publishes at every check.
    virtual void SetRefreshRate(double rate) = 0;
    virtual double GetRefreshRate() const = 0;
    virtual ~IOutputDataSync() = default;
};

} // namespace Vantor::Audio::DSP
