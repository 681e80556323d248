/*
 * Checks widgets against the native views behind them: kept state, geometry, mouse and keyboard
 * input, painting, adopted views and lifetime. A listening widget turns what its targets are told
 * into words in the journal, which a test takes and compares after acting as the user. Painting is
 * checked through drawers that record their clip or blend over the background, and through pixels
 * read back. Widget coordinates count from the top left, while the frames of the native parent
 * count from the bottom, so many expected numbers are conversions between the two. The last tests
 * translate keys and colours without any widget.
 */
#include "graphics/drawers/C2DGraphicsBase.h"
#include "graphics/images/CSharedBitmap.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/surfaces/ISimple2DRegion.h"
#include "gui/input/CWidgetEventsTarget.h"
#include "gui/osx/events/Keys.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/CWidgetAdapter.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/system/CCursor.h"
#include "gui/system/SystemServices.h"
#include "gui/widgets/CIsolationWidget.h"
#include "platform/appkit/views/Embedding.h"
#include "tests/gui/GuiTest.h"
#include "tests/gui/osx/Journal.h"

#include <cmath>

namespace Vantor::GUI {
namespace {

using Core::C2DPoint;
using Core::C2DRectangle;
using User::MouseButton;

constexpr uint32_t kRed = 0xFF0000;

/// Red in its top-left corner, and nothing elsewhere.
class CCorner : public Graphics::C2DGraphicsBase {
public:
    // Ten wide and five high with exclusive far edges: 9, 4 is the last point inside, and 9, 5 is
    // already outside.
    static inline const C2DRectangle kArea{0, 0, 10, 5};

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override {
        // Keeps the bounds of each requested clip, so a test can tell how often and where drawing
        // took place. The clip must not be null here.
        drawn.push_back(clip->GetBounds());
        surface.SetFillColor({255, 0, 0});
        surface.FillRectangle(kArea);
    }
    bool HitTest(const C2DPoint& point) const override { return point.IsInside(kArea); }
    bool IsTransparent() const override { return true; }

    std::vector<C2DRectangle> drawn;
};

class CCornerWidget : public CCustomWidget {
public:
    Graphics::I2DGraphics* GetGraphics() const override { return &corner; }

