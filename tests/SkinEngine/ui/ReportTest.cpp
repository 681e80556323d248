#include "SkinEngine/ui/window/ShowSkinParsingReport.h"
#include "gui/system/SystemServices.h"
#include "platform/appkit/dialogs/DialogPanel.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/SkinEngine/ui/SkinTest.h"

namespace Vantor::AppEngine {
namespace {

void ReadLabels(NSView* view, std::string& text) {
    if (const auto* label = platform::Cast<platform::appkit::Label>(view))
        for (const std::string& line : label->Lines())
            text += line + '|';
    for (const auto& child : view->Subviews())
        ReadLabels(child, text);
}

class SkinReport : public SkinTest {
protected:
    /// The user reads the next box, and closes it.
    void ExpectBox() {
        platform::testing::AnswerNextModalRun([this] {
            NSWindow* box = NSApplication::sharedApplication()->keyWindow();
            read.clear();
            ReadLabels(box->RootView(), read);
            platform::testing::Type(box, "\r");
        });
    }

    std::string read;
};

TEST_F(SkinReport, ListsTheWorstKindOfMessageAndWhatElseIsAskedFor) {
    const struct {
        std::string kinds;
        bool showsWarnings;
        bool showsInfo;
        const char* text;
    } cases[] = {
        {"iwe", false, false,
         "Skin Parsing Error|There were errors while parsing the skin:|- error: e|"},
        {"iwe", true, true,
         "Skin Parsing Error|There were errors while parsing the skin:|- info: i|- warning: w|- "
         "error: e|"},
        {"iw", true, false,
         "Skin Parsing Warning|There were warnings while parsing the skin:|- warning: w|"},
        {"iw", false, true,
         "Skin Parsing Info|Information logged during skin parsing:|- i|- Skin parsing "
         "successful|"},
        {"iw", false, false, ""},
    };
    for (const auto& [kinds, showsWarnings, showsInfo, text] : cases) {
        CoreUtilities::CMemMessageLog log;
        for (const char kind : kinds)
            log.AddMessage(std::string("ewi").find(kind), std::string(1, kind).c_str(), 0);
        read.clear();
        if (*text) ExpectBox();
        ShowSkinParsingReport(log, &content, showsWarnings, showsInfo);
        EXPECT_EQ(read, text);
    }
}

TEST_F(SkinReport, BadItemsAreReportedOnceWhenTheyAreBuilt) {
    ASSERT_TRUE(LoadBody("<COLLECTION id='c'><TABLE_ROW/></COLLECTION>", {"c.count"}));
    Param("c.count").SetValue(100);
    ExpectBox();
    platform::testing::TurnFor(1);
    EXPECT_NE(read.find("Cannot TABLE_ROW"), std::string::npos) << read;
}

TEST_F(SkinReport, AChangeThatIsCutShortIsReportedOnce) {
    skin.SetShowReport(true);
    ASSERT_TRUE(LoadBody(R"(<PARAM id="p0" max="9"/><REPEAT count="300">
        <LOCAL_VARIABLE id="next" formula="$index$ + 1"/>
        <PARAM id="p$next$" max="9"/><PARAM_LINK from="p$index$" to="p$next$"/></REPEAT>)"));
    ExpectBox();
    Param("p0").SetValue(1);
    Param("p0").SetValue(2);
    platform::testing::TurnFor(1);
    EXPECT_NE(read.find("A change was stopped"), std::string::npos) << read;

    read.clear();
    ExpectBox();
    Param("p0").SetValue(3);
    platform::testing::TurnFor(1);
    EXPECT_EQ(read, "");
    GUI::ShowInfoMessage(nullptr, "takes the answer that is left", "");
}

TEST_F(SkinReport, TheHostMayDeleteTheSkinWhileAnItemIsReported) {
    const std::string path =
        WriteFile("bad.xml", "<SKIN><COLLECTION id='c' count='1'><TABLE_ROW/></COLLECTION></SKIN>");
    auto doomed = std::make_unique<CGUISkinWindow>();
    ASSERT_TRUE(doomed->LoadInWidget(&content, path.c_str(), true));
    platform::testing::AnswerNextModalRun([&] {
        doomed.reset();
        platform::testing::Type(NSApplication::sharedApplication()->keyWindow(), "\r");
    });
    platform::testing::TurnFor(1);
    EXPECT_FALSE(doomed);
}

} // namespace
} // namespace Vantor::AppEngine
