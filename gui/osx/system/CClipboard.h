#pragma once

#include "foundation/System/IClipboard.h"

namespace Vantor::System {

/// The system's general pasteboard, under the format names as its types. It has no state of its
/// own; GetSystemClipboard hands out the one that all share.
class CClipboard final : public IClipboard {
public:
    bool Clear() override;
    /// What is there under other names stays.
    bool SetData(const void* bytes, int size, const char* formatName) override;
    bool HasFormat(const char* formatName) const override;
    std::unique_ptr<Core::IConstBuffer> GetData(const char* formatName) const override;
    std::unique_ptr<Formats> GetFormats() const override;
};

/// Never null. Asking for it touches no screen.
IClipboard* GetSystemClipboard();

} // namespace Vantor::System
