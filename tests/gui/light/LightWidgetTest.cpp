#include "graphics/surfaces/CSimple2DRegion.h"
#include "gui/light/SimpleLightWidgets.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/system/NativeServices.h"
#include "gui/system/CCursor.h"
#include "gui/system/SystemServices.h"
#include "tests/graphics/Pictures.h"
#include "tests/gui/Dialogs.h"
#include "tests/gui/LightWindow.h"

#include <functional>
#include <string>
#include <vector>

namespace Vantor::GUI {
namespace {

using Core::C2DPoint;
using Core::C2DRectangle;
using Graphics::CColor;
using enum IWidgetBase::EWidgetState;
using User::MouseButton;

const CColor kRed(255, 0, 0);
const CColor kGreen(0, 255, 0);

class CPaint : public Graphics::C2DGraphicsBase {
public:
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) override {
        ++drawCount;
        if (isClear) return;
        surface.SetFillColor(color_);
        surface.FillRectangle(GetArea());
    }
    /// As texts do: where the widget ends is its own business.
    bool HitTest(const C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return isClear; }
    void SetColor(const CColor& color) { SetAndRedraw(color_, color); }

    int drawCount = 0;
    bool isClear = false;

private:
    CColor color_ = kRed;
};

/// Writes down the input that it gets.
class CProbe : public TLightWidget<CPaint>, CMouseTarget, CKeyboardTarget {
public:
    IMouseTarget& GetMouseTarget() override { return *this; }
    IKeyboardTarget& GetKeyboardTarget() override { return *this; }
    std::string TakeLog() { return std::exchange(log_, ""); }
    EWidgetState GetState() const { return GetStateValue().GetValue(); }

    std::function<void(const std::string&)> onInput;
    C2DPoint lastPoint;

private:
    void Note(const std::string& what) {
        log_ += (log_.empty() ? "" : " ") + what;
        if (const auto reaction = onInput) reaction(what);
    }
    void Note(const std::string& what, const IMouseEvent& event) {
        lastPoint = event.GetPosition();
        Note(what);
    }

    void OnLeftButtonDown(const IMouseEvent& event) override { Note("down", event); }
    void OnLeftButtonUp(const IMouseEvent& event) override { Note("up", event); }
    void OnLeftClick(const IMouseEvent& event) override { Note("click", event); }
    void OnLeftDoubleClick(const IMouseEvent& event) override { Note("double", event); }
    void OnRightButtonUp(const IMouseEvent& event) override { Note("right-up", event); }
    void OnMouseEnter(const IMouseEvent& event) override { Note("enter", event); }
    void OnMouseMove(const IMouseEvent& event) override { Note("move", event); }
    void OnMouseDrag(const IMouseEvent& event) override { Note("drag", event); }
    void OnMouseLeave(const IEvent&) override { Note("leave"); }
    void OnMouseWheel(const IMouseWheelEvent&) override { Note("wheel"); }
    bool AcceptsKey(const IKeyEvent&) override { return true; }
    void OnKeyDown(const IKeyEvent&) override { Note("key"); }
    void OnSetFocus(const IEvent&) override { Note("focus"); }
    void OnKillFocus(const IEvent&) override { Note("blur"); }

    std::string log_;
};

class CInvalidations : public Core::TIArgCommand<const C2DRectangle&> {
public:
    explicit CInvalidations(CLightWidget& widget) : widget_(widget) {
        widget.GetInvalidatedRectEvent().Connect(this);
    }
    ~CInvalidations() override { widget_.GetInvalidatedRectEvent().DisconnectAll(this); }
    void Execute(const C2DRectangle& area) override { areas_.push_back(area); }
    std::vector<C2DRectangle> Take() { return std::exchange(areas_, {}); }

private:
    CLightWidget& widget_;
    std::vector<C2DRectangle> areas_;
};

using Areas = std::vector<C2DRectangle>;

class LightTree : public LightWindowTest {
protected:
    LightTree() {
        Show(a, {10, 10, 40, 40});
        Show(b, {100, 10, 40, 40});
        platform::testing::Turn();
    }

