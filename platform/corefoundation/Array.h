#pragma once

#include "platform/objc/Object.h"

#include <Foundation/NSGeometry.h>

// Retains its elements.
struct NSArray : platform::Object {
    static constexpr const char* ClassName = "NSArray";
    using Super = platform::Object;
    using Elements = std::vector<platform::Ref<objc_object>>;
    static platform::MethodList Methods();

    NSArray() = default;
    explicit NSArray(Elements elements) : elements_(std::move(elements)) {}

    NSUInteger count() const { return elements_.size(); }
    id objectAtIndex(NSUInteger index) const;
    // Looks for an equal element; NSNotFound without one.
    NSUInteger indexOfObject(id object) const;

    const Elements& All() const { return elements_; }

protected:
    Elements elements_;
};

struct NSMutableArray : NSArray {
    static constexpr const char* ClassName = "NSMutableArray";
    using Super = NSArray;
    static platform::MethodList Methods();

    NSMutableArray* initWithCapacity(NSUInteger capacity);
    void addObject(id object);
    void removeAllObjects() { elements_.clear(); }
};

namespace platform {

// An autoreleased array.
template <class Range>
NSArray* MakeArray(const Range& objects) {
    NSArray::Elements elements;
    for (const auto& object : objects)
        elements.emplace_back(object);
    auto* array = Create<NSArray>(std::move(elements));
    Autorelease(array);
    return array;
}

} // namespace platform
