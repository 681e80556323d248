#include "platform/corefoundation/Array.h"

#include <CoreFoundation/CFBase.h>

#include <algorithm>
#include <stdexcept>

namespace {

const platform::Registered<NSArray> registeredArray;
const platform::Registered<NSMutableArray> registeredMutableArray;

} // namespace

platform::MethodList NSArray::Methods() {
    using platform::Method;
    return {
        Method<&NSArray::count>("count"),
        Method<&NSArray::objectAtIndex>("objectAtIndex:"),
        Method<&NSArray::indexOfObject>("indexOfObject:"),
    };
}

id NSArray::objectAtIndex(NSUInteger index) const {
    if (index >= elements_.size()) throw std::out_of_range("objectAtIndex: is beyond the array");
    return elements_[index];
}

NSUInteger NSArray::indexOfObject(id object) const {
    const auto found = std::find_if(elements_.begin(), elements_.end(), [&](const auto& element) {
        return CFEqual(element.Get(), object);
    });
    return found != elements_.end() ? found - elements_.begin() : NSNotFound;
}

platform::MethodList NSMutableArray::Methods() {
    using platform::Method;
    return {
        Method<&NSMutableArray::initWithCapacity>("initWithCapacity:"),
        Method<&NSMutableArray::addObject>("addObject:"),
        Method<&NSMutableArray::removeAllObjects>("removeAllObjects"),
    };
}

NSMutableArray* NSMutableArray::initWithCapacity(NSUInteger) {
    return this;
}

void NSMutableArray::addObject(id object) {
    if (!object) throw std::invalid_argument("an array cannot hold nil");
    elements_.emplace_back(object);
}
