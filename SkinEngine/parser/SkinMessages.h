#pragma once

#include "foundation/Core/IMessageLog.h"

#include <initializer_list>

namespace Vantor::AppEngine {

// Messages for the author of a skin, put together from plain texts and CCharStrings. A null part
// adds nothing, and a null log hears nothing.

void LogMessage(Core::IMessageLog* log, int kind, std::initializer_list<const char*> parts);

/// Always false, for `return LogError(...)`.
template <class... Parts>
bool LogError(Core::IMessageLog* log, const Parts&... parts) {
    LogMessage(log, Core::kErrorMessage, {parts...});
    return false;
}

template <class... Parts>
void LogWarning(Core::IMessageLog* log, const Parts&... parts) {
    LogMessage(log, Core::kWarningMessage, {parts...});
}

template <class... Parts>
void LogInformation(Core::IMessageLog* log, const Parts&... parts) {
    LogMessage(log, Core::kInformationMessage, {parts...});
}

} // namespace Vantor::AppEngine
