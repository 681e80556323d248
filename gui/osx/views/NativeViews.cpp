/*
 * Moves, resizes, orders and focuses native views for callers that count from the top left. A
 * view's frame is converted by its superview's orientation, while points inside the view go by its
 * own. A window's content view is the exception: it has no parent here, its position is fixed at
 * zero, and a new size is passed on to the window. Changing a frame can run listeners, so the view
 * is retained first and its size is read again before anything relies on it.
 */
#include "gui/osx/views/NativeViews.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/windows/NativeWindows.h"

#include <AppKit/NSWindow.h>

namespace Vantor::GUI {
namespace {

template <class Result = void, class... Arguments>
Result SendToView(id view, const char* name, Arguments... arguments) {
    return SendMessage<Result>(CastToNSView(view), name, arguments...);
}

id GetSuperview(id view) {
    return SendToView<id>(view, "superview");
}

NSRect GetFrame(id view) {
    return SendToView<NSRect>(view, "frame");
}

bool IsFlipped(id view) {
    return SendToView<BOOL>(view, "isFlipped");
}

bool IsContentView(id view) {
    // Without the first test nil would pass, as its window and that window's content view are nil
    // too.
    return view && view == SendMessage<id>(GetNativeViewWindow(view), "contentView");
}

bool KeepsTopEdge(id view) {
    constexpr const char* kShouldNotMove = "mvxExtShouldNotMoveWhileResize";
    // A view that answers this message decides for itself. Of the others, only those with a widget
    // keep their top edge.
    if (RespondsTo(view, kShouldNotMove)) return !SendMessage<BOOL>(view, kShouldNotMove);
    return GetWidgetOfNativeView(view) != nullptr;
}

void ShiftOrigin(id view, double x, double y) {
    const NSPoint origin = GetFrame(view).origin;
    // The superview may hold the only reference, and a listener to the move may remove the view
    // before the redraw.
    const auto held = CNativeRef::Retain(view);
    SendToView(view, "setFrameOrigin:", NSMakePoint(origin.x + x, origin.y + y));
    RedrawNativeView(view);
}

void SetFrame(id view, const Core::C2DRectangle& frame) {
    SendToView(view, "setFrame:", ToNativeViewRect(GetSuperview(view), frame));
}

} // namespace

// The tree

id GetNativeViewWindow(id view) {
    return SendToView<id>(view, "window");
}

id GetNativeParentView(id view) {
    // The content view does have a superview, but that is the window's own frame and not a parent
    // the toolkit knows.
    return IsContentView(view) ? nil : GetSuperview(view);
}

void ReparentNativeView(id view, id parent) {
    // Without a new parent the view would lose its only reference.
    if (!CastToNSView(view) || !CastToNSView(parent) || parent == GetSuperview(view)) return;
    // Read in the old parent and set again in the new one, so the distance from the top left
    // survives a different height or orientation.
    const Core::C2DPoint position = GetNativeViewPosition(view);
    const auto held = CNativeRef::Retain(view);
    SendMessage(view, "removeFromSuperview");
    SendMessage(parent, "addSubview:", view);
    SetNativeViewPosition(view, position);
    RedrawNativeView(parent);
}

void RemoveNativeView(id view) {
    const CNSAutoreleasePool pool;
    SendToView(view, "removeFromSuperview");
}

void BringNativeViewToFront(id view) {
    PlaceNativeViewAbove(view, nil);
}

void PlaceNativeViewAbove(id view, id sibling) {
    // Adding a view that is already a subview only reorders it. Without a sibling it goes above
    // all the others.
    SendMessage(GetSuperview(view), "addSubview:positioned:relativeTo:", view,
                NSInteger(NSWindowAbove), CastToNSView(sibling));
}

// Focus and state

bool IsNativeViewFocused(id view) {
    const id window = GetNativeViewWindow(view);
    // A window keeps its first responder while another window has the keys, so both conditions
    // count.
    return IsNativeWindowKey(window) && SendMessage<id>(window, "firstResponder") == view;
}

void FocusNativeView(id view) {
    // Changing the responder runs code of the old and the new one, which could release the window
    // before it is made key.
    const auto window = CNativeRef::Retain(GetNativeViewWindow(view));
    SendMessage<BOOL>(window.Get(), "makeFirstResponder:", view);
    MakeNativeWindowKey(window.Get());
}

void UnfocusNativeView(id view) {
    // Clearing the responder unasked would take the focus from another view of the window.
    if (IsNativeViewFocused(view))
        SendMessage<BOOL>(GetNativeViewWindow(view), "makeFirstResponder:", id(nil));
}

void SetNativeViewEnabled(id view, bool isEnabled) {
    if (RespondsTo(view, "setEnabled:")) SendToView(view, "setEnabled:", BOOL(isEnabled));
}

void SetNativeViewVisible(id view, bool isVisible) {
    SendToView(view, "setHidden:", BOOL(!isVisible));
}

bool IsNativeViewShown(id view) {
    return !SendToView<BOOL>(view, "isHiddenOrHasHiddenAncestor");
}

bool IsNativeViewOpaque(id view) {
    return SendToView<BOOL>(view, "isOpaque");
}

bool HitTestNativeView(id view, const Core::C2DPoint& point) {
    if (!CastToNSView(view)) return false;
    // hitTest: expects the point in the superview's coordinates, not the view's own. A hit on a
    // descendant counts as well.
    const auto inSuperview = SendMessage<NSPoint>(
        view, "convertPoint:toView:", ToNativeViewPoint(view, point), GetSuperview(view));
    return SendMessage<id>(view, "hitTest:", inSuperview) != nil;
}

void RedrawNativeView(id view) {
    SendToView(view, "setNeedsDisplay:", YES);
}

void InvalidateNativeRect(id view, const Core::C2DRectangle& area) {
    if (CastToNSView(view))
        SendMessage(view, "setNeedsDisplayInRect:", ToNativeViewRect(view, area));
}

// Position

bool IsNativeViewPlaced(id view) {
    return GetSuperview(view) != nil;
}

Core::C2DPoint GetNativeViewPosition(id view) {
    if (IsContentView(view)) return {};
    return FromNativeViewRect(GetSuperview(view), GetFrame(view)).GetOrigin();
}

Core::C2DPoint GetNativeViewScreenPosition(id view) {
    Core::C2DPoint corner;
    NativeViewToScreen(view, corner);
    return corner;
}

void SetNativeViewPosition(id view, const Core::C2DPoint& position) {
    if (IsContentView(view)) return;
    const auto held = CNativeRef::Retain(view);
    SetFrame(view, {position, GetNativeViewSize(view)});
    RedrawNativeView(view);
}

void MoveNativeView(id view, const Core::C2DVector& offset) {
    if (offset == Core::C2DVector()) return;
    const double down = offset.GetY();
    // Native y grows upwards unless the superview is flipped, so moving down by 5 normally
    // subtracts 5.
    ShiftOrigin(view, offset.GetX(), IsFlipped(GetSuperview(view)) ? down : -down);
}

void NativeViewToScreen(id view, Core::C2DPoint& point) {
    if (!CastToNSView(view)) return;
    const id window = GetNativeViewWindow(view);
    // Converting to nil gives window coordinates counted from the bottom. They are turned over at
    // the window's height before going on to the screen.
    point = FromNativePoint(window, SendMessage<NSPoint>(view, "convertPoint:toView:",
                                                         ToNativeViewPoint(view, point), id(nil)));
    NativeWindowToScreen(window, point);
}

void ScreenToNativeView(id view, Core::C2DPoint& point) {
    const id window = GetNativeViewWindow(view);
    if (!window) return;
    ScreenToNativeWindow(window, point);
    // The steps of NativeViewToScreen() in reverse. Without a window the point stays as it was.
    point = FromNativeViewPoint(view, SendMessage<NSPoint>(view, "convertPoint:fromView:",
                                                           ToNativePoint(window, point), id(nil)));
}

// Size

Core::C2DSize GetNativeViewSize(id view) {
    return FromNativeSize(GetFrame(view).size);
}

Core::C2DRectangle GetNativeViewBounds(id view) {
    return {Core::C2DPoint(), GetNativeViewSize(view)};
}

void SetNativeViewSize(id view, const Core::C2DSize& size) {
    if (!CastToNSView(view)) return;
    const auto held = CNativeRef::Retain(view);
    const NSSize oldSize = GetFrame(view).size;
    const NSSize newSize = ToNativeSize(size);
    // Read first: a window that listens to its content follows before the view's resizing returns.
    const auto window = CNativeRef::Retain(IsContentView(view) ? GetNativeViewWindow(view) : nil);
    const NSSize windowSize = ToNativeSize(GetNativeWindowSize(window.Get()));

    // setFrameSize: keeps the native origin, and with it the bottom edge in a superview that isn't
    // flipped. To keep the top edge the origin must move too: in a superview 100 high, a view at
    // top 10 growing from 20 to 30 goes from y 70 to 60.
    if (!window && KeepsTopEdge(view))
        SetFrame(view, {GetNativeViewPosition(view), size});
    else
        SendMessage(view, "setFrameSize:", newSize);
    // A widget does this itself, whoever resizes its view.
    if (!GetWidgetOfNativeView(view))
        KeepSubviewsAtTop(view, GetTopShift(oldSize.height, newSize.height));
    // A listener may have corrected the size meanwhile.
    const NSSize reached = GetFrame(view).size;
    // The window changes by what the view really gained. If a view 200 wide is asked to be 250 but
    // ends at 240, a window 210 wide becomes 250.
    SetNativeWindowSize(window.Get(),
                        FromNativeSize({windowSize.width + reached.width - oldSize.width,
                                        windowSize.height + reached.height - oldSize.height}));
    RedrawNativeView(view);
}

void KeepSubviewsAtTop(id view, int topShift) {
    // Subviews count from the bottom edge, so when their parent grows by 10 they must rise by 10
    // to stay as far from its top. In a flipped view they stay there by themselves.
    if (topShift == 0 || IsFlipped(view)) return;
    const CNSAutoreleasePool pool;
    for (const CNativeRef& subview : GetObjectsOfNSArray(SendToView<id>(view, "subviews"))) {
        if (KeepsTopEdge(subview.Get())) ShiftOrigin(subview.Get(), 0, topShift);
    }
}

} // namespace Vantor::GUI
