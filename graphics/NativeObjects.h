#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/Numbers.h"

#include <CoreFoundation/CFString.h>
#include <CoreGraphics/CGImage.h>

#include <memory>
#include <type_traits>

namespace Vantor::Graphics {

struct CNativeObjectReleaser {
    void operator()(const void* object) const { CFRelease(object); }
};

/// Holds the reference that one of the platform's creating functions gave.
template <class Reference>
using TNativeObject = std::unique_ptr<std::remove_pointer_t<Reference>, CNativeObjectReleaser>;

/// Null for null and for invalid UTF-8.
TNativeObject<CFStringRef> CreateNativeString(const char* text);

/// 0 x 0 and 0 for null.
Core::C2DSize GetNativeImageSize(CGImageRef image);
int GetNativeImageBitsPerPixel(CGImageRef image);

/// Reads any picture format the platform knows; null when the file is missing, damaged or too
/// large. The flag, if given, tells whether the picture has an alpha channel.
TNativeObject<CGImageRef> LoadNativeImage(const char* path, bool* hasAlpha);

using Core::TruncateToInt;

} // namespace Vantor::Graphics
