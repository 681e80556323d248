/*
 * Adds to the state shared with windows what only widgets need: mouse flags, a cursor and three
 * events. The position in the parent and the absolute position both end in the virtual
 * GetPosition, and the client size in GetSize, so an override of those two reaches the others as
 * well. The mouse-over flag, its event and the window-changed event are protected because nothing
 * in this class sets or fires them; that is left to the derived widget.
 */
#pragma once

#include "gui/system/ICursor.h"
#include "gui/widgets/IWidget.h"
#include "gui/widgets/TNativeObjectRoot.h"

namespace Vantor::GUI {

/// The half of every native widget that does not depend on the platform: it keeps each value and
/// hands changes on to the view, if there is one. Widgets derive from CWidget, not from this.
class CWidgetRoot : public TNativeObjectRoot<IWidget> {
public:
    void SetEnabled(bool isEnabled) override;
    void SetVisible(bool isVisible) override;
    bool IsShown() const override;
    bool IsTransparent() const override;
    void SetOpacity(float opacity) override;
    void SetFocus(bool hasFocus) override;

    void SetPosition(const Core::C2DPoint& position) override;
    void Move(const Core::C2DVector& offset) override;
    Core::C2DPoint GetPosition() const override;
    Core::C2DPoint GetPositionInParent() const override { return GetPosition(); }
    // The parent of a native widget is itself a native view, so the position in the containing
    // view is the one in the parent.
    Core::C2DPoint GetAbsolutePosition() const override { return GetPositionInParent(); }
    Core::C2DPoint GetScreenPosition() const override;
    void SetSize(const Core::C2DSize& size) override;
    Core::C2DSize GetSize() const override;
    Core::C2DSize GetClientSize() const override { return GetSize(); }
    Core::C2DRectangle GetClientRect() const override;

    NativeHandle GetWindow() const override;
    IWidget* GetParent() const override;
    void SetParent(IWidget* parent) override;
    std::unique_ptr<Containers::I2WaysIterator<IWidget>> CreateChildIterator() const override;
    void BringToFront() override;
    void PlaceAbove(IWidget* sibling) override;
    Core::IEventProvider& GetWindowChangedEvent() const override { return windowChangedEvent_; }

    bool HitTest(const Core::C2DPoint& point) const override;
    // Just stores the flag: no event is fired and the view is not told.
    void SetMouseEnabled(bool isEnabled) override { isMouseEnabled_ = isEnabled; }
    bool IsMouseEnabled() const override { return isMouseEnabled_; }
    void SetFocusOnMouseOver(bool takesFocus) override { isFocusOnMouseOver_ = takesFocus; }
    bool IsFocusOnMouseOver() const override { return isFocusOnMouseOver_; }
    bool IsMouseOver() const override { return isMouseOver_; }
    Core::IEventProvider& GetMouseOverEvent() const override { return mouseOverEvent_; }
    /// Only light widgets fire it.
    PointEvent& GetPointEvent() const override { return pointEvent_; }
    void SetCursor(const ICursor* cursor) override;
    // Stays the widget's. The next SetCursor deletes the object, so the pointer must not be kept.
    const ICursor* GetCursor() const override { return cursor_.get(); }

protected:
    CWidgetRoot() = default;

    // To be changed before mouseOverEvent_ is fired, or listeners that ask IsMouseOver get the old
    // answer.
    bool isMouseOver_ = false;
    // The events are mutable because const getters hand them out for connecting.
    mutable Core::CEventProvider mouseOverEvent_;
    mutable Core::CEventProvider windowChangedEvent_;

private:
    bool isMouseEnabled_ = true;
    bool isFocusOnMouseOver_ = false;
    // The widget's own clone, so the caller may delete the cursor given to SetCursor.
    std::unique_ptr<ICursor> cursor_;
    mutable Core::TArgEventProvider<const Core::C2DPoint&> pointEvent_;
};

} // namespace Vantor::GUI
