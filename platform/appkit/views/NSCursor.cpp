/*
 * Hands out shared cursor objects and tells the window server which one to show. WithShape makes
 * the object for a shape at the first request; set then records a cursor as current and passes its
 * shape to the server.
 */
#include "platform/appkit/views/NSCursor.h"

using platform::appkit::CursorShape;

namespace {

const platform::Registered<NSCursor> registered;

// Not retained; null until the first set.
NSCursor* current = nullptr;

} // namespace

template <CursorShape Shape>
NSCursor* NSCursor::WithShape() {
    // Each shape has its own instance of this template and so its own static: asking twice gives
    // the same pointer.
    static const auto cursor = platform::Ref<NSCursor>::Adopt(platform::Create<NSCursor>(Shape));
    return cursor;
}

platform::MethodList NSCursor::Methods() {
    using platform::ClassMethod;
    return {
        ClassMethod<&NSCursor::arrowCursor>("arrowCursor"),
        ClassMethod<&WithShape<CursorShape::PointingHand>>("pointingHandCursor"),
        ClassMethod<&WithShape<CursorShape::Crosshair>>("crosshairCursor"),
        ClassMethod<&WithShape<CursorShape::ResizeUp>>("resizeUpCursor"),
        ClassMethod<&WithShape<CursorShape::ResizeLeftRight>>("resizeLeftRightCursor"),
        ClassMethod<&WithShape<CursorShape::ResizeUpDown>>("resizeUpDownCursor"),
        ClassMethod<&WithShape<CursorShape::NotAllowed>>("operationNotAllowedCursor"),
        ClassMethod<&WithShape<CursorShape::IBeam>>("IBeamCursor"),
        ClassMethod<&WithShape<CursorShape::OpenHand>>("openHandCursor"),
        ClassMethod<&NSCursor::currentCursor>("currentCursor"),
        platform::Method<&NSCursor::set>("set"),
    };
}

NSCursor* NSCursor::arrowCursor() {
    return WithShape<CursorShape::Arrow>();
}

NSCursor* NSCursor::currentCursor() {
    // Before the first set the arrow is the answer, though nothing has been sent to the server.
    return current ? current : arrowCursor();
}

void NSCursor::set() {
    current = this;
    platform::appkit::WindowServer::Get().SetCursor(shape_);
}
