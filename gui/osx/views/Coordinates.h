#pragma once

#include "foundation/Core/C2DGeometry.h"

#include <Foundation/NSGeometry.h>
#include <objc/objc.h>

namespace Vantor::GUI {

// The toolkit counts whole pixels from the top-left corner. The platform counts from the bottom
// left, except in a flipped view. Without a container nothing is turned over.

/// The screen that all screen coordinates refer to.
id GetMainScreen();
NSRect GetMainScreenFrame();

/// The container is a window or a screen.
NSPoint ToNativePoint(id container, const Core::C2DPoint& point);
NSRect ToNativeRect(id container, const Core::C2DRectangle& rectangle);
Core::C2DPoint FromNativePoint(id container, NSPoint point);
Core::C2DRectangle FromNativeRect(double containerHeight, NSRect rectangle);

NSPoint ToNativeViewPoint(id view, const Core::C2DPoint& point);
NSRect ToNativeViewRect(id view, const Core::C2DRectangle& rectangle);
Core::C2DPoint FromNativeViewPoint(id view, NSPoint point);
Core::C2DRectangle FromNativeViewRect(id view, NSRect rectangle);

NSSize ToNativeSize(const Core::C2DSize& size);
/// To the nearest pixel.
Core::C2DSize FromNativeSize(NSSize size);

/// How far the top row of something moves up when its height changes above a fixed bottom.
int GetTopShift(double oldHeight, double newHeight);

} // namespace Vantor::GUI
