#pragma once

#include "foundation/Core/values/IEnable.h"
#include "graphics/drawers/I2DGraphics.h"
#include "gui/system/NativeHandle.h"

namespace Vantor::GUI {

class IEvent;

/// What native widgets, light widgets and windows have in common. Positions are those of the
/// top-left corner, in the parent's coordinates. User-interface thread only.
class IObject : public virtual Core::IEnable, public virtual Graphics::I2DSize {
public:
    using InputEvent = Core::TIArgEventProvider<const IEvent&>;

    /// The native window that contains the object; for a window, the one that owns it.
    virtual NativeHandle GetWindow() const = 0;

    virtual void SetVisible(bool isVisible) = 0;
    /// The object's own flag.
    virtual bool IsVisible() const = 0;
    /// Also false when an ancestor is hidden.
    virtual bool IsShown() const = 0;
    virtual Core::IEventProvider& GetVisibleChangedEvent() const = 0;

    virtual void SetPosition(const Core::C2DPoint& position) = 0;
    virtual void Move(const Core::C2DVector& offset) = 0;
    virtual Core::C2DPoint GetPosition() const = 0;
    virtual void BringToFront() = 0;

    /// True when what lies behind shows through.
    virtual bool IsTransparent() const = 0;

    virtual void SetFocus(bool hasFocus) = 0;
    virtual bool HasFocus() const = 0;
    /// The focus was gained or lost.
    virtual Core::IEventProvider& GetFocusEvent() const = 0;

    /// From 0, invisible, to 1.
    virtual void SetOpacity(float opacity) = 0;
    virtual float GetOpacity() const = 0;
    virtual Core::IEventProvider& GetOpacityChangedEvent() const = 0;

    /// Every input that reached the object, after its targets have had it.
    virtual InputEvent& GetInputEvent() const = 0;
};

} // namespace Vantor::GUI
