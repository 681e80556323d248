#pragma once

namespace Vantor::DataModel {

/// Lasts while a proxy passes a change or a gesture on to its source. The source may tell a host,
/// and that may ask for anything. But the widget, link or model object that wrote is still at work,
/// so whoever would delete it must wait.
class CSourceCall {
public:
    CSourceCall() { ++depth_; }
    ~CSourceCall() { --depth_; }
    CSourceCall(const CSourceCall&) = delete;
    CSourceCall& operator=(const CSourceCall&) = delete;

    /// On this thread.
    static bool IsRunning() { return depth_ > 0; }

private:
    static inline thread_local int depth_ = 0;
};

} // namespace Vantor::DataModel