    static void Nest(ILightWidget& parent, ILightWidget& child, const C2DRectangle& frame,
                     bool isOwned = false) {
        child.SetPosition(frame.GetOrigin());
        child.SetSize(frame.GetSize());
        parent.AddChild(&child, isOwned);
    }

    CProbe a;
    CProbe b;
};

TEST_F(LightTree, ChildrenMoveBetweenParentsAndKeepTheirOwnership) {
    auto* child = new CProbe;
    Nest(a, *child, {5, 5, 50, 10}, true);
    EXPECT_EQ(child->GetAbsolutePosition(), C2DPoint(15, 15));
    EXPECT_EQ(GetLightWidgetVisibleRect(*child), C2DRectangle(15, 15, 35, 10));
    EXPECT_EQ(child->GetScreenPosition(), host.GetScreenPosition() += Core::C2DVector(15, 15));
    EXPECT_EQ(child->GetRoot(), &host);

    b.AddChild(child, true);
    EXPECT_TRUE(a.GetChildren().empty());
    EXPECT_FALSE(a.RemoveChild(child));
    child->BringToFront();
    EXPECT_TRUE(b.RemoveChild(child));
    EXPECT_EQ(child->GetRoot(), nullptr);
    delete child;

    a.BringToFront();
    const auto children = top.CreateChildIterator();
    children->Last();
    EXPECT_EQ(&children->GetValue(), &a);
}

TEST_F(LightTree, AShownTreeIsDeletedInAnyOrder) {
    auto* parent = new CProbe;
    auto* owned = new CProbe;
    CProbe borrowed;
    Nest(top, *parent, {200, 10, 50, 50}, true);
    Nest(*parent, *owned, {0, 0, 20, 20}, true);
    Nest(*parent, borrowed, {20, 0, 20, 20});
    Nest(*parent, *new CProbe, {0, 20, 20, 20}, true);
    EXPECT_EQ(User::PixelAt(host, {205, 15}), 0xFF0000u);

    delete owned;
    delete parent;
    EXPECT_EQ(borrowed.GetParent(), nullptr);
    EXPECT_EQ(User::PixelAt(host, {205, 15}), 0u);
    host.RemoveAllLightWidgets();
    EXPECT_EQ(User::PixelAt(host, {20, 20}), 0u);
}

TEST_F(LightTree, APressedWidgetKeepsTheMouseUntilTheLastButtonIsReleased) {
    User::Move(host, {20, 25});
    EXPECT_EQ(a.TakeLog(), "enter move");
    User::Press(host, {20, 25});
    EXPECT_EQ(a.lastPoint, C2DPoint(10, 15));
    User::Move(host, {110, 20});
    User::Move(host, {30, 20});
    User::Move(host, {110, 20});
    EXPECT_EQ(a.TakeLog(), "down focus drag leave enter drag drag leave");

    User::Press(host, {110, 20}, MouseButton::Right);
    a.TakeLog();
    User::Release(host, {110, 20});
    User::Release(host, {110, 20}, MouseButton::Right);
    EXPECT_EQ(a.TakeLog(), "up click right-up");
    EXPECT_EQ(b.TakeLog(), "");
    User::Move(host, {111, 20});
    EXPECT_EQ(b.TakeLog(), "enter");
}

TEST_F(LightTree, APressWhoseReleaseWasSwallowedDoesNotKeepTheMouse) {
    User::Press(host, {20, 20});
    User::Click(host, {110, 20});
    EXPECT_EQ(a.TakeLog(), "down focus blur");
    EXPECT_EQ(b.TakeLog(), "down focus up click");
}

TEST_F(LightTree, AMoveWithoutButtonsEndsAPressWhoseReleaseWasSwallowed) {
    a.onInput = [&](const std::string& what) {
        if (what == "down") RunNativeMessageBox({});
    };
    platform::testing::AnswerNextModalRun([&] {
        platform::testing::Release(User::WindowOf(host), {1, 1});
        platform::testing::Type(User::KeyWindow(), User::kReturn);
    });
    User::Move(host, {20, 20});
    User::Press(host, {20, 20});

    User::Move(host, {110, 20});
    EXPECT_EQ(a.GetState(), Focused);
    EXPECT_EQ(b.GetState(), MouseOver);
    User::Click(host, {110, 20}, MouseButton::Right);
    EXPECT_TRUE(b.HasFocus());
}

TEST_F(LightTree, AMenuInTheMiddleOfADragEndsIt) {
    CPopupMenu menu;
    menu.AddItem("Item");
    b.onInput = [&](const std::string& what) {
        if (what == "right-up") menu.Show(&host, b.GetScreenPosition());
    };
    platform::testing::AnswerNextMenu({"Item"});
    User::Press(host, {110, 20});
    User::Click(host, {110, 20}, MouseButton::Right);
    EXPECT_TRUE(b.TakeLog().ends_with("right-up up click"));
}

TEST_F(LightTree, ADoubleClickHasOnePress) {
    User::Click(host, {20, 20});
    User::Click(host, {20, 20});
    EXPECT_EQ(a.TakeLog(), "down focus up click up double");
}

TEST_F(LightTree, TheTopmostWidgetThatTakesTheMouseGetsIt) {
    b.SetPosition({20, 20});
    const auto clicked = [&](const C2DPoint& point) {
        platform::testing::TurnFor(1);
        User::Click(host, point);
        const bool isA = a.TakeLog().find("click") != std::string::npos;
        const bool isB = b.TakeLog().find("click") != std::string::npos;
        return isA ? "a" : isB ? "b" : "none";
    };
    EXPECT_STREQ(clicked({30, 30}), "b");
    EXPECT_STREQ(clicked({20, 30}), "a"); // the left edge of b
    EXPECT_STREQ(clicked({30, 10}), "none");
    b.SetEnabled(false);
    EXPECT_STREQ(clicked({30, 30}), "a");
    b.SetEnabled(true);
    b.SetMouseEnabled(false);
    EXPECT_STREQ(clicked({31, 31}), "a");
}

TEST_F(LightTree, TheWheelNeedsNoClickWhileAnotherProgramHasTheKeyboard) {
    const auto hearsWheelAt = [&](auto& widget, const Core::C2DPoint& point) {
        User::Scroll(host, point, 1);
        return widget.TakeLog().ends_with("wheel");
    };
    User::WindowOf(host)->FocusChanged(false);
    EXPECT_FALSE(hearsWheelAt(b, {110, 20})) << "it is one that has to be clicked";
    a.SetFocusOnMouseOver(true);
    EXPECT_TRUE(hearsWheelAt(a, {20, 20}));
    EXPECT_FALSE(User::WindowOf(host)->isKeyWindow());

    User::Click(host, {110, 20});
    User::WindowOf(host)->FocusChanged(false);
    EXPECT_TRUE(hearsWheelAt(a, {20, 20})) << "not the one that was used last";
}

TEST_F(LightTree, KeysAndWheelGoToTheFocusAndTheStateFollows) {
    User::Click(host, {20, 20});
    User::Move(host, {21, 20});
    EXPECT_EQ(a.GetState(), MouseOver);
    User::Move(host, {110, 20});
    EXPECT_EQ(a.GetState(), Focused);
    a.TakeLog();
    User::Type(host, "x");
    User::Scroll(host, {110, 20}, 1);
    EXPECT_EQ(a.TakeLog(), "key wheel");

    a.SetEnabled(false);
    EXPECT_EQ(a.GetState(), Disabled);
    a.SetEnabled(true);
    a.BringToFront();
    b.SetFocus(false);
    EXPECT_EQ(a.GetState(), Focused);
    b.SetFocusOnMouseOver(true);
    EXPECT_TRUE(b.HasFocus());
    EXPECT_EQ(a.GetState(), Normal);
}

TEST_F(LightTree, EnteringTakesTheFocusInTheKeyWindowOnly) {
    a.SetFocusOnMouseOver(true);
    b.SetFocusOnMouseOver(true);
    User::Move(host, {20, 20});
    EXPECT_TRUE(a.HasFocus());

    CFrameWindow other;
    other.SetPosition({600, 50});
    other.Create(nullptr);
    other.BringToFront();
    User::Move(host, {110, 20});
    EXPECT_TRUE(b.IsMouseOver());
    EXPECT_FALSE(b.HasFocus());
    EXPECT_TRUE(other.HasFocus());
}

TEST_F(LightTree, TheViewLosesTheFocusToAnother) {
    CProbe other;
    other.SetSize({20, 20});
    CLightWidgetAdapter otherHost(&other, false);
    Place(otherHost, {300, 200, 20, 20});
    a.SetFocus(true);
    other.SetFocus(true);
    EXPECT_EQ(a.TakeLog(), "focus blur");
    EXPECT_EQ(other.TakeLog(), "focus");
    EXPECT_TRUE(otherHost.HasFocus());
}

TEST_F(LightTree, ARemovedWidgetGetsNoMoreInputNorDoItsChildren) {
    CProbe child;
    Nest(a, child, {0, 0, 20, 20});
    User::Move(host, {15, 15});
    User::Press(host, {15, 15});
    child.TakeLog();
    top.RemoveChild(&a);
    User::Move(host, {16, 16});
    User::Type(host, "x");
    User::Release(host, {16, 16});
    User::Move(host, {110, 20});
    EXPECT_EQ(child.TakeLog(), "blur");
}

TEST_F(LightTree, InputMayDeleteTheWidgetOrItsHost) {
    for (const bool deletesHost : {false, true}) {
        for (const char* fatal : {"enter", "down", "focus", "drag", "leave", "up", "click"}) {
            SCOPED_TRACE(fatal);
            auto* probe = new CProbe;
            auto* parent = new CProbe;
            parent->SetSize({100, 100});
            Nest(*parent, *probe, {0, 0, 20, 20}, true);
            auto adapter = std::make_unique<CLightWidgetAdapter>(parent, true);
            Place(*adapter, {200, 100, 100, 100});
            bool hasDied = false;
            probe->onInput = [&](const std::string& what) {
                if (what != fatal) return;
                hasDied = true;
                deletesHost ? adapter.reset() : delete probe;
            };
            platform::testing::TurnFor(1);
            User::Move(content, {210, 110});
            User::Press(content, {210, 110});
            User::Move(content, {250, 150});
            User::Release(content, {250, 150});
            EXPECT_TRUE(hasDied);
        }
    }
}

TEST_F(LightTree, TheHostFollowsItsTopWidgetAndShowsTheCursorUnderTheMouse) {
    top.SetSize({200, 100});
    EXPECT_EQ(host.GetSize(), Core::C2DSize(200, 100));
    host.SetSize({150, 80});
    EXPECT_EQ(top.GetSize(), Core::C2DSize(150, 80));

    EXPECT_EQ(host.GetCursor(), nullptr);
    const CCursor cross(ECursorKind::Cross);
    a.SetCursor(&cross);
    User::Move(host, {20, 20});
    EXPECT_EQ(host.GetCursor()->GetHandle(), cross.GetHandle());
    EXPECT_EQ(GetCurrentCursorHandle(), cross.GetHandle());
    top.SetEnabled(false);
    EXPECT_FALSE(host.IsEnabled());
}

TEST_F(LightTree, OnlyWhatChangedIsPainted) {
    a.GetDrawer().drawCount = b.GetDrawer().drawCount = 0;
    platform::testing::TurnFor(1);
    EXPECT_EQ(a.GetDrawer().drawCount, 0);
    a.GetDrawer().SetColor(kGreen);
    EXPECT_EQ(User::PixelAt(host, {20, 20}), 0x00FF00u);
    EXPECT_EQ(a.GetDrawer().drawCount, 1);
    EXPECT_EQ(b.GetDrawer().drawCount, 0);

    a.SetSize({10, 10});
    EXPECT_EQ(User::PixelAt(host, {40, 40}), 0u);
    a.Move({50, 0});
    EXPECT_EQ(User::PixelAt(host, {15, 15}), 0u);
    a.SetOpacity(0.5f);
    EXPECT_EQ(User::PixelAt(host, {65, 15}), 0x008000u);
    a.SetVisible(false);
    EXPECT_EQ(User::PixelAt(host, {65, 15}), 0u);
}

TEST_F(LightTree, WhatOpaqueWidgetsCoverIsNotInvalidated) {
    b.SetPosition({10, 30});
    CProbe inner;
    Nest(b, inner, {0, 10, 40, 100});
    CInvalidations reached(top);
    const auto whatAInvalidates = [&] {
        reached.Take();
        a.Invalidate();
        return reached.Take();
    };
    EXPECT_EQ(whatAInvalidates(), (Areas{{10, 10, 40, 20}}));
    b.GetDrawer().isClear = true;
    EXPECT_EQ(whatAInvalidates(), (Areas{{10, 10, 40, 30}}));
    b.SetOpacity(0.5f); // its children are faded too
    EXPECT_EQ(whatAInvalidates(), (Areas{{10, 10, 40, 40}}));
    b.SetOpacity(1);
    b.SetSize({40, 15}); // and cut off at its edge
    EXPECT_EQ(whatAInvalidates(), (Areas{{10, 10, 40, 40}}));
    b.GetDrawer().isClear = false;
    b.SetSize({40, 40});
    b.SetPosition({10, 10});
    EXPECT_EQ(whatAInvalidates(), Areas());
    a.BringToFront();
    EXPECT_EQ(whatAInvalidates(), (Areas{{10, 10, 40, 40}}));
}

// Or laying out a long collection takes seconds.
TEST_F(LightTree, ACrowdOfSiblingsIsNotSearchedForOneThatCovers) {
    std::vector<CProbe> crowd(300);
    for (CProbe& probe : crowd)
        Nest(top, probe, {10, 10, 40, 40});
    CInvalidations reached(top);
    a.Invalidate();
    EXPECT_EQ(reached.Take(), (Areas{{10, 10, 40, 40}}));
}

TEST_F(LightTree, ACachedWidgetIsDrawnAgainOnlyAfterAChangeEvenAHiddenOne) {
    CProbe inner;
    Nest(a, inner, {0, 0, 20, 20});
    a.SetCached(true);
    platform::testing::Turn();
    inner.GetDrawer().drawCount = 0;
    top.Invalidate();
    EXPECT_EQ(User::PixelAt(host, {15, 15}), 0xFF0000u);
    EXPECT_EQ(inner.GetDrawer().drawCount, 0);

    a.SetVisible(false);
    inner.GetDrawer().SetColor(kGreen);
    a.SetVisible(true);
    EXPECT_EQ(User::PixelAt(host, {15, 15}), 0x00FF00u);
    host.SetVisible(false);
    inner.GetDrawer().SetColor(kRed);
    host.SetVisible(true);
    EXPECT_EQ(User::PixelAt(host, {15, 15}), 0xFF0000u);
}

TEST_F(LightTree, ACacheSwitchedOnLaterHoldsTheWholeWidget) {
    CProbe inner;
    a.GetDrawer().isClear = true;
    Nest(a, inner, {0, 0, 40, 40});
    a.SetOpacity(0.5f);
    Graphics::CCanvas canvas(40, 40);
    const Graphics::CSimple2DRegion corner({0, 0, 5, 5});
    a.GetRecursiveGraphics().Draw(*canvas.GetDrawSurface(), &corner);
    a.SetCached(true);
    a.GetRecursiveGraphics().Draw(*canvas.GetDrawSurface(), nullptr);
    EXPECT_EQ(canvas.At(30, 30), 0x80800000u);
}

TEST_F(LightTree, ATextWidgetTakesTheSizeOfItsText) {
    LightWidgets::CTextLightWidget text(false);
    Show(text, C2DPoint(200, 100));
    text.GetTextValue().SetValue("short");
    const int width = text.GetSize().GetWidth();
    text.GetTextValue().SetValue("a good deal longer");
    EXPECT_GT(text.GetSize().GetWidth(), width);
    EXPECT_NE(User::PixelAt(host, {200 + width, 100}), 0u);
}

} // namespace
} // namespace Vantor::GUI
