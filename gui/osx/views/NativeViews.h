#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "gui/system/NativeHandle.h"

namespace Vantor::GUI {

class CWidgetBase;
class IWidget;

// What widgets do with their views, in the toolkit's coordinates. With anything but a view these
// functions do nothing and answer zero, unless they say otherwise.

/// Null for a view that belongs to no widget.
CWidgetBase* GetWidgetOfNativeView(NativeHandle view);
IWidget* GetIWidgetOfNativeView(NativeHandle view);
/// Adopts a view that belongs to no widget: see CWidgetAdapter.
IWidget* GetOrCreateWidgetOfNativeView(NativeHandle view);

NativeHandle GetNativeViewWindow(NativeHandle view);
/// Null for the content view of a window.
NativeHandle GetNativeParentView(NativeHandle view);
/// Keeps the position.
void ReparentNativeView(NativeHandle view, NativeHandle parent);
void RemoveNativeView(NativeHandle view);
void BringNativeViewToFront(NativeHandle view);
void PlaceNativeViewAbove(NativeHandle view, NativeHandle sibling);

/// The view gets the keys now: it has its window's focus, and that is the key window.
bool IsNativeViewFocused(NativeHandle view);
void FocusNativeView(NativeHandle view);
/// Leaves the focus alone when another view has it.
void UnfocusNativeView(NativeHandle view);

void SetNativeViewEnabled(NativeHandle view, bool isEnabled);
void SetNativeViewVisible(NativeHandle view, bool isVisible);
/// True without a view.
bool IsNativeViewShown(NativeHandle view);
bool IsNativeViewOpaque(NativeHandle view);
bool HitTestNativeView(NativeHandle view, const Core::C2DPoint& point);
void RedrawNativeView(NativeHandle view);
void InvalidateNativeRect(NativeHandle view, const Core::C2DRectangle& area);

/// Only inside another view does a view have a position.
bool IsNativeViewPlaced(NativeHandle view);
Core::C2DPoint GetNativeViewPosition(NativeHandle view);
Core::C2DPoint GetNativeViewScreenPosition(NativeHandle view);
void SetNativeViewPosition(NativeHandle view, const Core::C2DPoint& position);
void MoveNativeView(NativeHandle view, const Core::C2DVector& offset);

Core::C2DSize GetNativeViewSize(NativeHandle view);
Core::C2DRectangle GetNativeViewBounds(NativeHandle view);
/// The toolkit's views keep their top edge, other people's their origin. A content view takes its
/// window along. A view that was sent "mvxExtSetShouldNotMoveWhileResize:" counts as foreign.
void SetNativeViewSize(NativeHandle view, const Core::C2DSize& size);
/// Moves the toolkit's views inside a view whose height has changed, so that they keep their
/// distance from its top.
void KeepSubviewsAtTop(NativeHandle view, int topShift);

void NativeViewToScreen(NativeHandle view, Core::C2DPoint& point);
void ScreenToNativeView(NativeHandle view, Core::C2DPoint& point);

} // namespace Vantor::GUI
