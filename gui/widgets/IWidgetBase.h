#pragma once

#include "gui/widgets/IObject.h"

namespace Vantor::GUI {

class ICursor;

/// What native and light widgets have in common.
class IWidgetBase : public virtual IObject {
public:
    /// By this drawers choose their pictures.
    enum class EWidgetState { Disabled, Normal, Focused, MouseOver };
    using PointEvent = Core::TIArgEventProvider<const Core::C2DPoint&>;

    virtual void SetFocusOnMouseOver(bool takesFocus) = 0;
    virtual bool IsFocusOnMouseOver() const = 0;
    virtual bool IsMouseOver() const = 0;
    virtual bool HitTest(const Core::C2DPoint& point) const = 0;
    virtual PointEvent& GetPointEvent() const = 0;
    /// The mouse entered or left.
    virtual Core::IEventProvider& GetMouseOverEvent() const = 0;
    /// When false, the mouse acts on what lies behind.
    virtual void SetMouseEnabled(bool isEnabled) = 0;
    virtual bool IsMouseEnabled() const = 0;

    virtual void InvalidateRect(const Core::C2DRectangle& area) = 0;
    virtual void Invalidate() = 0;

    /// The widget keeps a clone. Null: none.
    virtual void SetCursor(const ICursor* cursor) = 0;
    virtual const ICursor* GetCursor() const = 0;

    /// The position in the native view that contains the widget.
    virtual Core::C2DPoint GetAbsolutePosition() const = 0;
    /// The position changed.
    virtual Core::IEventProvider& GetGeometryEvent() const = 0;
};

} // namespace Vantor::GUI
