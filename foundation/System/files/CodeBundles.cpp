/*
 * Loads bundles through Core Foundation and looks up their functions by name. LoadModule gives the
 * caller one reference to the bundle, which GetModuleFunction borrows and ReleaseModule gives
 * back.
 */
#include "foundation/System/files/CodeBundles.h"

#include <CoreFoundation/CoreFoundation.h>

#include <memory>
#include <type_traits>

namespace Vantor::System {
namespace {

// A unique_ptr does not call this for null, which CFRelease does not accept.
struct CRelease {
    void operator()(CFTypeRef object) const { CFRelease(object); }
};
template <class Reference>
using TReference = std::unique_ptr<std::remove_pointer_t<Reference>, CRelease>;

TReference<CFStringRef> MakeString(const char* text) {
    // Null when the text is not valid UTF-8, hence the checks in both callers.
    return TReference<CFStringRef>(
        CFStringCreateWithCString(kCFAllocatorDefault, text, kCFStringEncodingUTF8));
}

} // namespace

ModuleHandle LoadModule(const char* bundlePath) {
    if (!bundlePath || !*bundlePath) return nullptr;
    const auto path = MakeString(bundlePath);
    if (!path) return nullptr;
    const TReference<CFURLRef> url(
        CFURLCreateWithFileSystemPath(kCFAllocatorDefault, path.get(), kCFURLPOSIXPathStyle, true));
    if (!url) return nullptr;
    TReference<CFBundleRef> bundle(CFBundleCreate(kCFAllocatorDefault, url.get()));
    if (!bundle || !CFBundleLoadExecutable(bundle.get())) return nullptr;
    // Hands the reference over to the caller. On the returns before this one the smart pointer
    // still holds it and releases the bundle.
    return bundle.release();
}

void ReleaseModule(ModuleHandle module) {
    if (module) CFRelease(module);
}

ModuleFunction GetModuleFunction(ModuleHandle module, const char* name) {
    if (!module || !name) return nullptr;
    const auto text = MakeString(name);
    if (!text) return nullptr;
    return reinterpret_cast<ModuleFunction>(CFBundleGetFunctionPointerForName(module, text.get()));
}

} // namespace Vantor::System
