#pragma once

#include "gui/system/NativeHandle.h"

#include <utility>

namespace Vantor::GUI {

/// Holds one reference to an object of the platform, or nothing.
class [[nodiscard]] CNativeRef {
public:
    CNativeRef() = default;
    /// Takes over the reference of an object that was just created.
    static CNativeRef Adopt(NativeHandle object) { return CNativeRef(object); }
    /// Keeps somebody else's object alive.
    static CNativeRef Retain(NativeHandle object);

    CNativeRef(CNativeRef&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    CNativeRef& operator=(CNativeRef other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }
    ~CNativeRef();

    NativeHandle Get() const { return object_; }
    explicit operator bool() const { return object_ != nullptr; }

private:
    explicit CNativeRef(NativeHandle object) : object_(object) {}

    NativeHandle object_ = nullptr;
};

} // namespace Vantor::GUI
