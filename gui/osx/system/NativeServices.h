#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "graphics/CColor.h"
#include "gui/system/CMessageBoxDescription.h"
#include "gui/system/ECursorKind.h"
#include "gui/system/ESystemColor.h"

#include <AppKit/NSAlert.h>
#include <objc/objc.h>

// The platform's side of the system services. User-interface thread only.
namespace Vantor::GUI {

// Message boxes return when they are closed, and timers go on ticking meanwhile. They belong to the
// application, not to their parent.

/// The index of the button that was pressed, or what CMessageBoxDescription has for none.
int RunNativeMessageBox(const CMessageBoxDescription& description);
void ShowNativeAlert(id parent, const char* message, const char* title, NSAlertStyle style);
void ShowNativeErrorMessage(id parent, const char* message, const char* title);
void ShowNativeWarningMessage(id parent, const char* message, const char* title);
void ShowNativeInfoMessage(id parent, const char* message, const char* title);

/// Stays the platform's.
id GetNativeSystemCursor(ECursorKind kind);
/// The same cursor with a reference that the caller releases.
id CreateNativeSystemCursor(ECursorKind kind);
/// Nil: the platform has no cursor files.
id LoadNativeCursor(const char* path);
/// Stays the platform's.
id GetCurrentNativeCursor();
/// Ignores what is no cursor.
void SetNativeCursor(id cursor);

Graphics::CColor GetNativeSystemColor(ESystemColor kind);

/// From the top left corner of the main screen.
Core::C2DPoint GetNativeMouseScreenPosition();

void DropNativeEdits(id window);

} // namespace Vantor::GUI
