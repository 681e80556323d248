#pragma once

#include "SkinEngine/model/actions/ICustomAction.h"
#include "gui/input/Events.h"

#include <CoreGraphics/CoreGraphics.h>

// What code outside the skin engine supplies to have a widget of its own placed by skins. All calls
// come on the user-interface thread, and all coordinates are the widget's own.

namespace Vantor::AppEngine {

class IAppGuiNotifier {
public:
    virtual void InvalidateRect(int x, int y, int width, int height) = 0;
    virtual ~IAppGuiNotifier() = default;
};

class IAppGuiConnect : public virtual IAppModelConnect {
public:
    /// May be kept until the widget is disconnected.
    virtual IAppGuiNotifier* GetGuiNotifier() = 0;
};

class ICustomWidgetDrawer {
public:
    static constexpr int kNoPreference = -1;

    // What the widget would like when the skin gives it no size.
    virtual int GetWidth() const = 0;
    virtual int GetHeight() const = 0;
    virtual void SetWidth(int width) = 0;
    virtual void SetHeight(int height) = 0;
    virtual void Draw(CGContextRef context) = 0;
    virtual bool IsTransparent() const = 0;
    virtual bool HitTest(int x, int y) const = 0;
    virtual ~ICustomWidgetDrawer() = default;
};

/// Each answers whether it has handled the event.
class ICustomWidgetMouseHandler {
public:
    virtual bool OnLeftButtonDown(const GUI::IMouseEvent&) { return false; }
    virtual bool OnLeftButtonUp(const GUI::IMouseEvent&) { return false; }
    virtual bool OnLeftClick(const GUI::IMouseEvent&) { return false; }
    virtual bool OnLeftDoubleClick(const GUI::IMouseEvent&) { return false; }
    virtual bool OnRightButtonDown(const GUI::IMouseEvent&) { return false; }
    virtual bool OnRightButtonUp(const GUI::IMouseEvent&) { return false; }
    virtual bool OnRightClick(const GUI::IMouseEvent&) { return false; }
    virtual bool OnRightDoubleClick(const GUI::IMouseEvent&) { return false; }
    virtual bool OnMouseEnter(const GUI::IMouseEvent&) { return false; }
    virtual bool OnMouseMove(const GUI::IMouseEvent&) { return false; }
    virtual bool OnMouseHover(const GUI::IMouseEvent&) { return false; }
    virtual bool OnMouseLeave(const GUI::IEvent&) { return false; }
    virtual bool OnMouseDrag(const GUI::IMouseEvent&) { return false; }
    virtual bool OnMouseWheel(const GUI::IMouseWheelEvent&) { return false; }
    virtual ~ICustomWidgetMouseHandler() = default;
};

class ICustomWidgetKeyboardHandler {
public:
    /// A key that is not accepted goes on to the host.
    virtual bool AcceptsKey(const GUI::IKeyEvent& event) = 0;
    // These two answer whether they have handled the event.
    virtual bool OnKeyDown(const GUI::IKeyEvent& event) = 0;
    virtual bool OnKeyUp(const GUI::IKeyEvent& event) = 0;
    virtual void OnSetFocus(const GUI::IEvent& event) = 0;
    virtual void OnKillFocus(const GUI::IEvent& event) = 0;
    virtual ~ICustomWidgetKeyboardHandler() = default;
};

/// Made twice for each element, and connected like a custom action (see ICustomAction).
class ICustomWidget {
public:
    virtual Core::IMessageLog* SetLog(Core::IMessageLog* log) = 0;
    virtual bool Connect(IAppGuiConnect& skin) = 0;
    virtual void Disconnect() = 0;
    // Each may be null, and is asked for anew whenever it is needed.
    virtual ICustomWidgetDrawer* GetDrawer() = 0;
    virtual ICustomWidgetKeyboardHandler* GetKeyboardHandler() = 0;
    virtual ICustomWidgetMouseHandler* GetMouseHandler() = 0;
    virtual ~ICustomWidget() = default;
};

class ICustomWidgetFactory {
public:
    /// Null fails the skin.
    virtual std::unique_ptr<ICustomWidget>
    Create(const Containers::IConstNamedAttributes& attributes) const = 0;
    virtual ~ICustomWidgetFactory() = default;
};

} // namespace Vantor::AppEngine
