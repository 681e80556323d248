/*
 * A module that exports a few C functions over its own copy of the platform layer, so that a
 * caller can create and look up Objective-C classes and open a window inside it.
 */
#include "platform/appkit/testing/Testing.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSWindow.h"
#include "platform/objc/AutoreleasePool.h"

// What a plug-in is to the platform layer: a module with a copy of it inside.

#define EXPORTED extern "C" __attribute__((visibility("default")))

EXPORTED bool MakeClass(const char* name) {
    // Gives null if the name is already taken, and the function then returns false.
    const Class cls = objc_allocateClassPair(objc_getClass("NSView"), name, 0);
    if (cls) objc_registerClassPair(cls);
    return cls;
}

EXPORTED bool KnowsClass(const char* name) {
    return objc_getClass(name);
}

EXPORTED size_t OpenWindow() {
    const platform::AutoreleasePool pool;
    platform::testing::UseNoScreen();
    auto* window = platform::Create<NSWindow>();
    window->initWithContentRect({{0, 0}, {50, 50}}, NSTitledWindowMask, NSBackingStoreBuffered,
                                true);
    window->setTitle(platform::MakeString("Copy"));
    window->makeKeyAndOrderFront(nullptr);
    platform::testing::Turn();
    // Counted before closing, while the new window is still open.
    const size_t count = NSApplication::sharedApplication()->Windows().size();
    window->close();
    return count;
}
