/*
 * Drives text widgets in a window with simulated mouse and key input, then checks their pixels,
 * their text and the events that reach the parameter or string behind them. The first tests show a
 * parameter's value as text that can be dragged. The others share a fixture with an editable
 * string field, whose dialog is a separate window found through the application's window list.
 */
#include "SkinEngine/widgets/texts/CGUIParamTextControl.h"
#include "SkinEngine/widgets/texts/CGUIStringEditableViewer.h"
#include "SkinEngine/widgets/texts/TextViewers.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"
#include "tests/datamodel/EventLog.h"

namespace Vantor::DataModel::GUIWidgets {
namespace {

using TextsTest = WidgetTest;

TEST_F(TextsTest, AValueGrowsWithItsText) {
    CHostParam param(1000);
    CGUIParamTextWidget text(param);
    Show(text);
    // Measured before the text changes, so that the same pixel, just right of the old edge, can be
    // probed twice: background at first, white once the longer text covers it.
    const int narrow = text.GetSize().GetWidth();
    EXPECT_EQ(PixelAt({narrow + 2, 0}), kBackground);
    param.Automate(1000);
    EXPECT_STREQ(text.GetViewer().GetValue(), "1000.00 ");
    EXPECT_EQ(PixelAt({narrow + 2, 0}), 0xFFFFFFu);
}

TEST_F(TextsTest, AValueIsDraggedLikeAKnobAndColouredByItsState) {
    using enum PushableWidget::EStateValue;
    CHostParam param(100);
    CGUIParamTextControl text(param, true);
    // With a fixed size of 200 by 20, both ends of the later drag lie inside the widget, however
    // short the text is.
    text.GetDrawer().SetAutoSize(false);
    text.SetSize({200, 20});
    // Each state gets its own number as the red part of its colour, so getLook can turn the
    // current text colour back into the state.
    for (const auto state : {Disabled, Normal, Focused, MouseOver, Pushed})
        text.GetDrawer().SetStateTextColor(state, {static_cast<std::uint8_t>(state), 0, 0});
    const auto getLook = [&] {
        return static_cast<PushableWidget::EStateValue>(text.GetDrawer().GetTextColor().red);
    };
    text.SetOrientation(true);
    text.SetPixelRange(200);
    Show(text);
    EXPECT_EQ(getLook(), Normal);

    Move({5, 5}); // beside the letters
    EXPECT_EQ(getLook(), MouseOver);
    Press({5, 5});
    EXPECT_EQ(getLook(), Pushed);
    Move({55, 5});
    Release({55, 5});
    // The drag covers 55 - 5 = 50 of the 200 pixels that stand for the full range, a quarter of
    // 100.
    EXPECT_STREQ(text.GetViewer().GetValue(), "25.00 ");
    EXPECT_EQ(param.log, "[v]");
    text.SetEnabled(false);
    EXPECT_EQ(getLook(), Disabled);
}

struct TextFieldTest : WidgetTest {
    TextFieldTest() {
        string.GetInfo().SetDefaultValue("default");
        string.SetValue("first");
        // Listening starts after the first values are set, so each test begins with an empty log.
        log.ListenTo(string);
        Show(*field);
    }

    // A dialog here is any visible window of the application other than the given one.
    static std::vector<NSWindow*> FindDialogs(NSWindow* main) {
        std::vector<NSWindow*> dialogs;
        for (NSWindow* other : NSApplication::sharedApplication()->Windows())
            if (other != main && other->isVisible()) dialogs.push_back(other);
        return dialogs;
    }

    Objects::CCaptureString string;
    CEventLog log;
    // Declared after the string it edits, so it is destroyed before it. The pointer lets a test
    // destroy the field early.
    std::unique_ptr<CGUIStringEditableViewer> field =
        std::make_unique<CGUIStringEditableViewer>(string, true);
};

TEST_F(TextFieldTest, IsTypedAnewInOneDialogAndOneGesture) {
    Click({5, 5});
    ASSERT_EQ(FindDialogs(GetNSWindow()).size(), 1u);
    // The dialog is looked up again for each key, and the loop is turned after it so that the key
    // takes effect before the next.
    for (const char* key : {"x", kReturn}) {
        platform::testing::Type(FindDialogs(GetNSWindow()).at(0), key);
        platform::testing::Turn();
    }
    EXPECT_STREQ(field->GetViewer().GetValue(), "x");
    // From the click to Return there is one gesture with one value, not one value for each key.
    EXPECT_EQ(log.Take(), "begin value end");
    EXPECT_TRUE(FindDialogs(GetNSWindow()).empty());
}

TEST_F(TextFieldTest, EndsItsGestureWhenItDiesWithItsDialogOpen) {
    DoubleClick({5, 5});
    EXPECT_EQ(FindDialogs(GetNSWindow()).size(), 1u);
    EXPECT_TRUE(string.IsCaptured());
    // The field dies while its dialog is open and the string still captured; both must be undone
    // without any further input.
    field.reset();
    platform::testing::Turn();
    EXPECT_FALSE(string.IsCaptured());
    EXPECT_TRUE(FindDialogs(GetNSWindow()).empty());
}

TEST_F(TextFieldTest, IsResetByARightClickUnlessDisabled) {
    field->SetEnabled(false);
    RightClick({5, 5});
    // Disabled, the field must ignore the left click as well, which would otherwise open a dialog
    // and begin a gesture.
    Click({5, 5});
    EXPECT_EQ(log.Take(), "");
    field->SetEnabled(true);
    RightClick({5, 5});
    EXPECT_STREQ(string.GetValue(), "default");
    EXPECT_EQ(log.Take(), "begin value end");
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
