/*
 * Registers a hand-written widget under the tag LAMP and checks that a skin places, draws and
 * operates it. CLampFactory makes a CLamp from the element's attributes, and Connect then looks up
 * the parameter that the lamp shows and changes. The lamp hands itself out as drawer, mouse
 * handler and keyboard handler, so all three share the parameter, the host and the size.
 */
#include "SkinEngine/model/actions/CBaseCustomAction.h"
#include "SkinEngine/ui/custom/CustomWidgetElement.h"
#include "SkinEngine/ui/custom/ICustomWidget.h"
#include "tests/SkinEngine/ui/SkinTest.h"

using namespace Vantor;
using namespace Vantor::AppEngine;

namespace {

/// A lamp that is as red as its parameter says. A click switches it on, a key off.
class CLamp : public TWithLog<ICustomWidget>,
              ICustomWidgetDrawer,
              ICustomWidgetMouseHandler,
              ICustomWidgetKeyboardHandler {
public:
    explicit CLamp(const char* paramId) : paramId_(paramId) {}
    // A lamp must be disconnected before it is destroyed, or never have found its parameter.
    ~CLamp() override { EXPECT_EQ(param_, nullptr); }

    bool Connect(IAppGuiConnect& skin) override {
        host_ = skin.GetGuiNotifier();
        Runtime::IDynamicObject* const object = skin.GetObject(paramId_);
        // The parameter belongs to the skin and is borrowed until Disconnect. An unknown id or an
        // object of another type leaves it null, which reports "dark" and makes Connect return
        // false.
        param_ = object ? Runtime::Query<Objects::ICaptureParam>(*object) : nullptr;
        if (!param_ && log_) log_->AddMessage(Core::kErrorMessage, "dark", 0);
        return param_;
    }
    void Disconnect() override { param_ = nullptr; }
    ICustomWidgetDrawer* GetDrawer() override { return this; }
    ICustomWidgetKeyboardHandler* GetKeyboardHandler() override { return this; }
    ICustomWidgetMouseHandler* GetMouseHandler() override { return this; }

private:
    int GetWidth() const override { return width_; }
    int GetHeight() const override { return height_; }
    void SetWidth(int width) override { width_ = width; }
    void SetHeight(int height) override { height_ = height; }
    bool IsTransparent() const override { return false; }
    // Only the left half takes the mouse. At a width of 120 a click at x = 20 hits and one at 100
    // misses.
    bool HitTest(int x, int) const override { return x < width_ / 2; }
    void Draw(CGContextRef context) override {
        // Blue is always full and red follows the parameter, so a dark lamp reads 0x0000FF and a
        // lit one 0xFF00FF.
        CGContextSetRGBFillColor(context, param_ ? param_->GetValue() : 0, 0, 1, 1);
        CGContextFillRect(context, CGRectMake(0, 0, width_, height_));
    }

    bool OnLeftClick(const GUI::IMouseEvent&) override { return Switch(1); }
    bool AcceptsKey(const GUI::IKeyEvent&) override { return true; }
    bool OnKeyDown(const GUI::IKeyEvent&) override { return Switch(0); }
    bool OnKeyUp(const GUI::IKeyEvent&) override { return false; }
    void OnSetFocus(const GUI::IEvent&) override {}
    void OnKillFocus(const GUI::IEvent&) override {}

    bool Switch(double value) {
        // The value is set before the repaint is asked for. This needs a connected lamp, as
        // neither pointer is checked.
        param_->SetValue(value);
        host_->InvalidateRect(0, 0, width_, height_);
        return true;
    }

    const Core::CCharString paramId_;
    Objects::ICaptureParam* param_ = nullptr;
    IAppGuiNotifier* host_ = nullptr;
    int width_ = 80;
    int height_ = 40;
};

struct CLampFactory : ICustomWidgetFactory {
    std::unique_ptr<ICustomWidget>
    Create(const Containers::IConstNamedAttributes& attributes) const override {
        const char* const paramId = attributes.GetValue("shows");
        // An element without the attribute gives no widget, which fails the load.
        return paramId ? std::make_unique<CLamp>(paramId) : nullptr;
    }
};

struct CustomWidget : SkinTest {
    CustomWidget() {
        RegisterCustomWidgetFactory(skin.GetUIFactory(), "LAMP", new CLampFactory, true);
    }
};

} // namespace

TEST_F(CustomWidget, IsPlacedDrawnAndUsedLikeAnyOther) {
    ASSERT_TRUE(LoadBody("<LAMP shows='p' width='120'/><PARAM id='p'/>"));
    // The width comes from the element, and the height stays at the lamp's own 40.
    EXPECT_EQ(skin.GetSize(), Core::C2DSize(120, 40));
    User::Click(skin, {100, 20});
    EXPECT_EQ(User::PixelAt(skin, {110, 30}), 0x0000FFu);
    User::Move(skin, {20, 20});
    User::Click(skin, {20, 20});
    EXPECT_EQ(User::PixelAt(skin, {110, 30}), 0xFF00FFu);
    // The key goes to the lamp after the click on it and switches it off again.
    User::Type(skin, "x");
    EXPECT_EQ(Value("p"), 0);
}

TEST_F(CustomWidget, FailsTheSkinWhenItCannotBeMadeOrConnected) {
    EXPECT_FALSE(LoadBody("<LAMP/>"));
    // Here the lamp is made but cannot connect, so its own message comes before that of the
    // parser.
    EXPECT_FALSE(LoadBody("<LAMP shows='nothing'/>"));
    EXPECT_EQ(GetMessages(), "dark\nFatal error: skin parsing failed\n");
}