    // Mutable because the const getter hands out a pointer through which the drawer can be
    // changed.
    mutable CCorner corner;
};

/// Notes all that its targets are told.
class CListeningWidget : public CCustomWidget,
                         public CWidgetEventsTarget,
                         private IMouseTarget,
                         private IKeyboardTarget {
public:
    // The qualified call passes on the target of the base widget; an unqualified one would name
    // the override below, which returns this object itself.
    explicit CListeningWidget(CJournal& journal)
        : CWidgetEventsTarget(CWidget::GetEventsTarget()), journal_(journal) {}

    IWidgetEventsTarget& GetEventsTarget() override { return *this; }
    IMouseTarget& GetMouseTarget() override { return *this; }
    IKeyboardTarget& GetKeyboardTarget() override { return *this; }

    // Called while the native view is being created. Returning false refuses the creation, and a
    // test may also change the widget or add children from here.
    std::function<bool()> onCreate = [] { return true; };
    bool acceptsKeys = true;
    bool diesOnRelease = false;
    C2DPoint lastPoint;

private:
    void Note(const char* word, const IMouseEvent& event) {
        // Only events noted through this overload set the point. Leaving, scrolling and keys
        // don't, so after a drag that ends in a leave it still holds the point of the drag.
        lastPoint = event.GetPosition();
        journal_.Note(word);
    }
    void Note(const char* word, const IKeyEvent& event) {
        // Joins the sign and the number of the key code, so a key going down and up reads like "+4
        // -4".
        journal_.Note(word + std::to_string(int(event.GetKeyCode())));
    }

    bool OnCreate(const IWindowCreateEvent&) override { return onCreate(); }
    void OnDestroy(const IEvent&) override { journal_.Note("OnDestroy"); }
    void OnLeftButtonDown(const IMouseEvent& event) override { Note("down", event); }
    void OnLeftButtonUp(const IMouseEvent& event) override {
        Note("up", event);
        // Deletes only after the word is noted, because no member may be touched once the widget
        // is gone. The caller has to cope with a target that vanished during the call.
        if (diesOnRelease) delete this;
    }
    void OnLeftClick(const IMouseEvent& event) override { Note("click", event); }
    void OnLeftDoubleClick(const IMouseEvent& event) override { Note("double", event); }
    // Words for the right button begin with a capital, which tells them from those for the left
    // one in the same journal.
    void OnRightButtonDown(const IMouseEvent& event) override { Note("Down", event); }
    void OnRightButtonUp(const IMouseEvent& event) override { Note("Up", event); }
    void OnRightClick(const IMouseEvent& event) override { Note("Click", event); }
    void OnRightDoubleClick(const IMouseEvent& event) override { Note("Double", event); }
    void OnMouseEnter(const IMouseEvent& event) override { Note("enter", event); }
    void OnMouseMove(const IMouseEvent& event) override { Note("move", event); }
    void OnMouseHover(const IMouseEvent& event) override { Note("hover", event); }
    void OnMouseLeave(const IEvent&) override { journal_.Note("leave"); }
    void OnMouseDrag(const IMouseEvent& event) override {
        Note(event.IsButtonDown(EMouseButton::Left) ? "drag" : "Drag", event);
    }
    void OnMouseWheel(const IMouseWheelEvent& event) override {
        journal_.Note("wheel" + std::to_string(event.GetDelta()));
    }
    void OnKeyDown(const IKeyEvent& event) override { Note("+", event); }
    void OnKeyUp(const IKeyEvent& event) override { Note("-", event); }
    void OnChar(const IKeyEvent& event) override { Note("char", event); }
    bool AcceptsKey(const IKeyEvent&) override { return acceptsKeys; }
    void OnSetFocus(const IEvent&) override {}
    void OnKillFocus(const IEvent&) override {}

    CJournal& journal_;
};

// A base class listed before GuiTest is built first and destroyed last, so the journal outlives
// the fixture's window and content, whose events may point to its commands. As a plain member of
// the fixture it would go before them.
struct CWithJournal {
    CJournal journal;
};

class NativeWidget : protected CWithJournal, public GuiTest {
protected:
    static NSView* ViewOf(const IWidget& widget) {
        return static_cast<NSView*>(widget.GetNativeHandle());
    }

    NSView* AddForeignView(NSRect frame) {
        const auto view = platform::Ref<NSView>::Adopt(platform::Create<NSView>());
        view->initWithFrame(frame);
        // The parent retains the view, and the local reference is released on return. The result
        // is therefore a borrowed pointer that holds only while the view stays in its parent.
        ViewOf(content)->addSubview(view);
        return view;
    }

