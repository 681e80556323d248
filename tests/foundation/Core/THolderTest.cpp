/*
 * Checks that an object held through a base class outlives another base that refers to it, by
 * letting both take part in one text.
 */
#include "foundation/Core/THolder.h"

#include "foundation/CoreUtilities/TDestroyAdapter.h"

#include <gtest/gtest.h>

#include <string>

namespace Vantor::Core {
namespace {

struct CWriter {
    explicit CWriter(std::string& text) : text_(text) { text_ += "built "; }
    ~CWriter() { text_ += "done"; }
    std::string& text_;
};

TEST(THolder, TheMemberOutlivesTheBasesThatUseIt) {
    static std::string last;
    struct CText {
        ~CText() { last = text; }
        std::string text;
    };
    // Bases are built in the order listed and destroyed in reverse, so held_.text exists before
    // CWriter binds to it and still exists when ~CWriter appends "done".
    struct CDocument : THolder<CText>, CWriter {
        CDocument() : CWriter(held_.text) {}
    };
    const IDestroy* owner = new CoreUtilities::TDestroyAdapter(new CDocument);
    delete owner;
    EXPECT_EQ(last, "built done");
}

} // namespace
} // namespace Vantor::Core
