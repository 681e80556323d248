/*
 * Joins the parts of a message in their order and hands the log one text, or does nothing without
 * a log.
 */
#include "SkinEngine/parser/SkinMessages.h"

#include "foundation/Core/CCharString.h"

#include <string>

namespace Vantor::AppEngine {

void LogMessage(Core::IMessageLog* log, int kind, std::initializer_list<const char*> parts) {
    if (!log) return;
    std::string text;
    for (const char* part : parts)
        text += Core::OrEmpty(part);
    log->AddMessage(kind, text.c_str(), 0);
}

} // namespace Vantor::AppEngine
