/*
 * Asks Foundation for standard folders by sending messages through the Objective-C runtime from
 * C++. GetFolder does the asking inside a pool of its own, and the public functions choose the
 * kind of folder and whose it is.
 */
#include "foundation/System/files/SystemFolders.h"

#include "foundation/System/files/CFilePath.h"

#include <Foundation/Foundation.h>

namespace Vantor::System {
namespace {

template <class Result, class... Arguments>
Result Send(id receiver, const char* message, Arguments... arguments) {
    const SEL selector = sel_registerName(message);
    const IMP method = class_getMethodImplementation(object_getClass(receiver), selector);
    using Function = Result (*)(id, SEL, Arguments...);
    // The method is called through a pointer of its exact type, because the arguments and the
    // result must be passed the way it expects them.
    return reinterpret_cast<Function>(method)(receiver, selector, arguments...);
}

class CAutoreleasePool {
public:
    CAutoreleasePool() = default;
    ~CAutoreleasePool() { Send<void>(pool_, "release"); }
    CAutoreleasePool(const CAutoreleasePool&) = delete;
    CAutoreleasePool& operator=(const CAutoreleasePool&) = delete;

private:
    const id pool_ = Send<id>(
        Send<id>(reinterpret_cast<id>(objc_getClass("NSAutoreleasePool")), "alloc"), "init");
};

Core::CCharString GetFolder(NSSearchPathDirectory kind, NSSearchPathDomainMask domain) {
    // Stands first so that it is destroyed last: the result is made from the characters of
    // UTF8String while their string is still alive.
    const CAutoreleasePool pool;
    const id folders = reinterpret_cast<id>(NSSearchPathForDirectoriesInDomains(kind, domain, YES));
    // Asking an empty array for its first object would raise an exception.
    if (Send<NSUInteger>(folders, "count") == 0) return {};
    const id first = Send<id>(folders, "objectAtIndex:", NSUInteger(0));
    return Send<const char*>(first, "UTF8String");
}

} // namespace

Core::CCharString GetUserDocumentsFolder() {
    return GetFolder(NSDocumentDirectory, NSUserDomainMask);
}

Core::CCharString GetUserPreferencesFolder() {
    CFilePath path = GetFolder(NSLibraryDirectory, NSUserDomainMask).GetString();
    // An empty folder stays empty; appending would yield the relative path "Preferences".
    if (*path.GetString()) path.Append("Preferences");
    return path.GetString();
}

Core::CCharString GetProgramFilesFolder() {
    return GetFolder(NSApplicationDirectory, NSLocalDomainMask);
}

} // namespace Vantor::System
