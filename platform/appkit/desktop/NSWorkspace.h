#pragma once

#include "platform/corefoundation/String.h"

// The desktop, as far as it opens things.
struct NSWorkspace : platform::Object {
    static constexpr const char* ClassName = "NSWorkspace";
    using Super = platform::Object;
    static platform::MethodList Methods();

    static NSWorkspace* sharedWorkspace();

    // Opens a file, a folder or a web address with the program that the user chose for it, by way
    // of the desktop's own opener, which is found along the PATH. NO when that fails.
    bool openFile(NSString* file);
};
