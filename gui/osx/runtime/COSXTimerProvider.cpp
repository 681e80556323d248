#include "gui/osx/runtime/COSXTimerProvider.h"

#include "gui/osx/runtime/NativeObjects.h"

#include <AppKit/NSApplication.h>

namespace Vantor::GUI {
namespace {

void TimerCallback(CFRunLoopTimerRef, void* command) {
    static_cast<Core::ICommand*>(command)->Execute();
}

void InAllModes(decltype(CFRunLoopAddTimer)* change, CFRunLoopRef runLoop,
                CFRunLoopTimerRef timer) {
    if (!runLoop) return;
    for (const CFStringRef mode :
         {kCFRunLoopDefaultMode, NSModalPanelRunLoopMode, NSEventTrackingRunLoopMode})
        change(runLoop, timer, mode);
}

} // namespace

COSXTimerProvider::~COSXTimerProvider() {
    SetRunLoop(nullptr);
    for (const auto& [command, timer] : timers_)
        CFRelease(timer);
}

void COSXTimerProvider::AddTimer(int periodMs, Core::ICommand* command) {
    if (!command) return;
    RemoveTimer(command, false);
    const CFTimeInterval interval = periodMs * 0.001;
    CFRunLoopTimerContext context{0, command, nullptr, nullptr, nullptr};
    const CFRunLoopTimerRef timer =
        CFRunLoopTimerCreate(kCFAllocatorDefault, CFAbsoluteTimeGetCurrent() + interval, interval,
                             0, 0, TimerCallback, &context);
    timers_.emplace(command, timer);
    InAllModes(CFRunLoopAddTimer, runLoop_, timer);
}

void COSXTimerProvider::RemoveTimer(Core::ICommand* command, bool destroy) {
    if (const auto entry = timers_.extract(command)) {
        InAllModes(CFRunLoopRemoveTimer, runLoop_, entry.mapped());
        CFRelease(entry.mapped());
    }
    if (destroy) delete command;
}

void COSXTimerProvider::SetRunLoop(CFRunLoopRef runLoop) {
    if (runLoop == runLoop_) return;
    RemoveTimersFromRunLoop();
    // Retained, since a host may end its thread for editors before it closes the plug-in.
    if (runLoop) CFRetain(runLoop);
    if (runLoop_) CFRelease(runLoop_);
    runLoop_ = runLoop;
    AddTimersToRunLoop();
}

void COSXTimerProvider::AddTimersToRunLoop() {
    for (const auto& [command, timer] : timers_)
        InAllModes(CFRunLoopAddTimer, runLoop_, timer);
}

void COSXTimerProvider::RemoveTimersFromRunLoop() {
    for (const auto& [command, timer] : timers_)
        InAllModes(CFRunLoopRemoveTimer, runLoop_, timer);
}

CFRunLoopRef GetCurrentNativeRunLoop() {
    return SendMessage<CFRunLoopRef>(SendClassMessage("NSRunLoop", "currentRunLoop"),
                                     "getCFRunLoop");
}

bool IsWaitingForUser() {
    const auto mode =
        SendMessage<CFStringRef>(SendClassMessage("NSRunLoop", "currentRunLoop"), "currentMode");
    return mode && !CFEqual(mode, kCFRunLoopDefaultMode);
}

} // namespace Vantor::GUI
