#pragma once

#include "platform/objc/Object.h"

#include <CoreText/CTFont.h>

#include <memory>
#include <string>

// A face of the fonts installed, in one size. Its class is the one that AppKit's controls take.
struct CTFont : platform::Object {
    static constexpr const char* ClassName = "NSFont";
    using Super = platform::Object;

    CTFont(const std::string& family, double size, CTFontSymbolicTraits traits);

    const std::string family; // always an installed one
    const double size;
    const CTFontSymbolicTraits traits;
};
