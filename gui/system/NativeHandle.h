#pragma once

struct objc_object;

namespace Vantor::GUI {

/// A view, window, menu or cursor of the platform. Only gui/osx looks inside.
using NativeHandle = objc_object*;

} // namespace Vantor::GUI
