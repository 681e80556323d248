/*
 * Stores messages in a growing vector that can be counted, read by index, and emptied wholly or by
 * kind.
 */
#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/Core/IMessageLog.h"

#include <algorithm>
#include <vector>

namespace Vantor::CoreUtilities {

/// Keeps every message, whatever its level, in the order of adding.
class CMemMessageLog : public Core::IMessageLog {
public:
    struct CMessage {
        int kind;
        Core::CCharString text;
        unsigned level;
    };

    void AddMessage(int kind, const char* text, unsigned level) override {
        messages_.push_back({kind, text, level});
    }
    void Clear() override { messages_.clear(); }
    void RemoveMessages(int kind) override {
        // The remaining messages keep their order but move down: with kinds 1, 2, 1, removing kind
        // 1 leaves the 2 at index 0.
        std::erase_if(messages_, [&](const CMessage& message) { return message.kind == kind; });
    }
    unsigned GetMessagesCount() const override { return static_cast<unsigned>(messages_.size()); }
    unsigned GetMessagesCountOfKind(int kind) const override {
        return static_cast<unsigned>(std::ranges::count(messages_, kind, &CMessage::kind));
    }

    // The index must be below GetMessagesCount(), as nothing checks it; adding or removing
    // messages can invalidate the reference.
    const CMessage& GetMessage(unsigned index) const { return messages_[index]; }

private:
    std::vector<CMessage> messages_;
};

} // namespace Vantor::CoreUtilities
