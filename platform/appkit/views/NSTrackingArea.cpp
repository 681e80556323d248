/*
 * Registers the tracking area class and fills in its rectangle, options and owner; the user info
 * passed in is not kept.
 */
#include "platform/appkit/views/NSTrackingArea.h"

static const platform::Registered<NSTrackingArea> registered;

platform::MethodList NSTrackingArea::Methods() {
    return {
        platform::Method<&NSTrackingArea::initWithRect>("initWithRect:options:owner:userInfo:")};
}

NSTrackingArea* NSTrackingArea::initWithRect(NSRect newRect, NSUInteger newOptions, id newOwner,
                                             id) {
    rect = newRect;
    options = newOptions;
    owner = newOwner;
    return this;
}
