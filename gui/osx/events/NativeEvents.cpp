#include "gui/osx/events/NativeEvents.h"

#include "gui/osx/runtime/NativeObjects.h"

namespace Vantor::GUI::Private {

COSXNativeNSEvent::COSXNativeNSEvent(id receiver, SEL selector, id argument)
    : COSXNativeEvent(receiver, selector), event_(CastToNSEvent(argument)) {}

NSUInteger COSXNativeNSEvent::GetType() const {
    return SendMessage<NSUInteger>(event_, "type");
}

} // namespace Vantor::GUI::Private
