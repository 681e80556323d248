#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/corefoundation/Array.h"
#include "platform/corefoundation/Data.h"
#include "platform/corefoundation/String.h"

// The clipboard: bytes under the names of their types, which anybody may invent. Any thread may ask
// for it; all else is for the thread of the user interface.
struct NSPasteboard : platform::Object {
    static constexpr const char* ClassName = "NSPasteboard";
    using Super = platform::Object;
    static platform::MethodList Methods();

    static NSPasteboard* generalPasteboard();

    NSArray* types();
    // Empties it. Nobody is ever asked for the data later on, so the owner means nothing.
    NSInteger declareTypes(NSArray* types, id owner);
    NSInteger addTypes(NSArray* types, id owner);
    // Only for a type that was declared or added before.
    bool setData(NSData* data, NSString* type);
    NSData* dataForType(NSString* type);

private:
    bool HasType(const std::string& type) const;

    std::vector<std::string> declared_; // still without data
    NSInteger changes_ = 0;
};
