#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "gui/system/NativeHandle.h"

#include <string>

namespace Vantor::GUI {

class CWindowBase;

// What windows do with their native windows, in the toolkit's coordinates. With anything but a
// window these functions do nothing and answer zero.

/// Null for a window that is not one of the toolkit's.
CWindowBase* GetWindowOfNativeWindow(NativeHandle window);
/// By this method the windows of every module tell their owner.
inline constexpr const char* kGetOwningWindowMethod = "CWindowBase_GetOwningWindow";
NativeHandle GetNativeWindowOwner(NativeHandle window);

bool IsNativeWindowKey(NativeHandle window);
void MakeNativeWindowKey(NativeHandle window);
bool IsNativeWindowShown(NativeHandle window);
/// Does not make it the key window.
void ShowNativeWindow(NativeHandle window, bool isShown);
void BringNativeWindowToFront(NativeHandle window);
void ShowNativeWindowTopmost(NativeHandle window);
void CloseNativeWindow(NativeHandle window);

bool IsNativeWindowAlphaFull(NativeHandle window);
void SetNativeWindowAlpha(NativeHandle window, float alpha);
std::string GetNativeWindowTitle(NativeHandle window);
void SetNativeWindowTitle(NativeHandle window, const char* title);

Core::C2DPoint GetNativeWindowPosition(NativeHandle window);
void SetNativeWindowPosition(NativeHandle window, const Core::C2DPoint& position);
void MoveNativeWindow(NativeHandle window, const Core::C2DVector& offset);
/// Where a window may stand that would like to cover the rectangle. This platform has no objection.
Core::C2DPoint ConstrainNativeWindowPosition(const Core::C2DRectangle& frame);

Core::C2DSize GetNativeWindowSize(NativeHandle window);
/// The top edge stays.
void SetNativeWindowSize(NativeHandle window, const Core::C2DSize& size);
Core::C2DSize GetNativeWindowClientSize(NativeHandle window);
/// Its origin is in the platform's own screen coordinates.
Core::C2DRectangle GetNativeWindowClientRect(NativeHandle window);

/// Points of a window count from the corner of its frame.
void NativeWindowToScreen(NativeHandle window, Core::C2DPoint& point);
void ScreenToNativeWindow(NativeHandle window, Core::C2DPoint& point);

} // namespace Vantor::GUI
