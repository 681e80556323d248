#include "platform/appkit/testing/Testing.h"

#include "platform/appkit/views/NSApplication.h"
#include "platform/quartz/Context.h"
#include "platform/quartz/Image.h"
#include "platform/quartz/WindowContext.h"

#include <algorithm>
#include <cmath>

namespace platform::testing {
namespace {

using appkit::KeyInput;
using appkit::PointerInput;

// The user's own clock, which a slow machine does not advance.
CFTimeInterval secondsWaited = 0;

void Send(NSWindow* window, NSPoint point, PointerInput input) {
    input.milliseconds = static_cast<uint32_t>(std::llround(secondsWaited * 1000));
    input.position = {static_cast<int>(point.x),
                      static_cast<int>(window->frame().size.height - 1 - point.y)};
    window->Input().OnPointer(input);
}

} // namespace

void UseNoScreen() {
    appkit::WindowServer::UseOffscreen();
}

void Move(NSWindow* window, NSPoint point, NSUInteger modifierFlags) {
    Send(window, point, {.kind = PointerInput::Move, .modifierFlags = modifierFlags});
}

void Press(NSWindow* window, NSPoint point, MouseButton button, NSUInteger modifierFlags) {
    Send(window, point,
         {.kind = PointerInput::Press, .button = button, .modifierFlags = modifierFlags});
}

void Release(NSWindow* window, NSPoint point, MouseButton button, NSUInteger modifierFlags) {
    Send(window, point,
         {.kind = PointerInput::Release, .button = button, .modifierFlags = modifierFlags});
}

void Click(NSWindow* window, NSPoint point, MouseButton button, NSUInteger modifierFlags) {
    Press(window, point, button, modifierFlags);
    Release(window, point, button, modifierFlags);
}

void Scroll(NSWindow* window, NSPoint point, double lines, NSUInteger modifierFlags) {
    Send(window, point,
         {.kind = PointerInput::Scroll, .scrollY = lines, .modifierFlags = modifierFlags});
}

void LeaveWindow(NSWindow* window) {
    Send(window, {-1, -1}, {.kind = PointerInput::Leave});
}

void Type(NSWindow* window, const std::string& character, NSUInteger modifierFlags) {
    window->Input().OnKey({KeyInput::Down, character, character, modifierFlags});
    window->Input().OnKey({KeyInput::Up, character, character, modifierFlags});
}

void Turn() {
    // Calls and events that others caused come in the turn after those.
    for (int i = 0; i < 4; ++i)
        NSApplication::sharedApplication()->Turn();
}

void TurnFor(CFTimeInterval seconds) {
    const CFAbsoluteTime end = CFAbsoluteTimeGetCurrent() + seconds;
    secondsWaited += seconds;
    Turn();
    for (CFAbsoluteTime now; (now = CFAbsoluteTimeGetCurrent()) < end;) {
        const CFAbsoluteTime next = CFRunLoopGetCurrent()->NextFireDate(kCFRunLoopDefaultMode);
        SkipTime(std::max(std::min(next, end) - now, 0.0));
        Turn();
    }
}

void AnswerNextModalRun(std::function<void()> answer) {
    NSApplication::sharedApplication()->AnswerNextModalRun(std::move(answer));
}

uint32_t PixelAt(NSWindow* window, NSPoint point) {
    window->displayIfNeeded();
    return window->Surface().PixelAt(point);
}

bool WritePng(NSWindow* window, const std::string& path) {
    window->displayIfNeeded();
    return quartz::WritePNG(window->Context(), path.c_str());
}

bool WriteScreenPng(const std::string& path) {
    const appkit::PixelSize size = appkit::WindowServer::Get().ScreenSize();
    std::vector<uint32_t> pixels(size_t(size.width) * size.height, 0xFF505860);
    const auto screen = Ref<CGContext>::Adopt(quartz::CreateWindowContext(
        pixels.data(), size.width, size.height, size_t(size.width) * sizeof(uint32_t)));
    const std::vector<NSWindow*> windows = NSApplication::sharedApplication()->Windows();
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        if (!(*window)->isVisible()) continue;
        (*window)->displayIfNeeded();
        const auto picture =
            Ref<CGImage>::Adopt(Create<CGImage>((*window)->Context()->pixels, nullptr));
        CGContextDrawImage(screen, (*window)->frame(), picture);
    }
    return quartz::WritePNG(screen, path.c_str());
}

} // namespace platform::testing
