#pragma once

namespace Vantor::Core {

/// A read-only block of bytes that it keeps alive, as the clipboard hands them out.
class IConstBuffer {
public:
    virtual const void* GetData() const = 0;
    virtual int GetSize() const = 0;
    virtual ~IConstBuffer() = default;
};

} // namespace Vantor::Core
