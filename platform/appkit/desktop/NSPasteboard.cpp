/*
 * Offers the window server's clipboard as a pasteboard. A type is first promised through
 * declareTypes or addTypes and waits in declared_; setData then puts its bytes on the clipboard
 * and ends the promise. Types are therefore looked up in both places, while data is read from the
 * clipboard alone.
 */
#include "platform/appkit/desktop/NSPasteboard.h"

#include <algorithm>

using platform::Ref;
using platform::appkit::ClipboardContents;
using platform::appkit::ClipboardData;
using platform::appkit::WindowServer;

static const platform::Registered<NSPasteboard> registered;

platform::MethodList NSPasteboard::Methods() {
    using platform::Method;
    return {
        platform::ClassMethod<&NSPasteboard::generalPasteboard>("generalPasteboard"),
        Method<&NSPasteboard::types>("types"),
        Method<&NSPasteboard::declareTypes>("declareTypes:owner:"),
        Method<&NSPasteboard::addTypes>("addTypes:owner:"),
        Method<&NSPasteboard::setData>("setData:forType:"),
        Method<&NSPasteboard::dataForType>("dataForType:"),
    };
}

NSPasteboard* NSPasteboard::generalPasteboard() {
    static const auto general = Ref<NSPasteboard>::Adopt(platform::Create<NSPasteboard>());
    return general;
}

NSArray* NSPasteboard::types() {
    std::vector<NSString*> types;
    for (const std::string& type : WindowServer::Get().ClipboardTypes())
        types.push_back(platform::MakeString(type));
    for (const std::string& type : declared_)
        types.push_back(platform::MakeString(type));
    return platform::MakeArray(types);
}

NSInteger NSPasteboard::declareTypes(NSArray* types, id owner) {
    declared_.clear();
    // What was on the clipboard is gone from here on, even if no data follows.
    WindowServer::Get().SetClipboard({});
    return addTypes(types, owner);
}

// The owner is not kept and so is never asked for data: it has to come through setData. Empty
// names and types already present are skipped. The count rises with each call, even with a null
// array.
NSInteger NSPasteboard::addTypes(NSArray* types, id) {
    for (const auto& object : types ? types->All() : NSArray::Elements()) {
        const std::string type = platform::TextOf(platform::Cast<NSString>(object));
        if (!type.empty() && !HasType(type)) declared_.push_back(type);
    }
    return ++changes_;
}

bool NSPasteboard::HasType(const std::string& type) const {
    const std::vector<std::string> present = WindowServer::Get().ClipboardTypes();
    return std::count(present.begin(), present.end(), type) ||
           std::count(declared_.begin(), declared_.end(), type);
}

bool NSPasteboard::setData(NSData* data, NSString* type) {
    const std::string name = platform::TextOf(type);
    if (!data || !HasType(name)) return false;

    WindowServer& server = WindowServer::Get();
    ClipboardContents contents;
    // The clipboard is replaced as a whole, so the other types are read and put back along with
    // the new one. One that can't be read is dropped.
    for (const std::string& present : server.ClipboardTypes()) {
        if (present == name) continue;
        if (auto kept = server.ReadClipboard(present)) {
            contents.emplace_back(present, std::move(*kept));
        }
    }
    const auto* bytes = static_cast<const unsigned char*>(data->bytes());
    contents.emplace_back(name, ClipboardData(bytes, bytes + data->length()));
    server.SetClipboard(std::move(contents));
    // Now that the clipboard has the type, keeping it here would list it twice.
    std::erase(declared_, name);
    return true;
}

NSData* NSPasteboard::dataForType(NSString* type) {
    auto bytes = WindowServer::Get().ReadClipboard(platform::TextOf(type));
    // Also the result for a type that is declared but has no data yet.
    if (!bytes) return nullptr;
    auto* data = platform::Create<NSData>(std::move(*bytes));
    // The caller gets an object that it need not release, and has to retain it to keep it.
    platform::Autorelease(data);
    return data;
}
