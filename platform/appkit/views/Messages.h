#pragma once

#include "platform/objc/Object.h"

#include <Foundation/NSGeometry.h>

struct NSEvent;
struct NSNotification;
struct NSTabView;
struct NSTabViewItem;
struct NSView;
struct NSWindow;

// The messages that classes made at run time may override. Code of this folder sends them and never
// calls the member functions behind them, except to reach what a class inherits.
namespace platform::appkit::messages {

// Responders
inline constexpr Message<"mouseDown:", void(NSEvent*)> mouseDown;
inline constexpr Message<"mouseUp:", void(NSEvent*)> mouseUp;
inline constexpr Message<"mouseDragged:", void(NSEvent*)> mouseDragged;
inline constexpr Message<"rightMouseDown:", void(NSEvent*)> rightMouseDown;
inline constexpr Message<"rightMouseUp:", void(NSEvent*)> rightMouseUp;
inline constexpr Message<"rightMouseDragged:", void(NSEvent*)> rightMouseDragged;
inline constexpr Message<"otherMouseDown:", void(NSEvent*)> otherMouseDown;
inline constexpr Message<"otherMouseUp:", void(NSEvent*)> otherMouseUp;
inline constexpr Message<"otherMouseDragged:", void(NSEvent*)> otherMouseDragged;
inline constexpr Message<"mouseMoved:", void(NSEvent*)> mouseMoved;
inline constexpr Message<"mouseEntered:", void(NSEvent*)> mouseEntered;
inline constexpr Message<"mouseExited:", void(NSEvent*)> mouseExited;
inline constexpr Message<"scrollWheel:", void(NSEvent*)> scrollWheel;
inline constexpr Message<"keyDown:", void(NSEvent*)> keyDown;
inline constexpr Message<"keyUp:", void(NSEvent*)> keyUp;
inline constexpr Message<"flagsChanged:", void(NSEvent*)> flagsChanged;
inline constexpr Message<"performKeyEquivalent:", bool(NSEvent*)> performKeyEquivalent;
inline constexpr Message<"acceptsFirstResponder", bool()> acceptsFirstResponder;
inline constexpr Message<"becomeFirstResponder", bool()> becomeFirstResponder;
inline constexpr Message<"resignFirstResponder", bool()> resignFirstResponder;

// Views
inline constexpr Message<"isFlipped", bool()> isFlipped;
inline constexpr Message<"isOpaque", bool()> isOpaque;
inline constexpr Message<"hitTest:", NSView*(NSPoint)> hitTest;
inline constexpr Message<"canBecomeKeyView", bool()> canBecomeKeyView;
inline constexpr Message<"lockFocus", void()> lockFocus;
inline constexpr Message<"unlockFocus", void()> unlockFocus;
inline constexpr Message<"drawRect:", void(NSRect)> drawRect;
inline constexpr Message<"viewDidHide", void()> viewDidHide;
inline constexpr Message<"viewDidUnhide", void()> viewDidUnhide;
inline constexpr Message<"viewDidMoveToWindow", void()> viewDidMoveToWindow;
// The view's size changed: views that arrange their own subviews do it here.
inline constexpr Message<"resizeSubviewsWithOldSize:", void(NSSize)> resizeSubviews;
// A view in it came or changed its frame. Sent only to views that answer it.
inline constexpr Message<"subviewDidChange", void()> subviewDidChange;

// Controls
inline constexpr Message<"performClick:", void(id)> performClick;
inline constexpr Message<"textDidBeginEditing:", void(NSNotification*)> textDidBeginEditing;
inline constexpr Message<"textDidChange:", void(NSNotification*)> textDidChange;
inline constexpr Message<"textDidEndEditing:", void(NSNotification*)> textDidEndEditing;
inline constexpr Message<"tabView:didSelectTabViewItem:", void(NSTabView*, NSTabViewItem*)>
    didSelectTabViewItem;

// Windows
inline constexpr Message<"canBecomeKeyWindow", bool()> canBecomeKeyWindow;
inline constexpr Message<"becomeKeyWindow", void()> becomeKeyWindow;
inline constexpr Message<"resignKeyWindow", void()> resignKeyWindow;
inline constexpr Message<"windowShouldClose:", bool(NSWindow*)> windowShouldClose;

// Owners of tool tips
inline constexpr Message<"view:stringForToolTip:point:userData:",
                         struct CFString*(NSView*, NSInteger, NSPoint, void*)>
    stringForToolTip;

} // namespace platform::appkit::messages
