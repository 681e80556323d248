#pragma once

#include "gui/system/NativeHandle.h"

struct objc_class;

namespace Vantor::GUI {

class CWidgetBase;

// How a view finds its widget: see GetWidgetOfNativeView.

/// The toolkit's own views point back to it.
void AddWidgetVariable(objc_class* viewClass);
void SetWidgetOfNativeView(NativeHandle view, CWidgetBase* widget);

/// An adopted view cannot grow by a variable, so it stands in a table; the first widget stays. Any
/// thread.
void AddAdoptedView(NativeHandle view, CWidgetBase* widget);
CWidgetBase* FindAdoptedWidget(NativeHandle view);
void ForgetAdoptedView(NativeHandle view);

} // namespace Vantor::GUI
