/*
 * Checks that a message log kept in memory counts, returns and removes messages by kind, and keeps
 * the rest in order.
 */
#include "foundation/CoreUtilities/CMemMessageLog.h"

#include <gtest/gtest.h>

namespace Vantor::CoreUtilities {
namespace {

TEST(CMemMessageLog, CountsAndRemovesByKind) {
    CMemMessageLog log;
    log.AddMessage(Core::kErrorMessage, "first", 0);
    // A null text is accepted and reads back as the empty text.
    log.AddMessage(Core::kWarningMessage, nullptr, 4294967295);
    log.AddMessage(Core::kErrorMessage, "second", 0);
    EXPECT_EQ(log.GetMessagesCount(), 3u);
    EXPECT_EQ(log.GetMessagesCountOfKind(Core::kErrorMessage), 2u);
    EXPECT_EQ(log.GetMessagesCountOfKind(Core::kInformationMessage), 0u);
    EXPECT_STREQ(log.GetMessage(2).text, "second");

    log.RemoveMessages(Core::kErrorMessage);
    // The warning moves up from index 1 to 0 once both errors are gone. The count is asserted
    // because reading index 0 needs a message there.
    ASSERT_EQ(log.GetMessagesCount(), 1u);
    EXPECT_EQ(log.GetMessage(0).kind, Core::kWarningMessage);
    EXPECT_STREQ(log.GetMessage(0).text, "");
}

} // namespace
} // namespace Vantor::CoreUtilities
