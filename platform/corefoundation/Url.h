/*
 * Keeps a reference to a path that is fixed at creation; path() lends it without passing on
 * ownership.
 */
#pragma once

#include "platform/corefoundation/String.h"

#include <CoreFoundation/CFURL.h>

// The place of a file.
struct CFURL : platform::Object {
    static constexpr const char* ClassName = "NSURL";
    using Super = platform::Object;
    static platform::MethodList Methods();

    explicit CFURL(NSString* path) : path_(path) {}

    NSString* path() const { return path_; }

private:
    const platform::Ref<NSString> path_;
};
