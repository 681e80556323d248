#pragma once

namespace Vantor::Core {

// The kinds of messages.
inline constexpr int kErrorMessage = 0;
inline constexpr int kWarningMessage = 1;
inline constexpr int kInformationMessage = 2;

/// Where parsers and loaders leave their messages. One thread at a time.
class IMessageLog {
public:
    /// The higher the level, the finer the detail; 0 is for everybody.
    virtual void AddMessage(int kind, const char* text, unsigned level) = 0;
    virtual ~IMessageLog() = default;
    virtual void Clear() = 0;
    virtual void RemoveMessages(int kind) = 0;
    virtual unsigned GetMessagesCount() const = 0;
    virtual unsigned GetMessagesCountOfKind(int kind) const = 0;
};

} // namespace Vantor::Core
