/*
 * Steps by index through a view's subviews, which are asked for again at each move, so views
 * added, removed or reordered in between change which one an index finds.
 */
#include "gui/osx/views/CWidgetIterator.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/views/NativeViews.h"

#include <Foundation/NSGeometry.h>

namespace Vantor::GUI {

void CWidgetIterator::Last() {
    const CNSAutoreleasePool pool;
    // Without subviews this goes to -1, which GoTo() takes as no view.
    GoTo(SendMessage<NSInteger>(GetSubviews(), "count") - 1);
}

NativeHandle CWidgetIterator::GetSubviews() const {
    return SendMessage<id>(widget_.GetNativeHandle(), "subviews");
}

void CWidgetIterator::GoTo(long index) {
    const CNSAutoreleasePool pool;
    const id subviews = GetSubviews();
    const bool exists = index >= 0 && index < SendMessage<NSInteger>(subviews, "count");
    index_ = index;
    current_ = GetOrCreateWidgetOfNativeView(
        exists ? SendMessage<id>(subviews, "objectAtIndex:", NSUInteger(index)) : nil);
}

} // namespace Vantor::GUI
