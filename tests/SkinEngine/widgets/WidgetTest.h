/*
 * Gives widget tests a window with one skin widget in it, simulated pointer and key input, and
 * parameters that log what a host would see. A test sizes its widget, calls Show() once and then
 * works in the widget's own coordinates, which InRoot() shifts by the margin for input and pixel
 * reads alike. Input goes through the root adapter's window, and the helpers that send keys or
 * scroll let the event loop turn before they return. The margin leaves room to drag beyond the
 * widget's edges.
 */
#pragma once

#include "datamodel/Objects/captured/CCaptureParam.h"
#include "graphics/drawers/PlainDrawers.h"
#include "graphics/images/CImageCatalog.h"
#include "gui/light/CLightWidget.h"
#include "gui/light/CLightWidgetAdapter.h"
#include "tests/graphics/Pictures.h"
#include "tests/gui/GuiTest.h"

#include <AppKit/NSEvent.h>

#include <string>

namespace Vantor::DataModel::GUIWidgets {

using Core::C2DPoint;
using platform::testing::MouseButton;

inline constexpr NSUInteger kShift = NSShiftKeyMask;
inline constexpr NSUInteger kOption = NSAlternateKeyMask;
inline constexpr NSUInteger kControl = NSControlKeyMask;
inline constexpr const char* kReturn = "\r";
// AppKit delivers arrow and page keys as characters from a private Unicode range, so they can be
// sent like ordinary text.
inline constexpr const char* kUp = "\uF700";
inline constexpr const char* kDown = "\uF701";
inline constexpr const char* kLeft = "\uF702";
inline constexpr const char* kRight = "\uF703";
inline constexpr const char* kPageUp = "\uF72C";
inline constexpr const char* kPageDown = "\uF72D";

/// A parameter that notes what a host would see: "[" a begin, "]" an end, "v" a run of changes.
class CHostParam : public Objects::CCaptureParam {
public:
    explicit CHostParam(double max = 1, double defaultValue = 0, int type = Objects::kFloat) {
        GetInfo().SetType(type);
        GetInfo().SetMax(max);
        GetInfo().SetDefault(defaultValue);
    }

    void BeginCapture() override {
        // Logged before the base class acts, so that whatever its listeners set in response comes
        // after the bracket.
        log += '[';
        CCaptureParam::BeginCapture();
    }
    void EndCapture() override {
        log += ']';
        CCaptureParam::EndCapture();
    }
    void SetValue(double value) override {
        // Compared before the base stores the value. Setting the same value again adds nothing,
        // and consecutive changes share one "v": three moves within a gesture still read "[v]".
        if (value != GetValue() && !log.ends_with('v')) log += 'v';
        CCaptureParam::SetValue(value);
    }
    /// As automation does; the log starts anew.
    void Automate(double value) {
        // Calls the base directly to get round the logging override, and clears afterwards so that
        // reactions to the change leave no entry either.
        CCaptureParam::SetValue(value);
        log.clear();
    }

    std::string log;
};

/// Opaque pictures of one colour, 0xRRGGBB: the first has that colour, each next one more blue.
inline void FillCatalog(Graphics::CImageCatalog& catalog, int width, int height, uint32_t color) {
    // The index is added to the whole number, so blue carries into green past 255: colour 0x0000FF
    // is followed by 0x000100.
    for (int i = 0; i < catalog.GetCount(); ++i)
        catalog.SetImage(i, *Graphics::MakePicture(width, height, 0xFF000000 + color + i), nullptr);
}

/// A window with one skin widget in it, and a user. Points are those of the widget.
class WidgetTest : public GUI::GuiTest {
protected:
    static constexpr int kMargin = 150;
    // The colour of the pane below, so a pixel with this value is one the widget has left
    // unpainted.
    static constexpr uint32_t kBackground = 0x404040;
    enum class EHost { Tree, OwnView };

