/*
 * Moves bytes to and from the general pasteboard, with the format name used as the pasteboard
 * type. Writing first makes sure that the type is declared, then hands over the data; the queries
 * read the same list of types. Results hold a retained data object or copied names, so they stay
 * valid after the method's autorelease pool is drained.
 */
#include "gui/osx/system/CClipboard.h"

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"

#include <Foundation/NSGeometry.h>

#include <algorithm>

namespace Vantor::System {

using GUI::CNativeRef;
using GUI::CNSAutoreleasePool;
using GUI::CreateNSString;
using GUI::SendClassMessage;
using GUI::SendMessage;

namespace {

class CNSDataBuffer : public Core::IConstBuffer {
public:
    explicit CNSDataBuffer(id data) : data_(CNativeRef::Retain(data)) {}

    // The bytes are lent, not copied: the pointer is good while this buffer lives.
    const void* GetData() const override { return SendMessage<const void*>(data_.Get(), "bytes"); }
    int GetSize() const override {
        const auto length = SendMessage<NSUInteger>(data_.Get(), "length");
        // A longer object is reported short: 3,000,000,000 bytes come out as 2,147,483,647.
        return static_cast<int>(std::min<NSUInteger>(length, INT_MAX));
    }

private:
    const CNativeRef data_;
};

/// Walks the names that were there when it was made.
class COSXClipboardFormatsIter : public IClipboard::Formats {
public:
    explicit COSXClipboardFormatsIter(id types) {
        for (const CNativeRef& type : GUI::GetObjectsOfNSArray(types))
            names_.push_back(GUI::GetTextOfNSString(type.Get()));
        // A new iterator stands at the end, so First has to be called before the names can be
        // read.
        GoToEnd();
    }

    // Next does not stop at the end, so a larger index must count as the end too.
    bool IsEnd() const override { return index_ >= names_.size(); }
    void GoToEnd() override { index_ = names_.size(); }
    void First() override { index_ = 0; }
    void Next() override { ++index_; }
    const char* GetValue() const override { return IsEnd() ? "" : names_[index_].c_str(); }

private:
    std::vector<std::string> names_;
    size_t index_ = 0;
};

id GetPasteboard() {
    return SendClassMessage("NSPasteboard", "generalPasteboard");
}

id GetTypes() {
    return SendMessage<id>(GetPasteboard(), "types");
}

bool HasType(id type) {
    const id types = GetTypes();
    // The check for nil matters: a message to nil answers 0, which would read as found at index 0.
    return types && SendMessage<NSInteger>(types, "indexOfObject:", type) != NSNotFound;
}

void DeclareType(id type) {
    if (HasType(type)) return;
    const CNativeRef types = CNativeRef::Adopt(GUI::CreateNativeObject("NSMutableArray"));
    SendMessage(types.Get(), "addObject:", type);
    // Adding keeps the types and data already there, where declaring would clear them. No owner is
    // needed, as the data follows at once instead of on request.
    SendMessage<NSInteger>(GetPasteboard(), "addTypes:owner:", types.Get(), id(nil));
}

} // namespace

bool CClipboard::Clear() {
    const CNSAutoreleasePool pool;
    // Declaring a new set of types drops the old contents, and here the new set is empty.
    SendMessage<NSInteger>(GetPasteboard(), "declareTypes:owner:", id(nil), id(nil));
    return true;
}

bool CClipboard::SetData(const void* bytes, int size, const char* formatName) {
    // Null bytes are accepted with size 0, which stores an empty entry under the name.
    if (!formatName || size < 0 || (!bytes && size > 0)) return false;
    const CNSAutoreleasePool pool;
    const CNativeRef type = CreateNSString(formatName);
    // Has to come before setData, which needs a declared type.
    DeclareType(type.Get());
    // NSData copies the bytes, so the caller may free its own after the call.
    const CNativeRef data = CNativeRef::Adopt(SendMessage<id>(
        SendClassMessage("NSData", "alloc"), "initWithBytes:length:", bytes, NSUInteger(size)));
    return SendMessage<BOOL>(GetPasteboard(), "setData:forType:", data.Get(), type.Get());
}

bool CClipboard::HasFormat(const char* formatName) const {
    const CNSAutoreleasePool pool;
    return formatName && HasType(CreateNSString(formatName).Get());
}

std::unique_ptr<Core::IConstBuffer> CClipboard::GetData(const char* formatName) const {
    if (!formatName) return nullptr;
    const CNSAutoreleasePool pool;
    const id data =
        SendMessage<id>(GetPasteboard(), "dataForType:", CreateNSString(formatName).Get());
    // The buffer retains the data before the pool goes.
    return data ? std::make_unique<CNSDataBuffer>(data) : nullptr;
}

std::unique_ptr<IClipboard::Formats> CClipboard::GetFormats() const {
    const CNSAutoreleasePool pool;
    return std::make_unique<COSXClipboardFormatsIter>(GetTypes());
}

IClipboard* GetSystemClipboard() {
    static CClipboard clipboard;
    return &clipboard;
}

} // namespace Vantor::System
