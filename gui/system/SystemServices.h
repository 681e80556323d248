#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "graphics/CColor.h"
#include "gui/system/CMessageBoxDescription.h"
#include "gui/system/ECursorKind.h"
#include "gui/system/ESystemColor.h"
#include "gui/system/NativeHandle.h"

// The services of the operating system, for code that is to know no platform. User-interface thread
// only.
namespace Vantor::GUI {

Graphics::CColor GetSystemColor(ESystemColor kind);

/// These two give a reference, which a CCursor takes over. Null: the file makes no cursor.
NativeHandle GetSystemCursorHandle(ECursorKind kind);
NativeHandle LoadCursorHandle(const char* path);
/// Stays the platform's.
NativeHandle GetCurrentCursorHandle();
void SetCurrentCursorHandle(NativeHandle cursor);
Core::C2DPoint GetMouseScreenPosition();

/// The index of the button that was pressed, or what CMessageBoxDescription has for none.
int RunMessageBox(const CMessageBoxDescription& description);
void ShowErrorMessage(NativeHandle parent, const char* message, const char* title);
void ShowWarningMessage(NativeHandle parent, const char* message, const char* title);
void ShowInfoMessage(NativeHandle parent, const char* message, const char* title);

// The views and windows that follow may be the toolkit's or anybody else's.

/// Where a window may stand that would like to cover the rectangle.
Core::C2DPoint ConstrainWindowPosition(const Core::C2DRectangle& frame);
bool IsNativeWindowOpaque(NativeHandle window);
void SetNativeWindowOpacity(NativeHandle window, float opacity);
void SetNativeViewParent(NativeHandle view, NativeHandle parent);
void ScreenToNativeViewPoint(NativeHandle view, Core::C2DPoint& point);

/// Ends, without their result, a drag in the window and the typing in it or in a window that
/// belongs to it. Not while a menu or a dialog waits: they are about something else.
void DropEdits(NativeHandle window);

} // namespace Vantor::GUI
