#pragma once

#include "foundation/System/timers/ITimerProvider.h"

#include <CoreFoundation/CFRunLoop.h>

#include <unordered_map>

namespace Vantor::GUI {

/// Timers in the run loop of the thread that owns a native view or window. They go on ticking while
/// a dialog is modal and while a menu or a control follows the mouse. Timers that are added before
/// there is a run loop wait for it. That thread only.
class COSXTimerProvider : public System::ITimerProvider {
public:
    explicit COSXTimerProvider(CFRunLoopRef runLoop = nullptr) { SetRunLoop(runLoop); }
    ~COSXTimerProvider() override;
    COSXTimerProvider(const COSXTimerProvider&) = delete;
    COSXTimerProvider& operator=(const COSXTimerProvider&) = delete;

    /// Replaces the timer that the command has.
    void AddTimer(int periodMs, Core::ICommand* command) override;
    void RemoveTimer(Core::ICommand* command, bool destroy) override;

    /// Takes the timers along.
    void SetRunLoop(CFRunLoopRef runLoop);

private:
    void AddTimersToRunLoop();
    void RemoveTimersFromRunLoop();

    CFRunLoopRef runLoop_ = nullptr;
    std::unordered_map<Core::ICommand*, CFRunLoopTimerRef> timers_;
};

/// So that the timer also fires inside dialogs and menus. Without a run loop nothing happens.
void AddTimerInAllModes(CFRunLoopRef runLoop, CFRunLoopTimerRef timer);
void RemoveTimerInAllModes(CFRunLoopRef runLoop, CFRunLoopTimerRef timer);

CFRunLoopRef GetCurrentNativeRunLoop();
/// For timers and posted calls: true when they run inside a dialog, a menu or a control that waits
/// for the user. Whoever opened that is still at work, and must not be deleted.
bool IsWaitingForUser();

} // namespace Vantor::GUI
