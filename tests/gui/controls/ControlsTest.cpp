#include "datamodel/CCaptureText.h"
#include "datamodel/TCaptureListener.h"
#include "gui/controls/CDropDownDialog.h"
#include "gui/osx/controls/CScrollablePane.h"
#include "gui/osx/controls/CTabWidget.h"
#include "gui/osx/controls/CTextEditBoxBase.h"
#include "gui/osx/controls/Tooltips.h"
#include "gui/windows/CDefaultButtonManager.h"
#include "platform/appkit/controls/NSTabView.h"
#include "tests/CEventCounter.h"
#include "tests/gui/Dialogs.h"
#include "tests/gui/LightWindow.h"

namespace Vantor::GUI::Widgets {
namespace {

using platform::testing::AnswerNextModalRun;

struct CClickCount : CEventCounter {
    explicit CClickCount(const CButtonBase& button) { button.GetClickEvent().Connect(this); }
};

using ButtonsTest = GuiTest;

TEST_F(ButtonsTest, ACheckBoxTellsItsHandlerOfTheNewStateAndThenItsListeners) {
    struct CBox : CCheckBoxBase, IButtonEventsHandler {
        IButtonEventsHandler& GetEventsHandler() override { return *this; }
        void OnClick() override {
            log += std::to_string(IsChecked()) + std::to_string(clicks.count);
        }
        CClickCount clicks{*this};
        std::string log;
    } box;
    EXPECT_FALSE(box.IsChecked());
    Place(box, {10, 10, 18, 18});
    User::Click(box);
    User::Click(box);
    EXPECT_EQ(box.log, "1001");
    EXPECT_EQ(box.clicks.count, 2);
}

TEST_F(ButtonsTest, AButtonMayBeDeletedByItsClick) {
    struct CDelete : Core::ICommand {
        void Execute() override { button.reset(); }
        std::unique_ptr<CButton> button = std::make_unique<CButton>();
    } owner;
    owner.button->GetClickEvent().Connect(&owner);
    Place(*owner.button, {10, 10, 80, 25});
    User::Click(*owner.button);
    EXPECT_FALSE(owner.button);
}

TEST_F(ButtonsTest, ReturnPressesTheButtonThatHadTheFocusLast) {
    CDefaultButtonManager& manager = window.GetDefaultButtonManager();
    CButton ok;
    auto cancel = std::make_unique<CButton>();
    CClickCount oks(ok), cancels(*cancel);
    Place(ok, {10, 10, 80, 25});
    Place(*cancel, {100, 10, 80, 25});
    manager.SetDefaultButton(&ok);
    manager.RegisterButton(cancel.get());

    cancel->SetDefault(false); // it is not the default one
    User::TypeText(User::kReturn);
    cancel->SetFocus(true);
    User::TypeText(User::kReturn);
    ok.SetFocus(true);
    User::TypeText(User::kReturn);
    EXPECT_EQ(oks.count, 2);
    EXPECT_EQ(cancels.count, 1);

    cancel->SetFocus(true);
    manager.RemoveAllButtons();
    ok.SetFocus(true);
    EXPECT_EQ(manager.GetDefaultButton(), cancel.get());
    cancel.reset();
    EXPECT_EQ(manager.GetDefaultButton(), nullptr);
}

using DropDownTest = GuiTest;

TEST_F(DropDownTest, ReportsTheUsersChoiceOnlyAndKeepsItemsOfOneTitle) {
    struct CList : CDropDownListWidgetBase, IDropDownListEventsHandler {
        IDropDownListEventsHandler& GetEventsHandler() override { return *this; }
        void OnSelectionBegin() override { log += '('; }
        void OnSelectionChanged(int index) override { log += std::to_string(index); }
        void OnSelectionEnd() override { log += ')'; }
        std::string log;
    } list;
    Place(list, {10, 10, 80, 25});
    EXPECT_EQ(list.GetSelectedIndex(), -1);
    int index = 0;
    for (const char* title : {"Delay", "Delay", "Echo"})
        EXPECT_EQ(list.AddItem(title), index++);
    list.SetSelectedIndex(1);
    User::Choose(User::FindViews<NSPopUpButton>().at(0), "Echo");
    EXPECT_EQ(list.log, "(2)");
    EXPECT_EQ(list.GetSelectedIndex(), 2);
}

TEST_F(DropDownTest, TheDialogAnswersAnewInEachRun) {
    Dialogs::CDropDownDialog dialog;
    dialog.SetPrompt("Please choose a plug-in from the shell:");
    for (const char* entry : {"A", "B", "C"})
        dialog.AddEntry(entry);
    const auto run = [&](const char* entry, std::function<void()> close) {
        EXPECT_TRUE(dialog.CreateInWidget(&content));
        AnswerNextModalRun([&] {
            NSPopUpButton* const list = User::FindViews<NSPopUpButton>().at(0);
            EXPECT_EQ(User::KeyWindow()->firstResponder(), list);
            EXPECT_EQ(User::TextIn(list), "A");
            User::Choose(list, entry);
            close();
        });
        int index = 0;
        const bool isAccepted = dialog.Run(&index);
        return std::pair(isAccepted, index);
    };
    EXPECT_EQ(run("C", [] { User::TypeText(User::kReturn); }), std::pair(true, 2));
    EXPECT_EQ(run("C", [] { User::TypeText(User::kEscape); }), std::pair(false, -1));
    EXPECT_EQ(run("B", [] { User::Click(User::FindButtons("Cancel").at(0)); }),
              std::pair(false, 1));
    EXPECT_EQ(run("B", [] { User::Click(User::FindButtons("Ok").at(0)); }), std::pair(true, 1));
}

using PagesTest = GuiTest;

TEST_F(PagesTest, TabsRememberTheSelectionWhenTheyAreRemoved) {
    CTabWidget tabs;
    CCustomWidget pages[3];
    EXPECT_EQ(tabs.GetSelectedIndex(), -1);
    Place(tabs, {0, 0, 300, 200});
    for (CCustomWidget& page : pages)
        tabs.AddTab(&page, "Page");
    EXPECT_EQ(tabs.GetSelectedIndex(), 0);
    tabs.SetSelectedIndex(2);
    EXPECT_TRUE(pages[2].GetWindow());
    EXPECT_FALSE(pages[0].GetWindow());

    const NSRect tab = static_cast<NSTabView*>(tabs.GetNativeHandle())->RectOfTab(1);
    User::Click(tabs, {static_cast<int>(tab.origin.x) + 5, 10});
    for (const int missing : {-1, 5})
        tabs.SetSelectedIndex(missing);
    tabs.RemoveAllTabs();
    EXPECT_EQ(tabs.GetSelectedIndex(), 1);
    EXPECT_FALSE(pages[1].IsCreated());
}

TEST_F(PagesTest, TabsMayBeAddedDuringTheCreation) {
    struct CTabs : CTabWidget {
        bool OnNativeCreate(const IWindowCreateEvent& event) override {
            CTabWidget::OnNativeCreate(event);
            AddTab(&page, "Page");
            return true;
        }
        CCustomWidget page;
    } tabs;
    Place(tabs, {0, 0, 300, 200});
    EXPECT_EQ(tabs.GetSelectedIndex(), 0);
}

TEST_F(PagesTest, APaneShowsTheTopOfItsContentAndScrollsByItsSteps) {
    CScrollablePane pane;
    pane.SetVerticalLineScroll(20);
    Place(pane, {10, 10, 100, 100});
    auto* const sheet = new CCustomWidget;
    Place(*sheet, {0, 0, 80, 500}, &pane);
    pane.SetContent(sheet, true);
    pane.SetContent(sheet, true);
    pane.SetHasVerticalScroller(true);
    const auto scrolled = [&] { return User::InWindow(*sheet, {}).y - User::InWindow(pane, {}).y; };
    EXPECT_EQ(scrolled(), 0);
    User::Scroll(pane, {20, 20}, -1); // a notch of the wheel is three steps
    EXPECT_EQ(scrolled(), 60);
}

struct EditBoxTest : GuiTest {
    EditBoxTest() {
        listener.ListenTo(&text);
        Place(*box, {10, 10, 100, 23});
    }
    void OnWritten() { log += std::string(text.GetValue()) + ' '; }
    void OnBegin() { log += "( "; }
    void OnEnd() { log += ") "; }
    void OnReturn() { log += "return"; }
    void Type(const std::string& keys) { User::TypeInto(User::FieldOf(*box), keys); }
    std::string Shown() const { return User::TextIn(User::FieldOf(*box)); }

