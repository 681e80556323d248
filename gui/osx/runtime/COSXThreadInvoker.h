#pragma once

#include "foundation/System/threads/IThreadInvoker.h"
#include "gui/system/NativeHandle.h"

#include <memory>

namespace Vantor::GUI {

/// Runs commands in the run loop of the thread that owns a native view or window. While it is bound
/// to no thread it answers false and runs nothing; an owned command is deleted in any case. A
/// command may delete the invoker that runs it. Any thread.
class COSXThreadInvoker : public System::IThreadInvoker {
public:
    /// An NSThread or null.
    explicit COSXThreadInvoker(NativeHandle thread = nullptr);
    ~COSXThreadInvoker() override;
    COSXThreadInvoker(const COSXThreadInvoker&) = delete;
    COSXThreadInvoker& operator=(const COSXThreadInvoker&) = delete;

    /// False also when the call is cancelled before its turn.
    bool InvokeSync(Core::ICommand* command, bool owned) override;
    bool InvokeAsync(Core::ICommand* command, bool owned) override;

    void SetThread(NativeHandle thread);
    NativeHandle GetThread() const;
    bool IsBoundToCurrentThread() const;
    /// Drops the calls that have not begun, and waits for one that is running on another thread.
    void CancelPending();

private:
    class CCalls;

    const std::shared_ptr<CCalls> calls_;
};

/// The NSThread of the caller.
NativeHandle GetCurrentNativeThread();

} // namespace Vantor::GUI
