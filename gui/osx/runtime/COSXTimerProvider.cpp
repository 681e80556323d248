/*
 * Keeps one run loop timer per command and moves the whole set when the run loop changes. The map
 * owns a reference to each timer and the provider owns one to its run loop. Timers enter and leave
 * a run loop through the same list of modes, so a mode added to that list takes effect on both
 * sides. The free functions at the end also serve callers that keep a timer of their own.
 */
#include "gui/osx/runtime/COSXTimerProvider.h"

#include "gui/osx/runtime/NativeObjects.h"

#include <AppKit/NSApplication.h>

#include <array>

namespace Vantor::GUI {
namespace {

void TimerCallback(CFRunLoopTimerRef, void* command) {
    static_cast<Core::ICommand*>(command)->Execute();
}

std::array<CFStringRef, 3> GetAllModes() {
    return {kCFRunLoopDefaultMode, NSModalPanelRunLoopMode, NSEventTrackingRunLoopMode};
}

} // namespace

COSXTimerProvider::~COSXTimerProvider() {
    // Must come before the releases, as it still uses the timers to take them out of the run loop.
    SetRunLoop(nullptr);
    for (const auto& [command, timer] : timers_)
        CFRelease(timer);
}

void COSXTimerProvider::AddTimer(int periodMs, Core::ICommand* command) {
    if (!command) return;
    // Without this, emplace would keep the old entry and the new timer would never be released.
    RemoveTimer(command, false);
    const CFTimeInterval interval = periodMs * 0.001;
    // No retain callback is given, so the timer holds a bare pointer: the command must live until
    // its timer is removed.
    CFRunLoopTimerContext context{0, command, nullptr, nullptr, nullptr};
    const CFRunLoopTimerRef timer =
        CFRunLoopTimerCreate(kCFAllocatorDefault, CFAbsoluteTimeGetCurrent() + interval, interval,
                             0, 0, TimerCallback, &context);
    timers_.emplace(command, timer);
    AddTimerInAllModes(runLoop_, timer);
}

void COSXTimerProvider::RemoveTimer(Core::ICommand* command, bool destroy) {
    if (const auto entry = timers_.extract(command)) {
        RemoveTimerInAllModes(runLoop_, entry.mapped());
        CFRelease(entry.mapped());
    }
    // Also reached for a command that has no timer.
    if (destroy) delete command;
}

void COSXTimerProvider::SetRunLoop(CFRunLoopRef runLoop) {
    if (runLoop == runLoop_) return;
    // Needs the old runLoop_, so it comes before the assignment.
    RemoveTimersFromRunLoop();
    // Retained, since a host may end its thread for editors before it closes the plug-in.
    if (runLoop) CFRetain(runLoop);
    if (runLoop_) CFRelease(runLoop_);
    runLoop_ = runLoop;
    AddTimersToRunLoop();
}

void COSXTimerProvider::AddTimersToRunLoop() {
    for (const auto& [command, timer] : timers_)
        AddTimerInAllModes(runLoop_, timer);
}

void COSXTimerProvider::RemoveTimersFromRunLoop() {
    for (const auto& [command, timer] : timers_)
        RemoveTimerInAllModes(runLoop_, timer);
}

void AddTimerInAllModes(CFRunLoopRef runLoop, CFRunLoopTimerRef timer) {
    if (!runLoop) return;
    for (const CFStringRef mode : GetAllModes())
        CFRunLoopAddTimer(runLoop, timer, mode);
}

void RemoveTimerInAllModes(CFRunLoopRef runLoop, CFRunLoopTimerRef timer) {
    if (!runLoop) return;
    for (const CFStringRef mode : GetAllModes())
        CFRunLoopRemoveTimer(runLoop, timer, mode);
}

CFRunLoopRef GetCurrentNativeRunLoop() {
    return SendMessage<CFRunLoopRef>(SendClassMessage("NSRunLoop", "currentRunLoop"),
                                     "getCFRunLoop");
}

bool IsWaitingForUser() {
    const auto mode =
        SendMessage<CFStringRef>(SendClassMessage("NSRunLoop", "currentRunLoop"), "currentMode");
    // A run loop that is not running has no mode, which counts as not waiting.
    return mode && !CFEqual(mode, kCFRunLoopDefaultMode);
}

} // namespace Vantor::GUI
