#pragma once

#include "graphics/CColor.h"
#include "gui/osx/SendMessage.h"
#include "gui/osx/runtime/CNativeRef.h"

#include <string>
#include <vector>

namespace Vantor::Core {
class ICommand;
}

namespace Vantor::GUI {

/// Sends a message to one of the platform's classes.
template <class Result = id, class... Arguments>
Result SendClassMessage(const char* className, const char* name, Arguments... arguments) {
    return SendMessage<Result>(reinterpret_cast<id>(objc_getClass(className)), name, arguments...);
}

bool RespondsTo(id object, const char* name);

/// The object when it is of that kind, else nil.
id CastNativeObject(id object, Class cls);
id CastToNSCursor(id object);
id CastToNSEvent(id object);
id CastToNSFont(id object);
id CastToNSView(id object);
id CastToNSWindow(id object);

/// From UTF-8; null gives the empty string.
CNativeRef CreateNSString(const char* text);
/// In UTF-8; nil gives the empty text.
std::string GetTextOfNSString(id string);
/// The objects of an NSArray, which stay alive whatever happens to the array.
std::vector<CNativeRef> GetObjectsOfNSArray(id array);

CNativeRef CreateNSColor(const Graphics::CColor& color);
/// Black for a colour that cannot be converted.
Graphics::CColor GetRGBOfNSColor(id color);

/// The observer gets the message, with the notification as its argument, until it stops observing.
void ObserveNotification(id observer, const char* method, const char* notification, id sender);
void StopObservingNotification(id observer, const char* notification, id sender);

/// The target for a control whose action is GetActionSelector: executes the command, which must
/// outlive its use.
CNativeRef CreateActionTarget(Core::ICommand* command);

SEL GetActionSelector();
SEL GetMenuItemSelector();
SEL GetCallbackSelector();
SEL GetTabSelectionSelector();

/// Makes the platform's user interface usable in a host that has not loaded it.
void LoadApplicationKit();

} // namespace Vantor::GUI
