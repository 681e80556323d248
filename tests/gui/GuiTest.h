#pragma once

#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/windows/CWindow.h"
#include "gui/widgets/CCustomWidget.h"
#include "platform/appkit/testing/Testing.h"

#include <gtest/gtest.h>

namespace Vantor::GUI {

/// A user at a computer without a screen. Points are those of a native widget; what he does has
/// been handled, and painted, when the call returns.
namespace User {

using platform::testing::MouseButton;

inline NSWindow* WindowOf(const IWidget& widget) {
    return static_cast<NSWindow*>(widget.GetWindow());
}

inline NSPoint InWindow(const IWidget& widget, const Core::C2DPoint& point) {
    auto* view = static_cast<NSView*>(widget.GetNativeHandle());
    const NSRect rect = view->ConvertToWindow(view->bounds());
    return {CGRectGetMinX(rect) + point.GetX(), CGRectGetMaxY(rect) - 1 - point.GetY()};
}

inline void Move(const IWidget& widget, const Core::C2DPoint& point, NSUInteger modifiers = 0) {
    platform::testing::Move(WindowOf(widget), InWindow(widget, point), modifiers);
    platform::testing::Turn();
}

template <auto Action>
void UseButton(const IWidget& widget, const Core::C2DPoint& point,
               MouseButton button = MouseButton::Left, NSUInteger modifiers = 0) {
    Action(WindowOf(widget), InWindow(widget, point), button, modifiers);
    platform::testing::Turn();
}

inline void Press(const IWidget& widget, const Core::C2DPoint& point, auto... buttonAndModifiers) {
    UseButton<platform::testing::Press>(widget, point, buttonAndModifiers...);
}

inline void Release(const IWidget& widget, const Core::C2DPoint& point,
                    auto... buttonAndModifiers) {
    UseButton<platform::testing::Release>(widget, point, buttonAndModifiers...);
}

/// Clicks that follow each other at one place are double clicks.
inline void Click(const IWidget& widget, const Core::C2DPoint& point, auto... buttonAndModifiers) {
    UseButton<platform::testing::Click>(widget, point, buttonAndModifiers...);
}

inline void Scroll(const IWidget& widget, const Core::C2DPoint& point, double lines) {
    platform::testing::Scroll(WindowOf(widget), InWindow(widget, point), lines);
    platform::testing::Turn();
}

/// Into the widget's window: whoever has the focus gets it.
inline void Type(const IWidget& widget, const std::string& character, NSUInteger modifiers = 0) {
    platform::testing::Type(WindowOf(widget), character, modifiers);
    platform::testing::Turn();
}

/// What he sees, as 0xRRGGBB.
inline uint32_t PixelAt(const IWidget& widget, const Core::C2DPoint& point) {
    platform::testing::Turn();
    return platform::testing::PixelAt(WindowOf(widget), InWindow(widget, point)) & 0xFFFFFF;
}

} // namespace User

/// An open window with room for widgets: create them in `content`.
class GuiTest : public ::testing::Test {
protected:
    GuiTest() {
        platform::testing::UseNoScreen();
        window.SetPosition({100, 50});
        window.Create(nullptr);
        content.SetSize({400, 300});
        content.CreateInWindow(&window);
        window.BringToFront();
    }

    void Place(ICreatableWidget& widget, const Core::C2DRectangle& frame,
               IWidget* parent = nullptr) {
        widget.SetPosition(frame.GetOrigin());
        widget.SetSize(frame.GetSize());
        ASSERT_TRUE(widget.CreateInWidget(parent ? parent : &content));
    }

    const CNSAutoreleasePool pool;
    CFrameWindow window;
    CCustomWidget content;
};

} // namespace Vantor::GUI