    CListeningWidget widget{journal};
};

TEST_F(NativeWidget, KeepsItsStateFromOneViewToTheNext) {
    widget.SetPosition({10, 20});
    widget.Move({5, 5});
    widget.SetSize({40, 30});
    widget.SetVisible(false);
    widget.SetOpacity(0.5f);
    // Without a view the client rectangle is empty, although a size has been set and is kept for
    // later.
    EXPECT_EQ(widget.GetClientRect(), C2DRectangle());
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(widget.CreateInWidget(&content));
        // The position is 10, 20 moved by 5, 5, so 15, 25 from the top left. In a parent 300 high
        // that counts from the bottom, a view 30 high starts at 300 - 25 - 30 = 245.
        EXPECT_EQ(ViewOf(widget)->frame(), NSMakeRect(15, 300 - 25 - 30, 40, 30));
        EXPECT_EQ(ViewOf(widget)->alphaValue(), 0.5);
        EXPECT_FALSE(widget.IsShown());
        // Asks for the position in the middle of the destruction, which must not spoil the state
        // that the next round builds its view from.
        journal.On(widget.GetDestroyEvent(), [&] { widget.GetPosition(); });
        widget.DestroyNative();
        EXPECT_EQ(widget.GetPosition(), C2DPoint(15, 25));
    }
}

TEST_F(NativeWidget, AnnouncesRealChangesOnly) {
    Place(widget, {0, 0, 40, 30});
    journal.Watch(widget.GetVisibleChangedEvent(), "visible");
    journal.Watch(widget.GetEnabledChangedEvent(), "enabled");
    journal.Watch(widget.GetOpacityChangedEvent(), "opacity");
    journal.Watch(widget.GetSizeChangedEvent(), "size");
    journal.Watch(widget.GetGeometryEvent(), "position");
    for (int round = 0; round < 2; ++round) {
        widget.SetVisible(false);
        widget.SetEnabled(false);
        // NAN and -2 both end up as 0, so the second round changes nothing and stays silent, like
        // the other setters when given the same value again.
        widget.SetOpacity(round == 0 ? NAN : -2);
        widget.SetSize({50, 60});
        widget.SetPosition({1, 2});
    }
    EXPECT_EQ(journal.Take(), "visible enabled opacity size position");
    EXPECT_EQ(widget.GetOpacity(), 0);
}

TEST_F(NativeWidget, IsNotCreatedWithoutParentOrConsent) {
    EXPECT_FALSE(widget.CreateInWidget(nullptr));
    widget.onCreate = [] { return false; };
    // A refusal must take back what was begun: the widget has no view afterwards, and the parent
    // has no subview.
    EXPECT_FALSE(widget.CreateInWidget(&content));
    EXPECT_FALSE(widget.IsCreated());
    EXPECT_TRUE(ViewOf(content)->Subviews().empty());
}

TEST_F(NativeWidget, ChildrenKeepTheirDistanceFromTheTop) {
    CCustomWidget child, stubborn;
    widget.onCreate = [&] {
        // The child is placed before its parent gets its real size of 100 by 80, still during
        // creation. It must keep its 3, 4 from the top left as the parent grows.
        Place(child, {3, 4, 10, 10}, &widget);
        widget.SetSize({100, 80});
        return true;
    };
    Place(widget, {10, 20, 0, 0});
    Place(stubborn, {0, 50, 10, 10});
    // This view asks to stay where it is in native terms. Its bottom edge lies at 300 - 50 - 10 =
    // 240, so once the parent is 350 high its distance from the top is 350 - 240 - 10 = 100.
    SendMessage(stubborn.GetNativeHandle(), "mvxExtSetShouldNotMoveWhileResize:", YES);
    const NSView* foreign = AddForeignView(NSMakeRect(0, 7, 5, 5));

    content.SetSize({400, 350});
    EXPECT_EQ(widget.GetPosition(), C2DPoint(10, 20));
    EXPECT_EQ(child.GetPosition(), C2DPoint(3, 4));
    EXPECT_EQ(stubborn.GetPosition(), C2DPoint(0, 100));
    // A foreign view is not shifted either and keeps its 7 from the bottom.
    EXPECT_EQ(foreign->frame().origin.y, 7);
}

TEST_F(NativeWidget, ConvertsToTheScreenAndBack) {
    Place(widget, {10, 20, 40, 30});
    // What the window has above its content of 300 is the height of the title bar.
    const int title = window.GetSize().GetHeight() - 300;
    C2DPoint point(1, 2);
    WidgetToScreen(widget, point);
    // The window is at 100, 50 and the widget at 10, 20 in it, so the point 1, 2 becomes 100 + 10
    // + 1 = 111 and 50 + 20 + 2 = 72, plus the title bar.
    EXPECT_EQ(point, C2DPoint(111, 72 + title));
    ScreenToNativeViewPoint(widget.GetNativeHandle(), point);
    EXPECT_EQ(point, C2DPoint(1, 2));
    EXPECT_TRUE(widget.HitTest({39, 29}));
    // The far edges don't belong to the widget: with a width of 40 the last column is 39.
    EXPECT_FALSE(widget.HitTest({40, 29}));
}

TEST_F(NativeWidget, LivesInAHostsViewAndMovesToAnother) {
    const platform::appkit::HostWindow host(0);
    CIsolationWidget isolation;
    isolation.SetSize({60, 40});
    isolation.SetPosition({2, 3});
    ASSERT_TRUE(isolation.Create(content.GetNativeHandle()));
    SetNativeViewParent(isolation.GetNativeHandle(), host.View());
    // The position 2, 3 must survive the change of parent and become 3, 13, although the new
    // parent counts from the top and the old one from the bottom.
    isolation.Move({1, 10}); // the host's view is flipped
    EXPECT_EQ(isolation.GetPosition(), C2DPoint(3, 13));
    EXPECT_EQ(host.View()->Subviews().size(), 1u);
    // Living in the host's view doesn't make a widget of that view.
    EXPECT_FALSE(GetWidgetOfNativeView(host.View()));
    isolation.DestroyNative();
    EXPECT_TRUE(host.View()->Subviews().empty());
}

TEST_F(NativeWidget, TellsClicksFromDoubleClicks) {
    Place(widget, {10, 20, 40, 30});
    // With the left button, the second click of a pair has no "down": its release is told as "up",
    // then "double". After a pair the counting starts anew, so the third click is a plain one
    // again.
    for (int click = 0; click < 4; ++click)
        User::Click(widget, {0, 29});
    EXPECT_EQ(journal.Take(), "down up click up double down up click up double");
    EXPECT_EQ(widget.lastPoint, C2DPoint(0, 29));
    for (int click = 0; click < 4; ++click)
        User::Click(widget, {20, 0}, MouseButton::Right);
    EXPECT_EQ(journal.Take(), "Down Up Click Up Double Down Up Click Up");
}

TEST_F(NativeWidget, FollowsTheMouse) {
    CCustomWidget child;
    Place(widget, {10, 20, 40, 30});
    Place(child, {20, 20, 5, 5}, &widget);
    const CCursor hand(ECursorKind::Hand);
    widget.SetCursor(&hand);

    User::Move(widget, {1, 1});
    EXPECT_TRUE(widget.IsMouseOver());
    EXPECT_EQ(GetCurrentCursorHandle(), hand.GetHandle());
    // The delta is cut towards zero, so -2.9 is noted as -2; rounding would give -3. The scroll
    // also brings a move before the wheel.
    User::Scroll(widget, {1, 1}, -2.9);
    User::Press(widget, {1, 1});
    // With the button held, the widget is still told of a drag to a point outside it, here at x =
    // -5, and only then that the mouse left.
    User::Move(widget, {-5, 1});
    EXPECT_EQ(journal.Take(), "enter move move wheel-2 down drag leave");
    EXPECT_EQ(widget.lastPoint, C2DPoint(-5, 1));

    User::Release(widget, {-5, 1});
    User::Move(widget, {1, 1});
    User::Move(child, {1, 1});
    // The mouse is over the innermost widget only: the child's area lies within its parent, yet
    // the parent no longer counts as being under the mouse.
    EXPECT_FALSE(widget.IsMouseOver());
    EXPECT_TRUE(child.IsMouseOver());
}

TEST_F(NativeWidget, LetsTheMouseThroughWhereItShowsNothing) {
    CCornerWidget cover;
    Place(widget, {0, 0, 40, 30});
    Place(cover, {0, 0, 40, 30});
    // The point is on the red corner, so the cover takes the click and the widget below hears
    // nothing. At 30, 20 the hit test of the drawer fails and the click falls through.
    User::Click(cover, {9, 4});
    EXPECT_EQ(journal.Take(), "");
    User::Click(cover, {30, 20});
    EXPECT_EQ(journal.Take(), "down up click");
    // Without the mouse, even the red corner lets clicks through to the widget below.
    cover.SetMouseEnabled(false);
    User::Click(cover, {1, 1});
    EXPECT_EQ(journal.Take(), "down up click");
}

TEST_F(NativeWidget, TakesTheFocusAndTheKeysThatItAccepts) {
    Place(widget, {0, 0, 40, 30});
    journal.Watch(widget.GetFocusEvent(), "focus");
    window.SetCloseOnEscape(true);
    widget.SetFocus(true);
    // Giving up a focus that the content doesn't have must not take it from the widget.
    content.SetFocus(false);
    EXPECT_TRUE(widget.HasFocus());
    // The widget accepts Escape, so it gets the key and the window doesn't close on it.
    User::Type(widget, "\x1B");
    // Modifiers arrive as the whole set that is held, so going down and up is found by comparing
    // with the set before. The first set gives +6 +5; the second lacks both, which gives -6 -5,
    // and nothing is noted for Control.
    for (const NSUInteger flags : {NSAlternateKeyMask | NSShiftKeyMask, NSControlKeyMask}) {
        User::WindowOf(widget)->Input().OnKey(
            {platform::appkit::KeyInput::Modifiers, "", "", flags});
        platform::testing::Turn();
    }
    EXPECT_EQ(journal.Take(), "focus +4 -4 +6 +5 -6 -5");

    // A key that the focused widget declines goes on to the window, which closes on Escape. The
    // widget loses its view, and with it the focus.
    widget.acceptsKeys = false;
    User::Type(widget, "\x1B");
    EXPECT_FALSE(window.IsCreated());
    EXPECT_FALSE(widget.HasFocus());
}

TEST_F(NativeWidget, MayBeDeletedByWhatItTells) {
    auto* doomed = new CListeningWidget(journal);
    doomed->diesOnRelease = true;
    Place(*doomed, {0, 0, 40, 30});
    // The click is sent through the content, which stays alive, because the widget under the point
    // is deleted before the click is over. Neither "click" nor "OnDestroy" may follow its "up".
    User::Click(content, {1, 1});
    EXPECT_EQ(journal.Take(), "down up");

    auto other = std::make_unique<CListeningWidget>(journal);
    Place(*other, {0, 0, 40, 30});
    // Deletes the widget from within its own destroy event, while DestroyNative is still running
    // on it.
    journal.On(other->GetDestroyEvent(), [&] { other.reset(); });
    other->DestroyNative();
    EXPECT_TRUE(ViewOf(content)->Subviews().empty());
}

TEST_F(NativeWidget, LosesItsViewWithItsParentOnce) {
    Place(widget, {0, 0, 40, 30});
    journal.Watch(widget.GetDestroyEvent(), "destroyed");
    // Destroying again from within the event must neither recurse nor announce a second time, so
    // each word appears once in the journal.
    journal.On(widget.GetDestroyEvent(), [&] { widget.DestroyNative(); });
    content.DestroyNative();
    EXPECT_EQ(journal.Take(), "destroyed OnDestroy");
    EXPECT_FALSE(widget.IsCreated());
    // Without a view the widget belongs to no thread, not even to the one that made it.
    EXPECT_FALSE(widget.IsOwnerThread());
}

TEST_F(NativeWidget, DrawsFromItsTopLeftCornerAndOnlyWhatChanged) {
    // This is the point 9, 5 of the widget placed at 10, 20 below, read before the widget covers
    // it. That point lies just under the red corner and must still show the same colour.
    const uint32_t background = User::PixelAt(content, {19, 25});
    for (const EOffscreenType type : {EOffscreenType::Card, EOffscreenType::Bitmap}) {
        CCornerWidget painted;
        painted.SetOffscreenType(type);
        Place(painted, {10, 20, 40, 30});
        EXPECT_EQ(User::PixelAt(painted, {0, 0}), kRed);
        EXPECT_EQ(User::PixelAt(painted, {9, 4}), kRed);
        EXPECT_EQ(User::PixelAt(painted, {9, 5}), background);
        // Forgets the first painting, so that the comparison below sees only what the invalidated
        // rectangle caused: one drawing, clipped to exactly that rectangle.
        painted.corner.drawn.clear();
        painted.InvalidateRect({2, 3, 4, 5});
        EXPECT_EQ(User::PixelAt(painted, {2, 3}), kRed);
        EXPECT_EQ(painted.corner.drawn, std::vector{C2DRectangle(2, 3, 4, 5)});
    }
}

TEST_F(NativeWidget, IsBlendedOnceWhereChangesOverlap) {
    struct CVeil : Graphics::C2DGraphicsBase {
        void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) override {
            Graphics::CDIBBitmap red(GetSize(), 32);
            red.GetDrawSurface()->SetFillColor({255, 0, 0});
            red.GetDrawSurface()->FillRectangle({{}, GetSize()});
            // Blending at about half strength makes repeated painting visible: a second pass over
            // the same background would bring the pixel closer to red.
            surface.DrawBitmapAlpha(red, {}, {}, GetSize(), 128);
        }
        bool HitTest(const C2DPoint&) const override { return true; }
        bool IsTransparent() const override { return true; }
    };
    struct CVeilWidget : CCustomWidget {
        Graphics::I2DGraphics* GetGraphics() const override { return &veil; }
        mutable CVeil veil;
    } painted;
    painted.SetOffscreenType(EOffscreenType::Bitmap);
    Place(painted, {10, 20, 40, 30});
    const uint32_t once = User::PixelAt(painted, {15, 15});
    // Were the veil opaque, painting it twice would look the same as once, and the comparisons
    // below would prove nothing.
    ASSERT_NE(once, kRed);
    painted.InvalidateRect({0, 10, 40, 10});
    // The two bands cross where x and y are both from 10 to 19. The point 15, 15 lies in both, and
    // the other four lie in one band each.
    painted.InvalidateRect({10, 0, 10, 30});
    for (const C2DPoint point : {C2DPoint(15, 15), {5, 15}, {15, 5}, {15, 25}, {35, 15}})
        EXPECT_EQ(User::PixelAt(painted, point), once);
}

