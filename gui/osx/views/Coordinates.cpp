/*
 * Converts points, rectangles and sizes between the two ways of counting by mirroring y at the
 * container's height, which is read at the time of the call. The view variants only choose the
 * container: the view itself, or nil when it is flipped. Rectangles take one more step than
 * points, because their origin changes corners.
 */
#include "gui/osx/views/Coordinates.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"

#include <algorithm>
#include <climits>

namespace Vantor::GUI {
namespace {

// Skins may place a widget anywhere.
int Truncate(double value) {
    // Clamped first, since casting a double beyond the range of int is undefined.
    return static_cast<int>(std::clamp<double>(value, INT_MIN, INT_MAX));
}

double GetTopRow(double height) {
    // Rows count from 0, so a height of 100 gives 99. An empty height gives 0, not -1.
    return std::max(height - 1, 0.0);
}

double GetHeight(id container) {
    return SendMessage<NSRect>(container, "frame").size.height;
}

/// The same both ways.
double TurnOver(id container, double y) {
    // In a container 100 high, 10 becomes 89 and 89 becomes 10.
    return container ? GetTopRow(GetHeight(container)) - y : y;
}

id UnlessFlipped(id view) {
    return SendMessage<BOOL>(view, "isFlipped") ? nil : view;
}

} // namespace

id GetMainScreen() {
    const CNSAutoreleasePool pool;
    return SendMessage<id>(SendClassMessage("NSScreen", "screens"),
                           "objectAtIndex:", NSUInteger(0));
}

NSRect GetMainScreenFrame() {
    return SendMessage<NSRect>(GetMainScreen(), "frame");
}

NSPoint ToNativePoint(id container, const Core::C2DPoint& point) {
    return NSMakePoint(point.GetX(), Truncate(TurnOver(container, point.GetY())));
}

NSRect ToNativeRect(id container, const Core::C2DRectangle& rectangle) {
    NSPoint origin = ToNativePoint(container, rectangle.GetOrigin());
    // So far this is the top row, but a native origin is the bottom one. In a container 100 high,
    // top 10 and height 20 give 89 - 19 = 70.
    if (container) origin.y -= GetTopRow(rectangle.GetHeight());
    return {origin, ToNativeSize(rectangle.GetSize())};
}

Core::C2DPoint FromNativePoint(id container, NSPoint point) {
    return {Truncate(point.x), Truncate(TurnOver(container, point.y))};
}

Core::C2DRectangle FromNativeRect(double containerHeight, NSRect rectangle) {
    const double top =
        GetTopRow(containerHeight) - rectangle.origin.y - GetTopRow(rectangle.size.height);
    return {{Truncate(rectangle.origin.x), Truncate(top)}, FromNativeSize(rectangle.size)};
}

NSPoint ToNativeViewPoint(id view, const Core::C2DPoint& point) {
    return ToNativePoint(UnlessFlipped(view), point);
}

NSRect ToNativeViewRect(id view, const Core::C2DRectangle& rectangle) {
    return ToNativeRect(UnlessFlipped(view), rectangle);
}

Core::C2DPoint FromNativeViewPoint(id view, NSPoint point) {
    return FromNativePoint(UnlessFlipped(view), point);
}

Core::C2DRectangle FromNativeViewRect(id view, NSRect rectangle) {
    if (UnlessFlipped(view)) return FromNativeRect(GetHeight(view), rectangle);
    return {FromNativePoint(nil, rectangle.origin), FromNativeSize(rectangle.size)};
}

NSSize ToNativeSize(const Core::C2DSize& size) {
    return {CGFloat(size.GetWidth()), CGFloat(size.GetHeight())};
}

Core::C2DSize FromNativeSize(NSSize size) {
    return {Truncate(size.width + 0.5), Truncate(size.height + 0.5)};
}

int GetTopShift(double oldHeight, double newHeight) {
    // Heights 0 and 1 share top row 0, so growing from 0 to 20 shifts by 19.
    return Truncate(GetTopRow(newHeight) - GetTopRow(oldHeight));
}

} // namespace Vantor::GUI
