#pragma once

#include "foundation/Containers/IIterator.h"
#include "gui/widgets/IChildCreate.h"
#include "gui/widgets/ISystemObject.h"
#include "gui/widgets/IWidgetBase.h"

#include <memory>

namespace Vantor::GUI {

/// Where a widget draws before it is seen. Only Bitmap makes a difference on this platform, which
/// buffers every window itself.
enum class EOffscreenType { None, Card, Bitmap };

/// A widget with a native view. The tree of these widgets is the platform's tree of views: a widget
/// owns neither its parent nor its children.
class IWidget : public virtual IWidgetBase, public virtual ISystemObject {
public:
    /// Null before the creation.
    virtual NativeHandle GetNativeHandle() const = 0;

    /// A parent view that belongs to no widget is adopted, which changes its class: never ask the
    /// widget that lies in a host's view.
    virtual IWidget* GetParent() const = 0;
    /// Moves the view. Without one nothing happens, and nothing is remembered.
    virtual void SetParent(IWidget* parent) = 0;
    /// From back to front. Adopts the views that belong to no widget.
    virtual std::unique_ptr<Containers::I2WaysIterator<IWidget>> CreateChildIterator() const = 0;
    virtual void PlaceAbove(IWidget* sibling) = 0;

    /// Whether the Tab key stops at the widget.
    virtual bool CanBecomeKeyView() const = 0;
    virtual void SetCanBecomeKeyView(bool canBecomeKeyView) = 0;

    virtual Core::C2DPoint GetPositionInParent() const = 0;
    virtual Core::C2DPoint GetScreenPosition() const = 0;
    /// The view moved to another window.
    virtual Core::IEventProvider& GetWindowChangedEvent() const = 0;

    virtual void SetOffscreenType(EOffscreenType type) = 0;
    /// Has what is invalidated drawn right after the current event, for hosts that draw late.
    virtual void SetDelayedRedraw(bool isDelayed) = 0;
};

class ICreatableWidget : public virtual IWidget, public virtual IChildCreate {};

/// Whether the widget's window is the one that gets the keys.
bool IsInKeyWindow(const IWidget& widget);
/// From the widget's coordinates to those of the screen.
void WidgetToScreen(const IWidget& widget, Core::C2DPoint& point);

} // namespace Vantor::GUI
