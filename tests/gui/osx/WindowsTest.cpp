/*
 * Checks windows against their native counterparts: kept state, size in step with the content,
 * ownership, closing and modal runs. The panel notes its closed and destroy events and its own
 * OnDestroy, so the journal tells a close by the user from a window that merely goes away. Several
 * tests delete the panel or its content in the middle of an operation.
 */
#include "gui/input/CWidgetEventsTarget.h"
#include "gui/system/SystemServices.h"
#include "tests/gui/GuiTest.h"
#include "tests/gui/osx/Journal.h"

namespace Vantor::GUI {
namespace {

using Core::C2DPoint;
using Core::C2DSize;

class CPanel : public CWindow, public CWidgetEventsTarget {
public:
    explicit CPanel(CJournal& journal)
        : CWidgetEventsTarget(CWindow::GetEventsTarget()), journal_(journal) {
        // Connected ahead of any native window, since the events belong to the panel and serve
        // each window that it creates.
        journal.Watch(GetClosedEvent(), "closed");
        journal.Watch(GetDestroyEvent(), "destroyed");
    }

    NSWindow* GetNative() const { return static_cast<NSWindow*>(GetNativeHandle()); }

    bool agrees = true;

private:
    bool CreateNative(NativeHandle owner) override { return CreateNativeClosablePanel(owner); }
    IWidgetEventsTarget& GetEventsTarget() override { return *this; }
    bool OnCreate(const IWindowCreateEvent&) override { return agrees; }
    void OnDestroy(const IEvent&) override { journal_.Note("OnDestroy"); }

    CJournal& journal_;
};

class NativeWindow : public GuiTest {
protected:
    CJournal journal;
    // Declared after the journal, so the panel goes first, while the commands that its events
    // point to still exist.
    std::unique_ptr<CPanel> panel = std::make_unique<CPanel>(journal);
};

TEST_F(NativeWindow, KeepsItsStateFromOneNativeWindowToTheNext) {
    panel->SetPosition({10, 20});
    panel->SetSize({300, 200});
    panel->SetTitle("Größe");
    panel->SetOpacity(0.5f);
    EXPECT_EQ(panel->GetSize(), C2DSize());
    ASSERT_TRUE(panel->Create(nullptr));
    panel->Move({5, 7});
    // Creating again replaces the native window. The new one must take over the move made on the
    // old one: 10 + 5 = 15 and 20 + 7 = 27.
    ASSERT_TRUE(panel->Create(nullptr));
    EXPECT_EQ(panel->GetPosition(), C2DPoint(15, 27));
    EXPECT_EQ(panel->GetSize(), C2DSize(300, 200));
    EXPECT_STREQ(panel->GetTitle(), "Größe");
    EXPECT_FALSE(IsNativeWindowOpaque(panel->GetNativeHandle()));
    EXPECT_TRUE(panel->IsShown());
    EXPECT_TRUE(panel->GetNative()->standardWindowButton(NSWindowZoomButton)->isHidden());
}

TEST_F(NativeWindow, FollowsItsContentOnce) {
    journal.Watch(window.GetGeometryEvent(), "geometry");
    journal.Watch(window.GetSizeChangedEvent(), "size");
    content.SetSize({420, 300});
    EXPECT_EQ(journal.Take(), "geometry size");
    content.SetSize({420, 350});
    EXPECT_EQ(window.GetClientSize(), C2DSize(420, 350));
    EXPECT_EQ(content.GetSize(), C2DSize(420, 350));
    // The top left corner stays put as the window grows, although native frames are measured from
    // the bottom.
    EXPECT_EQ(window.GetPosition(), C2DPoint(100, 50));

    panel->Create(nullptr);
    panel->GetContentWidget()->SetSize({80, 60});
    EXPECT_EQ(panel->GetClientSize(), C2DSize(80, 60));
}

TEST_F(NativeWindow, CopesWithContentThatGoesFirst) {
    panel->Create(nullptr);
    // Each widget dies at the end of its round while it is still the content. The panel has to
    // forget it, even when told that it owns it, or it would delete it a second time.
    for (const bool isOwned : {false, true}) {
        auto widget = std::make_unique<CCustomWidget>();
        widget->CreateInWidget(&content);
        panel->SetContentWidget(widget.get(), isOwned);
    }
    panel->SetContentWidget(nullptr, false);

    auto* owned = new CCustomWidget;
    journal.Watch(owned->GetDeleteEvent(), "deleted");
    panel->SetContentWidget(owned, true);
    panel.reset();
    EXPECT_EQ(journal.Take(), "deleted");
}

TEST_F(NativeWindow, TellsWhoClosedIt) {
    panel->CreateInWidget(&content);
    EXPECT_EQ(panel->GetWindow(), window.GetNativeHandle());
    panel->GetNative()->performClose(nullptr);
    EXPECT_EQ(journal.Take(), "closed destroyed OnDestroy");

    panel->CreateInWindow(&window);
    // The panel goes down with its owner. Nobody closed it, so "closed" is missing from the
    // journal.
    window.DestroyNative();
    EXPECT_EQ(journal.Take(), "destroyed OnDestroy");

    panel->agrees = false;
    EXPECT_FALSE(panel->Create(nullptr));
    EXPECT_FALSE(panel->IsCreated());
}

TEST_F(NativeWindow, MayBeDeletedWhenItCloses) {
    panel->Create(nullptr);
    // The panel is gone once "closed" has been told, so the rest of the closing must not touch it
    // and nothing more is noted.
    journal.On(panel->GetClosedEvent(), [&] { panel.reset(); });
    panel->GetNative()->performClose(nullptr);
    EXPECT_EQ(journal.Take(), "closed");
}

TEST_F(NativeWindow, EndsItsModalRunHoweverItGoes) {
    panel->SetCloseOnEscape(true);
    // Deleting the panel has to come last, because the rounds before it still need the panel.
    const std::pair<std::function<void()>, const char*> endings[] = {
        {[&] { platform::testing::Type(panel->GetNative(), "\x1B"); }, "destroyed OnDestroy"},
        {[&] { panel->GetNative()->performClose(nullptr); }, "closed destroyed OnDestroy"},
        {[&] { panel.reset(); }, ""},
    };
    for (const auto& [ending, expected] : endings) {
        panel->Create(nullptr);
        // Set up beforehand, because RunModal returns only after the ending has taken place.
        platform::testing::AnswerNextModalRun(ending);
        panel->RunModal();
        EXPECT_EQ(journal.Take(), expected);
        EXPECT_TRUE(window.HasFocus()) << expected;
    }
}

} // namespace
} // namespace Vantor::GUI
