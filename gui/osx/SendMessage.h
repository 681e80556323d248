#pragma once

#include <objc/runtime.h>

#include <type_traits>

namespace Vantor::GUI {

/// Sends a message to an object of the platform, by the method's name:
///
///     const bool answers = SendMessage<BOOL>(view, "respondsToSelector:", selector);
///
/// The arguments must have exactly the types that the method takes. Nil answers zero.
template <class Result = void, class... Arguments>
Result SendMessage(id receiver, const char* name, Arguments... arguments) {
    static_assert((std::is_trivially_copyable_v<Arguments> && ...), "pass the object itself");
    if (!receiver) return Result();
    const SEL selector = sel_registerName(name);
    const IMP method = class_getMethodImplementation(object_getClass(receiver), selector);
    return reinterpret_cast<Result (*)(id, SEL, Arguments...)>(method)(receiver, selector,
                                                                       arguments...);
}

/// A new object after its `init`; whoever makes it sends it `release`.
inline id CreateNativeObject(const char* className) {
    return SendMessage<id>(class_createInstance(objc_getClass(className), 0), "init");
}

} // namespace Vantor::GUI
