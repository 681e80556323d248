#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "foundation/Core/events/TArgEventProvider.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/Core/values/TValue.h"
#include "gui/input/ForwardingTargets.h"
#include "gui/light/ILightWidget.h"

#include <memory>
#include <utility>
#include <vector>

namespace Vantor::GUI {

/// The base of every light widget. A concrete one supplies a drawer (TLightWidget does that for
/// most) and, where it reacts to input, a mouse and a keyboard control; it overrides nothing else.
/// It belongs to its parent or to whoever made it, and may be deleted at any time, also by what a
/// click on it sets off: it leaves its parent, and no event reaches it afterwards.
class CLightWidget : public virtual ILightWidget {
public:
    using RectangleEvent = Core::TIArgEventProvider<const Core::C2DRectangle&>;

    CLightWidget(const CLightWidget&) = delete;
    CLightWidget& operator=(const CLightWidget&) = delete;
    ~CLightWidget() override;

    bool IsEnabled() const override { return isEnabled_; }
    void SetEnabled(bool isEnabled) override;
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }
    bool IsVisible() const override { return isVisible_; }
    void SetVisible(bool isVisible) override;
    /// Asks the root, but not the light ancestors.
    bool IsShown() const override;
    Core::IEventProvider& GetVisibleChangedEvent() const override { return visibleChangedEvent_; }
    float GetOpacity() const override { return opacity_; }
    void SetOpacity(float opacity) override;
    Core::IEventProvider& GetOpacityChangedEvent() const override { return opacityChangedEvent_; }
    bool IsTransparent() const override;
    const StateValue& GetStateValue() const override { return state_; }

    Core::C2DPoint GetPosition() const override { return position_; }
    void SetPosition(const Core::C2DPoint& position) override;
    void Move(const Core::C2DVector& offset) override;
    Core::C2DPoint GetAbsolutePosition() const override;
    Core::C2DPoint GetScreenPosition() const { return GetLightWidgetScreenPosition(*this); }
    Core::IEventProvider& GetGeometryEvent() const override { return geometryEvent_; }
    void NotifyGeometryRecursive() override;
    Core::C2DSize GetSize() const override;
    void SetSize(const Core::C2DSize& size) override { GetGraphics().SetSize(size); }
    Core::IEventProvider& GetSizeChangedEvent() const override { return sizeChangedEvent_; }
    /// The children are not asked.
    bool HitTest(const Core::C2DPoint& point) const override;

    IWidget* GetRoot() const override { return parent_ ? parent_->GetRoot() : root_; }
    IInputManager* GetInputManager() const override;
    void SetRoot(IWidget* root, IInputManager* inputManager) override;
    NativeHandle GetWindow() const override;
    ILightWidget* GetParent() const override { return parent_; }
    void SetParent(ILightWidget* parent, bool isOwned) override;
    void AddChild(ILightWidget* child, bool isOwned) override;
    bool RemoveChild(ILightWidget* child) override;
    void RemoveAllChildren() override;
    void BringToFront() override;
    void BringChildToFront(ILightWidget* child) override;
    std::span<const CChild> GetChildren() const override { return children_; }
    std::unique_ptr<Containers::I2WaysIterator<ILightWidget>> CreateChildIterator() override;

    void SetFocus(bool hasFocus) override;
    bool HasFocus() const override;
    Core::IEventProvider& GetFocusEvent() const override { return focusEvent_; }
    void SetFocusOnMouseOver(bool takesFocus) override;
    bool IsFocusOnMouseOver() const override { return takesFocusOnMouseOver_; }
    bool IsMouseOver() const override { return isMouseOver_; }
    Core::IEventProvider& GetMouseOverEvent() const override { return mouseOverEvent_; }
    void SetMouseEnabled(bool isEnabled) override { isMouseEnabled_ = isEnabled; }
    bool IsMouseEnabled() const override { return isMouseEnabled_; }
    PointEvent& GetPointEvent() const override { return pointEvent_; }
    InputEvent& GetInputEvent() const override { return inputEvent_; }
    Core::IEventProvider& GetDeleteEvent() const override { return deleteEvent_; }
    void SetCursor(const ICursor* cursor) override;
    const ICursor* GetCursor() const override { return cursor_.get(); }

