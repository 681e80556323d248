#pragma once

#include "foundation/Core/CCharString.h"

namespace Vantor::System {

/// The module (a plug-in, or the program itself) that holds a piece of code, and its file. With it
/// a plug-in finds the data beside it and names that no other module in the process uses.
class CCodeModule {
public:
    /// Takes the address of a function; null stands for the module of this class.
    explicit CCodeModule(const void* code = nullptr);

    /// The full path; empty when the system cannot tell.
    const char* GetPath() const { return path_; }
    const char* GetFileName() const;
    const void* GetBaseAddress() const { return baseAddress_; }

private:
    const void* baseAddress_;
    Core::CCharString path_;
};

} // namespace Vantor::System