    std::string log;
    DataModel::CCaptureText text{"old"};
    DataModel::TCaptureListener<EditBoxTest> listener{this, &EditBoxTest::OnWritten,
                                                      &EditBoxTest::OnBegin, &EditBoxTest::OnEnd};
    std::unique_ptr<CTextEditBoxBase> box = std::make_unique<CTextEditBoxBase>(&text);
};

TEST_F(EditBoxTest, WritesEveryChangeInOneGesture) {
    Core::TListener<EditBoxTest> onReturn(this, &EditBoxTest::OnReturn);
    onReturn.ListenTo(&box->GetReturnEvent());
    EXPECT_EQ(Shown(), "old");
    Type("12\r");
    EXPECT_EQ(log, "( 1 12 12 ) return");
    text.SetValue("new");
    EXPECT_EQ(Shown(), "new");
}

TEST_F(EditBoxTest, KeepsWhatIsBeingTypedThroughRedraws) {
    box->SetLiveUpdate(false);
    Type("1");
    box->Invalidate();
    text.SetValue("other");
    User::TypeText("2\r");
    EXPECT_EQ(log, "( other 12 ) ");
}

TEST_F(EditBoxTest, DoesNotWriteBackTheTextThatItShowed) {
    box->SetLiveUpdate(false);
    Type("old\r");
    EXPECT_EQ(log, "( ) ");
}

TEST_F(EditBoxTest, EndsItsEditingHoweverItGoes) {
    const std::function<void()> ends[] = {
        [&] { box->SetFocus(false); },
        [&] { box->SetEnabled(false); },
        [&] { box->SetVisible(false); },
        [&] {
            for (const bool isUserThere : {false, true})
                User::WindowOf(content)->FocusChanged(isUserThere);
        },
        [&] { box->DestroyNative(); },
        [&] { box.reset(); },
        [&] { window.DestroyNative(); },
    };
    for (const auto& end : ends) {
        text.SetValue("old");
        box = std::make_unique<CTextEditBoxBase>(&text);
        box->SetLiveUpdate(false);
        Place(*box, {10, 10, 100, 23});
        log.clear();
        Type("12");
        end();
        platform::testing::Turn();
        EXPECT_EQ(log, "( 12 ) ") << &end - ends;
    }
}

TEST_F(EditBoxTest, IsForgottenByAFieldThatOutlivesIt) {
    const platform::Ref<NSTextField> field(User::FieldOf(*box));
    box.reset();
    User::WindowOf(content)->contentView()->addSubview(field);
    field->selectText(nullptr);
    field->cut(nullptr);
    User::Type(content, "v", NSCommandKeyMask);
    EXPECT_EQ(log, "");
}

TEST_F(EditBoxTest, CutsAndPastesWithTheCommandKey) {
    User::Click(*box);
    for (const char* key : {"a", "x", "v", "v"})
        User::Type(*box, key, NSCommandKeyMask);
    EXPECT_STREQ(text.GetValue(), "oldold");
    box->SetFocus(false);
    User::Type(*box, "v", NSCommandKeyMask);
    EXPECT_STREQ(text.GetValue(), "oldold");
}

struct TooltipTest : LightWindowTest {
    /// Notes that it was asked for its text.
    struct CText : DataModel::CCaptureText {
        CText(const char* text, std::string& asked) : CCaptureText(text), asked(asked) {}
        const char* GetValue() const override { return (asked = CCaptureText::GetValue()).c_str(); }
        std::string& asked;
    };
    using CPatch = TLightWidget<Graphics::CColorDrawer>;

