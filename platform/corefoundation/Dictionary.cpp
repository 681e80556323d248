#include "platform/corefoundation/Dictionary.h"

#include <algorithm>

CFDictionary::CFDictionary(std::vector<Entry> entries, bool keysAreObjects, bool valuesAreObjects)
    : entries_(std::move(entries)), keysAreObjects_(keysAreObjects),
      valuesAreObjects_(valuesAreObjects) {
    for (const auto& [key, value] : entries_) {
        if (keysAreObjects_) CFRetain(key);
        if (valuesAreObjects_) CFRetain(value);
    }
}

CFDictionary::~CFDictionary() {
    for (const auto& [key, value] : entries_) {
        if (keysAreObjects_) CFRelease(key);
        if (valuesAreObjects_) CFRelease(value);
    }
}

const void* CFDictionary::Find(const void* key) const {
    const auto found = std::find_if(entries_.begin(), entries_.end(), [&](const Entry& entry) {
        return IsSameKey(entry.first, key);
    });
    return found != entries_.end() ? found->second : nullptr;
}

bool CFDictionary::IsSameKey(const void* one, const void* other) const {
    return keysAreObjects_ ? CFEqual(one, other) : one == other;
}

CFDictionaryRef CFDictionaryCreate(CFAllocatorRef, const void** keys, const void** values,
                                   CFIndex count, const CFDictionaryKeyCallBacks* keyCallBacks,
                                   const CFDictionaryValueCallBacks* valueCallBacks) {
    std::vector<CFDictionary::Entry> entries;
    for (CFIndex i = 0; i < count; ++i)
        entries.emplace_back(keys[i], values[i]);
    return platform::Create<CFDictionary>(std::move(entries), keyCallBacks != nullptr,
                                          valueCallBacks != nullptr);
}

const void* CFDictionaryGetValue(CFDictionaryRef dictionary, const void* key) {
    return dictionary->Find(key);
}
