#pragma once

#include "foundation/Containers/IIterator.h"
#include "foundation/Core/values/IValue.h"
#include "gui/widgets/IWidgetBase.h"

#include <memory>
#include <span>

namespace Vantor::GUI {

class IKeyboardTarget;
class ILightWidget;
class IMouseTarget;
class IWidget;

/// The keyboard focus and the mouse capture of one tree of light widgets.
class IInputManager {
public:
    /// Both setters take null for none, and answer the previous widget.
    virtual ILightWidget* SetFocus(ILightWidget* widget) = 0;
    virtual ILightWidget* GetFocus() const = 0;
    virtual ILightWidget* SetCapture(ILightWidget* widget) = 0;
    virtual ILightWidget* GetCapture() const = 0;
    virtual bool HasCapture(const ILightWidget* widget) const = 0;
    /// No event reaches the widget or its descendants any more. They are not told.
    virtual void Forget(const ILightWidget& widget) = 0;
    virtual ~IInputManager() = default;
};

/// A widget without a native view. These form trees, each of which is shown and given its input by
/// one native widget, its root (see CLightWidgetAdapter). User-interface thread only.
class ILightWidget : public virtual IWidgetBase {
public:
    using StateValue = Core::TIConstValue<EWidgetState>;

    struct CChild {
        ILightWidget* widget;
        bool isOwned;
    };

    /// Tells the listeners of all descendants too that their absolute position may have changed.
    virtual void NotifyGeometryRecursive() = 0;

    /// Null while the tree is not hosted.
    virtual IWidget* GetRoot() const = 0;
    virtual IInputManager* GetInputManager() const = 0;
    /// Makes the widget the top of a tree.
    virtual void SetRoot(IWidget* root, IInputManager* inputManager) = 0;

    virtual ILightWidget* GetParent() const = 0;
    /// Null takes a top widget away from its root, too.
    virtual void SetParent(ILightWidget* parent, bool isOwned) = 0;
    /// On top of the others. The parent deletes the children it owns.
    virtual void AddChild(ILightWidget* child, bool isOwned) = 0;
    /// Never deletes: answers whether the child was owned.
    virtual bool RemoveChild(ILightWidget* child) = 0;
    virtual void RemoveAllChildren() = 0;
    /// The child keeps the focus and the capture.
    virtual void BringChildToFront(ILightWidget* child) = 0;
    /// From back to front; valid until the children change.
    virtual std::span<const CChild> GetChildren() const = 0;
    virtual std::unique_ptr<Containers::I2WaysIterator<ILightWidget>> CreateChildIterator() = 0;

    /// The widget's own drawer, whose size is the widget's.
    virtual Graphics::I2DGraphics& GetGraphics() = 0;
    const Graphics::I2DGraphics& GetGraphics() const {
        return const_cast<ILightWidget*>(this)->GetGraphics();
    }
    /// Draws the widget with its descendants.
    virtual Graphics::I2DGraphics& GetRecursiveGraphics() = 0;
    /// Keeps a picture of the widget with its descendants: for those that seldom change.
    virtual void SetCached(bool isCached) = 0;
    virtual bool IsCached() const = 0;

    /// Where the root delivers the input, in the widget's coordinates.
    virtual IKeyboardTarget& GetLightKeyboardTarget() = 0;
    virtual IMouseTarget& GetLightMouseTarget() = 0;
    virtual const StateValue& GetStateValue() const = 0;

    /// The widget is being destroyed: listeners may disconnect from its events, no more.
    virtual Core::IEventProvider& GetDeleteEvent() const = 0;
};

/// True also for the ancestor itself; false for null.
bool IsWithin(const ILightWidget* widget, const ILightWidget& ancestor);
/// What the ancestors leave of the widget, in the coordinates of the root.
Core::C2DRectangle GetLightWidgetVisibleRect(const ILightWidget& widget);
/// From the widget's coordinates to those of the screen. Without a root the point stays.
void LightWidgetToScreen(const ILightWidget& widget, Core::C2DPoint& point);
Core::C2DPoint GetLightWidgetScreenPosition(const ILightWidget& widget);

} // namespace Vantor::GUI