TEST_F(NativeWidget, ForcesRedrawsWhereNobodyElsePaints) {
    CCornerWidget painted;
    Place(painted, {10, 20, 40, 30});
    platform::testing::Turn();
    painted.SetDelayedRedraw(true);
    // The second round shows that a forced redraw can be requested again after the first one was
    // carried out.
    for (int round = 0; round < 2; ++round) {
        painted.corner.drawn.clear();
        painted.Invalidate();
        painted.Invalidate();
        size_t drawnBeforeTheWindowsTurn = 0;
        CFunctionCommand look([&] { drawnBeforeTheWindowsTurn = painted.corner.drawn.size(); });
        // Queued after the two invalidations, so it runs behind the redraw that they caused and
        // sees one drawing, not two. The command is borrowed and must live until the loop has
        // turned.
        painted.GetThreadInvoker()->InvokeAsync(&look, false);
        platform::testing::Turn();
        EXPECT_EQ(drawnBeforeTheWindowsTurn, 1u);
    }
}

TEST_F(NativeWidget, AdoptsForeignViewsForAsLongAsTheyLive) {
    // From the top this is 300 - 280 - 10 = 10, which is the position that its adapter reports
    // below.
    NSView* foreign = AddForeignView(NSMakeRect(5, 280, 10, 10));
    Place(widget, {0, 0, 40, 30});
    const auto children = content.CreateChildIterator();
    // The widget was added after the foreign view, so it is the last child. Stepping back reaches
    // the foreign view, which shows up as an adapter, and one step further ends the iteration.
    children->Last();
    EXPECT_EQ(&children->GetValue(), static_cast<IWidget*>(&widget));
    children->Previous();
    IWidget& adapter = children->GetValue();
    EXPECT_EQ(adapter.GetPosition(), C2DPoint(5, 10));
    EXPECT_EQ(GetOrCreateWidgetOfNativeView(foreign), &adapter);
    children->Previous();
    EXPECT_TRUE(children->IsEnd());

    journal.Watch(adapter.GetDeleteEvent(), "deleted");
    // Nothing else holds the view, so this frees it, and the adapter goes with it. Neither may be
    // used afterwards.
    foreign->removeFromSuperview();
    EXPECT_EQ(journal.Take(), "deleted");
}

