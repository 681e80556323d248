#include "gui/osx/events/WidgetEvents.h"

#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"

namespace Vantor::GUI::Private {

Core::C2DPoint COSXMouseEvent::GetPosition() const {
    const id view = CastToNSView(GetNativeEvent().GetReceiver());
    if (!view || !GetNSEvent()) return {};
    const auto inWindow = SendMessage<NSPoint>(GetNSEvent(), "locationInWindow");
    return FromNativeViewPoint(
        view, SendMessage<NSPoint>(view, "convertPoint:fromView:", inWindow, id(nil)));
}

bool COSXMouseEvent::IsButtonDown(EMouseButton button) const {
    if (!GetNSEvent()) return false;
    switch (button) {
    case EMouseButton::Left:
        return buttons_.left;
    case EMouseButton::Right:
        return buttons_.right;
    case EMouseButton::Middle:
        return buttons_.middle;
    }
    return false;
}

bool COSXMouseEvent::IsAnyButtonDown() const {
    return GetNSEvent() && (buttons_.left || buttons_.right || buttons_.middle);
}

int COSXMouseWheelEvent::GetDelta() const {
    return static_cast<int>(SendMessage<CGFloat>(GetNSEvent(), "deltaY"));
}

} // namespace Vantor::GUI::Private