    std::string TipAt(const Core::C2DPoint& point) {
        asked.clear();
        platform::testing::LeaveWindow(User::WindowOf(content));
        User::Move(content, point);
        platform::testing::TurnFor(2);
        EXPECT_EQ(User::CountWindows(), asked.empty() ? 1 : 2);
        return asked;
    }

    std::string asked;
    CText text{"Rate", asked};
    CTooltipBase tooltip{&text};
};

TEST_F(TooltipTest, FollowsItsLightWidgetAndOutlivesIt) {
    auto patch = std::make_unique<CPatch>(Graphics::CColor(), true);
    Show(*patch, {10, 10, 30, 30});
    EXPECT_TRUE(tooltip.CreateInLightWidget(patch.get()));
    EXPECT_EQ(TipAt({20, 20}), "Rate");
    patch->SetPosition({100, 10});
    top.SetSize({400, 200});
    text.SetValue("Depth");
    EXPECT_EQ(TipAt({20, 20}), "");
    EXPECT_EQ(TipAt({110, 20}), "Depth");
    patch.reset();
    EXPECT_EQ(TipAt({110, 20}), "");
}

TEST_F(TooltipTest, FollowsTheLightParentsThatMoveOrUncoverItsWidget) {
    CPatch panel(Graphics::CColor(), true), row(Graphics::CColor(), true),
        knob(Graphics::CColor(), true);
    Show(panel, {0, 0, 20, 50});
    row.SetSize({50, 50});
    knob.SetSize({40, 40});
    panel.AddChild(&row, false);
    row.AddChild(&knob, false);
    tooltip.CreateInLightWidget(&knob);
    panel.SetPosition({100, 10});
    EXPECT_EQ(TipAt({110, 20}), "Rate");
    EXPECT_EQ(TipAt({130, 20}), "");
    panel.SetSize({50, 50});
    EXPECT_EQ(TipAt({130, 20}), "Rate");
}

TEST_F(TooltipTest, ComesBackWithTheViewOfItsLightWidget) {
    CPatch patch(Graphics::CColor(), true);
    Show(patch, {10, 10, 30, 30});
    tooltip.CreateInLightWidget(&patch);
    host.DestroyNative();
    EXPECT_EQ(TipAt({20, 20}), "");
    host.CreateInWidget(&content);
    EXPECT_EQ(TipAt({20, 20}), "Rate");
}

TEST_F(TooltipTest, OfTheSmallerWidgetComesFirstUnlessThatIsHidden) {
    CPatch panel(Graphics::CColor(), true), knob(Graphics::CColor(), true);
    Show(panel, {0, 0, 200, 200});
    Show(knob, {10, 10, 30, 30});
    CText panelText("Panel", asked);
    CTooltipBase panelTooltip(&panelText);
    panelTooltip.CreateInLightWidget(&panel);
    tooltip.CreateInLightWidget(&knob);
    EXPECT_EQ(TipAt({20, 20}), "Rate");
    knob.SetVisible(false);
    EXPECT_EQ(TipAt({20, 20}), "Panel");
}

TEST_F(TooltipTest, ComesWhereItsWidgetTakesNoClicks) {
    CPatch patch(Graphics::CColor(), true);
    Show(patch, {10, 10, 30, 30});
    tooltip.CreateInLightWidget(&patch);
    patch.SetMouseEnabled(false);
    EXPECT_EQ(TipAt({20, 20}), "Rate");
    CButton cover;
    Place(cover, {0, 0, 80, 50});
    EXPECT_EQ(TipAt({20, 20}), "");
}

TEST_F(TooltipTest, MovesFromOneNativeWidgetToAnother) {
    CButton first, second;
    Place(first, {10, 10, 80, 25});
    Place(second, {200, 100, 80, 25});
    tooltip.CreateInWidget(&first);
    EXPECT_EQ(TipAt({20, 20}), "Rate");
    tooltip.CreateInWidget(&second);
    EXPECT_EQ(TipAt({20, 20}), "");
    EXPECT_EQ(TipAt({210, 110}), "Rate");
}

} // namespace
} // namespace Vantor::GUI::Widgets