    WidgetTest() {
        content.SetSize({600, 500});
        Place(root_, {0, 0, 600, 500});
    }

    /// The test keeps the widget, which may be destroyed at any time unless it has a view.
    void Show(GUI::ILightWidget& widget, EHost host = EHost::Tree) {
        if (host == EHost::OwnView) {
            // The view takes the widget's size as it is now, so the size has to be set before this
            // call. Both branches put the widget at the same margin, which is what lets InRoot()
            // serve either host.
            view = std::make_unique<GUI::CLightWidgetAdapter>(&widget, false);
            Place(*view, {{kMargin, kMargin}, widget.GetSize()}, &root_);
        } else {
            widget.SetPosition({kMargin, kMargin});
            pane.AddChild(&widget, false);
        }
        platform::testing::Turn();
    }

    void Move(C2DPoint point, NSUInteger keys = 0) { GUI::User::Move(root_, InRoot(point), keys); }
    /// Never the second press of a double click.
    void Press(C2DPoint point, NSUInteger keys = 0, MouseButton button = MouseButton::Left) {
        // Outlasts the double-click interval, so each Press(), Click() or Drag() costs over half a
        // second. The move that follows brings the pointer over the widget before the button goes
        // down.
        platform::testing::TurnFor(0.6);
        Move(point, keys);
        GUI::User::Press(root_, InRoot(point), button, keys);
    }
    void Release(C2DPoint point, NSUInteger keys = 0, MouseButton button = MouseButton::Left) {
        GUI::User::Release(root_, InRoot(point), button, keys);
    }
    void Click(C2DPoint point, NSUInteger keys = 0, MouseButton button = MouseButton::Left) {
        Press(point, keys, button);
        Release(point, keys, button);
    }
    void RightClick(C2DPoint point) { Click(point, 0, MouseButton::Right); }
    void DoubleClick(C2DPoint point) {
        Click(point);
        // Skips the wait in Press(), so that this click still counts as the second of a pair.
        GUI::User::Click(root_, InRoot(point));
    }
    void Drag(C2DPoint from, C2DPoint to, NSUInteger keys = 0) {
        Press(from, keys);
        Move(to, keys);
        Release(to, keys);
    }
    void Scroll(C2DPoint point, double lines, NSUInteger keys = 0) {
        platform::testing::Scroll(GetNSWindow(), GUI::User::InWindow(root_, InRoot(point)), lines,
                                  keys);
        platform::testing::Turn();
    }

    void KeyDown(const char* key, NSUInteger keys = 0) { SendKey(KeyInput::Down, key, keys); }
    void KeyUp(const char* key, NSUInteger keys = 0) { SendKey(KeyInput::Up, key, keys); }
    void Type(const char* key, NSUInteger keys = 0) { GUI::User::Type(root_, key, keys); }
    void HoldModifiers(NSUInteger keys) { SendKey(KeyInput::Modifiers, "", keys); }

    uint32_t PixelAt(C2DPoint point) { return GUI::User::PixelAt(root_, InRoot(point)); }
    NSWindow* GetNSWindow() const { return GUI::User::WindowOf(root_); }

    GUI::TLightWidget<Graphics::CColorDrawer> pane{Graphics::CColor{0x40, 0x40, 0x40}, true};
    std::unique_ptr<GUI::CLightWidgetAdapter> view;

private:
    using KeyInput = platform::appkit::KeyInput;

    // The parameter is a copy, so the caller's point stays unchanged.
    static C2DPoint InRoot(C2DPoint point) { return point += {kMargin, kMargin}; }
    void SendKey(KeyInput::Kind kind, const char* key, NSUInteger keys) {
        GetNSWindow()->Input().OnKey({kind, key, key, keys});
        platform::testing::Turn();
    }

    // Declared after the pane it refers to, so it is built later and destroyed earlier.
    GUI::CLightWidgetAdapter root_{&pane, false};
};

} // namespace Vantor::DataModel::GUIWidgets