    IKeyboardTarget& GetLightKeyboardTarget() override;
    IMouseTarget& GetLightMouseTarget() override;
    /// The widget's own controls. These here do nothing.
    virtual IKeyboardTarget& GetKeyboardTarget() { return idleKeyboardControl_; }
    virtual IMouseTarget& GetMouseTarget() { return idleMouseControl_; }

    void InvalidateRect(const Core::C2DRectangle& area) override;
    void Invalidate() override;
    Core::IEventProvider& GetInvalidatedEvent() const { return invalidatedEvent_; }
    RectangleEvent& GetInvalidatedRectEvent() const { return invalidatedRectEvent_; }
    Graphics::I2DGraphics& GetRecursiveGraphics() override;
    void SetCached(bool isCached) override;
    bool IsCached() const override;

protected:
    CLightWidget();

    /// For the constructor of a concrete widget, once the drawer exists, and for its destructor.
    void ConnectGraphics();
    void DisconnectGraphics();

private:
    class CLightKeyboardTarget;
    class CLightMouseTarget;
    class CRecursiveGraphics;

    void UpdateState();
    void OnGraphicsResized();
    std::vector<CChild>::iterator FindChild(const ILightWidget* child);
    void InvalidateInParent(Core::C2DRectangle area);

    std::vector<CChild> children_;
    ILightWidget* parent_ = nullptr;
    IWidget* root_ = nullptr; // these two of a top widget only
    IInputManager* inputManager_ = nullptr;

    bool isVisible_ = true;
    bool isEnabled_ = true;
    bool isMouseEnabled_ = true;
    bool isMouseOver_ = false;
    bool takesFocusOnMouseOver_ = false;
    Core::C2DPoint position_;
    Core::C2DSize lastSize_;
    float opacity_ = 1;
    Core::TValue<EWidgetState> state_{EWidgetState::Normal};
    std::unique_ptr<ICursor> cursor_;
    bool isBeingDestroyed_ = false; // the drawer has gone already
    Core::CLifeGuard life_;

    mutable Core::CEventProvider enabledChangedEvent_;
    mutable Core::CEventProvider visibleChangedEvent_;
    mutable Core::CEventProvider opacityChangedEvent_;
    mutable Core::CEventProvider geometryEvent_;
    mutable Core::CEventProvider sizeChangedEvent_;
    mutable Core::CEventProvider focusEvent_;
    mutable Core::CEventProvider mouseOverEvent_;
    mutable Core::CEventProvider invalidatedEvent_;
    mutable Core::CEventProvider deleteEvent_;
    mutable Core::TArgEventProvider<const Core::C2DRectangle&> invalidatedRectEvent_;
    mutable Core::TArgEventProvider<const Core::C2DPoint&> pointEvent_;
    mutable Core::TArgEventProvider<const IEvent&> inputEvent_;

    CKeyboardTarget idleKeyboardControl_;
    CMouseTarget idleMouseControl_;
    const std::unique_ptr<CLightKeyboardTarget> lightKeyboardTarget_;
    const std::unique_ptr<CLightMouseTarget> lightMouseTarget_;
    const std::unique_ptr<CRecursiveGraphics> recursiveGraphics_;
    Core::TArgCommand<CLightWidget, const Core::C2DRectangle&> invalidateCommand_{
        this, &CLightWidget::InvalidateRect};
    Core::TCommand<CLightWidget> resizeCommand_{this, &CLightWidget::OnGraphicsResized};
};

/// A light widget with its drawer inside, which gets the constructor's arguments. Not for a drawer
/// that needs a member of the derived widget: that is built later and dies earlier.
template <class Drawer>
class TLightWidget : public CLightWidget {
public:
    template <class... Arguments>
    explicit TLightWidget(Arguments&&... arguments)
        : drawer_(std::forward<Arguments>(arguments)...) {
        ConnectGraphics();
    }
    ~TLightWidget() override { DisconnectGraphics(); }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    Drawer& GetDrawer() { return drawer_; }
    const Drawer& GetDrawer() const { return drawer_; }

private:
    Drawer drawer_;
};

} // namespace Vantor::GUI
