/*
 * Turns the log of a skin's parsing into at most one message box. The gravest kind that is present
 * and wanted picks the box, and each branch ends the function. ListMessages builds the text from
 * the log, using a table of prefixes that also decides which kinds are left out.
 */
#include "SkinEngine/ui/window/ShowSkinParsingReport.h"

#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "gui/system/SystemServices.h"
#include "gui/widgets/IWidget.h"

#include <string>

namespace Vantor::AppEngine {

namespace {

using CoreUtilities::CMemMessageLog;

/// What stands before the messages of each kind. Null leaves them out.
struct CPrefixes {
    const char* error;
    const char* warning;
    const char* information;
};

std::string ListMessages(std::string text, const CMemMessageLog& log, const CPrefixes& prefixes) {
    for (unsigned i = 0; i < log.GetMessagesCount(); ++i) {
        const CMemMessageLog::CMessage& message = log.GetMessage(i);
        // Whatever is neither an error nor a warning counts as information.
        const char* prefix = message.kind == Core::kErrorMessage     ? prefixes.error
                             : message.kind == Core::kWarningMessage ? prefixes.warning
                                                                     : prefixes.information;
        // An error "bad tag" adds the line "- error: bad tag".
        if (prefix) text.append("\n- ").append(prefix).append(message.text);
    }
    return text;
}

} // namespace

void ShowSkinParsingReport(CMemMessageLog& log, const GUI::IWidget* parent, bool showsWarnings,
                           bool showsInfo) {
    const GUI::NativeHandle owner = parent ? parent->GetNativeHandle() : nullptr;
    const CPrefixes prefixes{"error: ", showsWarnings ? "warning: " : nullptr,
                             showsInfo ? "info: " : nullptr};
    // The error box also lists the warnings and information that were asked for, in the order of
    // the log.
    if (log.GetMessagesCountOfKind(Core::kErrorMessage) > 0) {
        const auto text = ListMessages("There were errors while parsing the skin:", log, prefixes);
        return GUI::ShowErrorMessage(owner, text.c_str(), "Skin Parsing Error");
    }
    if (showsWarnings && log.GetMessagesCountOfKind(Core::kWarningMessage) > 0) {
        const auto text =
            ListMessages("There were warnings while parsing the skin:", log, prefixes);
        return GUI::ShowWarningMessage(owner, text.c_str(), "Skin Parsing Warning");
    }
    // Logged before the flag is looked at, so the log records the success even when no box
    // appears.
    log.AddMessage(Core::kInformationMessage, "Skin parsing successful", 0);
    if (!showsInfo) return;
    // Warnings that nobody asked for may still be in the log, so their prefix is null here.
    const auto text =
        ListMessages("Information logged during skin parsing:", log, {nullptr, nullptr, ""});
    GUI::ShowInfoMessage(owner, text.c_str(), "Skin Parsing Info");
}

} // namespace Vantor::AppEngine