TEST_F(NativeWidget, GivesAnAdoptedViewBackAsItWas) {
    NSView* foreign = AddForeignView(NSMakeRect(0, 0, 10, 10));
    auto adapter = std::make_unique<CWidgetAdapter>(foreign);
    // A view has one adapter at most: the second gets no view, and its end must not disturb the
    // first.
    EXPECT_FALSE(CWidgetAdapter(foreign).IsCreated());
    // Once detached, the adapter can be deleted while the view stays in its parent.
    adapter->Detach();
    adapter.reset();
    // Adoption works by changing the class of the view object, so the plain name shows that this
    // was undone.
    EXPECT_STREQ(object_getClassName(foreign), "NSView");
    EXPECT_EQ(foreign->superview(), ViewOf(content));
    EXPECT_FALSE(GetWidgetOfNativeView(foreign));
}

TEST(NativeKeys, AreTranslated) {
    struct CCase {
        const char* text;
        NSUInteger flags;
        EKeyCode code;
    };
    for (const auto& [text, flags, code] : std::initializer_list<CCase>{
             {"a", 0, EKeyCode::Character},
             {"\r", 0, EKeyCode::Return},
             {"\x03", 0, EKeyCode::Character},
             {"\x7F", 0, EKeyCode::Backspace},
             {"\uF728", NSFunctionKeyMask, EKeyCode::Delete},
             {"\uF702", NSFunctionKeyMask, EKeyCode::Left},
             {"\uF737", 0, EKeyCode::None},
             {"\uF73E", 0, EKeyCode::Character},
             {"\uF747", 0, EKeyCode::None},
             {"", 0, EKeyCode::None},
         }) {
        NSEvent::Details details;
        details.modifierFlags = flags;
        // Only this text and the flags are filled in, so the key code must come from them. An
        // empty text gives no key.
        details.charactersIgnoringModifiers = text;
        const auto event =
            CNativeRef::Adopt(platform::Create<NSEvent>(NSKeyDown, nullptr, NSPoint(), details));
        EXPECT_EQ(TranslateKeyEvent(event.Get()), code) << text;
    }
}

TEST(NativeKeys, AreKnownByTheirLatinLetter) {
    // The low bytes of these texts are those of "D" and "e".
    for (const auto& [text, shortcut, character] :
         {std::tuple{"ф", "a", int{'a'}}, std::tuple{"ť", "ť", -1}}) {
        NSEvent::Details details;
        details.characters = text;
        details.charactersIgnoringModifiers = shortcut;
        const auto event =
            CNativeRef::Adopt(platform::Create<NSEvent>(NSKeyDown, nullptr, NSPoint(), details));
        EXPECT_EQ(GetCharacterOfKeyEvent(event.Get()), character) << text;
    }
}

TEST(NativeColors, SurviveTheWayThereAndBack) {
    for (int value = 0; value < 256; ++value) {
        // Red and green differ at each step, so swapped channels would show, and all 256 values
        // catch losses in the conversion.
        const Graphics::CColor color{std::uint8_t(value), std::uint8_t(255 - value), 7};
        EXPECT_EQ(GetRGBOfNSColor(CreateNSColor(color).Get()), color);
    }
}

} // namespace
} // namespace Vantor::GUI
