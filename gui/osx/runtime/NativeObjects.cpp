/*
 * Wraps messages to the platform's objects in functions with C++ types. Functions that make
 * strings, colours or targets return a CNativeRef, so the result outlives any local autorelease
 * pool, while the casts return the bare id they were given. An action target links a control to a
 * command: CreateActionTarget stores the command in an instance variable, and OnAction reads it
 * back when the control sends the action selector.
 */
#include "gui/osx/runtime/NativeObjects.h"

#include "foundation/Core/events/ICommand.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/RuntimeClasses.h"

#include <AppKit/NSColor.h>

namespace Vantor::GUI {
namespace {

constexpr TBackPointer<Core::ICommand> kActionCommand("m_callbackMember");

void OnAction(id self, SEL, id) {
    if (Core::ICommand* command = kActionCommand.Get(self)) command->Execute();
}

void AddActionTargetMembers(Class cls) {
    kActionCommand.AddTo(cls);
    AddMethod(cls, GetActionSelector(), OnAction);
}

id GetNotificationCenter() {
    return SendClassMessage("NSNotificationCenter", "defaultCenter");
}

// Maps 0 to 255 onto 0 to 1, so 51 becomes about 0.2.
CGFloat ToComponent(std::uint8_t value) {
    return value * (1.0f / 255);
}

// The cast cuts the fraction off: a component of 0.5 gives 127.5 and is stored as 127.
std::uint8_t ReadComponent(id color, const char* name) {
    return static_cast<std::uint8_t>(255 * SendMessage<CGFloat>(color, name));
}

} // namespace

bool RespondsTo(id object, const char* name) {
    return SendMessage<BOOL>(object, "respondsToSelector:", sel_registerName(name));
}

id CastNativeObject(id object, Class cls) {
    return SendMessage<BOOL>(object, "isKindOfClass:", cls) ? object : nil;
}

id CastToNSCursor(id object) {
    return CastNativeObject(object, objc_getClass("NSCursor"));
}

id CastToNSEvent(id object) {
    return CastNativeObject(object, objc_getClass("NSEvent"));
}

id CastToNSFont(id object) {
    return CastNativeObject(object, objc_getClass("NSFont"));
}

id CastToNSView(id object) {
    return CastNativeObject(object, objc_getClass("NSView"));
}

id CastToNSWindow(id object) {
    return CastNativeObject(object, objc_getClass("NSWindow"));
}

// The string comes from alloc and init with a reference of its own, hence Adopt. The fallback
// calls this function again at most once, because the empty text is valid UTF-8.
CNativeRef CreateNSString(const char* text) {
    const CNSAutoreleasePool pool;
    const id string = SendMessage<id>(SendClassMessage("NSString", "alloc"),
                                      "initWithUTF8String:", text ? text : "");
    // The platform makes no string of what is not UTF-8, and its controls don't take nil.
    return string ? CNativeRef::Adopt(string) : CreateNSString("");
}

std::string GetTextOfNSString(id string) {
    // The characters belong to the platform and may go with the string or the pool, so they are
    // copied before returning.
    const char* text = SendMessage<const char*>(string, "UTF8String");
    return text ? text : "";
}

std::vector<CNativeRef> GetObjectsOfNSArray(id array) {
    std::vector<CNativeRef> objects;
    const auto count = SendMessage<NSUInteger>(array, "count");
    for (NSUInteger index = 0; index < count; ++index)
        objects.push_back(CNativeRef::Retain(SendMessage<id>(array, "objectAtIndex:", index)));
    // Each element carries its own reference, which is what makes the result independent of the
    // array.
    return objects;
}

CNativeRef CreateNSColor(const Graphics::CColor& color) {
    const CNSAutoreleasePool pool;
    // This NSColor method returns an autoreleased object. Retain takes a reference before the pool
    // is drained; Adopt would leave the caller with a released colour. Alpha is fixed at 1.
    return CNativeRef::Retain(SendClassMessage(
        "NSColor", "colorWithCalibratedRed:green:blue:alpha:", ToComponent(color.red),
        ToComponent(color.green), ToComponent(color.blue), CGFloat(1)));
}

Graphics::CColor GetRGBOfNSColor(id color) {
    // Named and pattern colours have no red, green or blue to ask for, so the colour is converted
    // first. The calibrated space is tried before the device space, matching what CreateNSColor
    // makes.
    for (const CFStringRef space : {NSCalibratedRGBColorSpace, NSDeviceRGBColorSpace}) {
        if (const id rgb = SendMessage<id>(color, "colorUsingColorSpaceName:", space)) {
            return {ReadComponent(rgb, "redComponent"), ReadComponent(rgb, "greenComponent"),
                    ReadComponent(rgb, "blueComponent")};
        }
    }
    return {};
}

void ObserveNotification(id observer, const char* method, const char* notification, id sender) {
    // The temporary string lives until the end of this statement. A nil sender means the
    // notification is observed from any object.
    SendMessage(GetNotificationCenter(), "addObserver:selector:name:object:", observer,
                sel_registerName(method), CreateNSString(notification).Get(), sender);
}

void StopObservingNotification(id observer, const char* notification, id sender) {
    // Name and sender must match those given to ObserveNotification, or the registration stays.
    SendMessage(GetNotificationCenter(), "removeObserver:name:object:", observer,
                CreateNSString(notification).Get(), sender);
}

CNativeRef CreateActionTarget(Core::ICommand* command) {
    const id target =
        class_createInstance(GetHelperClass("COSXActionTarget", AddActionTargetMembers), 0);
    // A new instance starts zeroed, so until this line OnAction would find null and do nothing.
    kActionCommand.Set(target, command);
    return CNativeRef::Adopt(target);
}

SEL GetActionSelector() {
    static const SEL selector = sel_registerName("onAction:");
    return selector;
}

SEL GetMenuItemSelector() {
    static const SEL selector = sel_registerName("menuItemSelected:");
    return selector;
}

SEL GetCallbackSelector() {
    static const SEL selector = sel_registerName("OnCallback");
    return selector;
}

SEL GetTabSelectionSelector() {
    static const SEL selector = sel_registerName("tabView:didSelectTabViewItem:");
    return selector;
}

void LoadApplicationKit() {
    NSApplicationLoad();
}

} // namespace Vantor::GUI
