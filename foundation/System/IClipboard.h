#pragma once

#include "foundation/Containers/IIterator.h"
#include "foundation/Core/IConstBuffer.h"

#include <memory>

namespace Vantor::System {

/// The clipboard that all programs share: blocks of bytes under format names. Other programs write
/// to it too, so nothing about the bytes is certain. User-interface thread only.
class IClipboard {
public:
    using Formats = Containers::IConstValueIterator<const char*>;

    virtual bool Clear() = 0;
    virtual bool SetData(const void* bytes, int size, const char* formatName) = 0;
    virtual bool HasFormat(const char* formatName) const = 0;
    /// Null when there is nothing under that name.
    virtual std::unique_ptr<Core::IConstBuffer> GetData(const char* formatName) const = 0;
    /// Null when there is no clipboard.
    virtual std::unique_ptr<Formats> GetFormats() const = 0;
    virtual ~IClipboard() = default;
};

} // namespace Vantor::System
