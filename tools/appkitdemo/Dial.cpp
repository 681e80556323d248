/*
 * Turns vertical mouse movement into a percentage and paints it as a pointer on a round face.
 * Dragging changes the value and asks for a repaint, while the owner hears of it only when the
 * button is released. Both callbacks have to be set before the mouse reaches the view, as calling
 * an empty std::function throws.
 */
#include "tools/appkitdemo/Dial.h"

#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSEvent.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>
#include <cmath>

namespace look = platform::appkit::look;

platform::MethodList Dial::Methods() {
    using platform::Method;
    return {Method<&Dial::mouseDown>("mouseDown:"), Method<&Dial::mouseDragged>("mouseDragged:"),
            Method<&Dial::mouseUp>("mouseUp:"), Method<&Dial::rightMouseDown>("rightMouseDown:"),
            Method<&Dial::drawRect>("drawRect:")};
}

void Dial::mouseDown(NSEvent* event) {
    lastHeight_ = event->locationInWindow().y;
}

void Dial::mouseDragged(NSEvent* event) {
    const CGFloat height = event->locationInWindow().y;
    // Heights grow upwards, so dragging up raises the value: from 50, a move from height 100 to
    // 112 gives 62. From 95 the same move stops at 100.
    percent = std::clamp(percent + static_cast<int>(height - lastHeight_), 0, 100);
    lastHeight_ = height;
    setNeedsDisplay(true);
}

void Dial::mouseUp(NSEvent*) {
    onTurned();
}

void Dial::rightMouseDown(NSEvent* event) {
    onMenu(convertPointFromView(event->locationInWindow(), nullptr));
}

void Dial::drawRect(NSRect) {
    constexpr double kFullTurn = 4.7; // from the lower left to the lower right, in radians
    const CGContextRef context = NSGraphicsContext::Current();
    const CGFloat radius = bounds().size.width / 2;
    look::FillRounded(context, bounds(), look::kEdge, radius);
    look::FillRounded(context, CGRectInset(bounds(), 1, 1), look::kFace, radius - 1);
    // Measured anticlockwise from the top: 50 gives 0, straight up; 0 gives 2.35, the lower left;
    // 100 gives -2.35, the lower right.
    const double angle = kFullTurn / 2 - percent / 100.0 * kFullTurn;
    const CGPoint up{-std::sin(angle), std::cos(angle)};
    const CGPoint pointer[] = {{radius + up.x * radius * 0.4, radius + up.y * radius * 0.4},
                               {radius + up.x * radius * 0.85, radius + up.y * radius * 0.85}};
    CGContextSetRGBStrokeColor(context, look::kAccent.red, look::kAccent.green, look::kAccent.blue,
                               1);
    CGContextSetLineWidth(context, 4);
    CGContextStrokeLineSegments(context, pointer, 2);
}
