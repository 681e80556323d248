#pragma once

#include "platform/objc/Object.h"

#include <CoreFoundation/CFDictionary.h>

#include <utility>
#include <vector>

// Made for a handful of entries: looked up one after the other.
struct CFDictionary : platform::Object {
    static constexpr const char* ClassName = "NSDictionary";
    using Super = platform::Object;
    using Entry = std::pair<const void*, const void*>;

    CFDictionary(std::vector<Entry> entries, bool keysAreObjects, bool valuesAreObjects);
    ~CFDictionary();

    const void* Find(const void* key) const;

private:
    bool IsSameKey(const void* one, const void* other) const;

    std::vector<Entry> entries_;
    const bool keysAreObjects_;
    const bool valuesAreObjects_;
};
