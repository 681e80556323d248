/*
 * Adapts a custom widget to the graphics, mouse and keyboard interfaces of a light widget. Three
 * adapters hold a reference to the widget and ask it for its drawer or handler on every call, so
 * each of these may be null or change between calls. Mouse and key events go to the custom handler
 * first and on to the light widget's own target if it declines them. Focus events reach both.
 */
#include "SkinEngine/ui/custom/CCustomWidgetWrapper.h"

#include "graphics/drawers/C2DGraphicsBase.h"
#include "graphics/surfaces/IDrawSurface.h"

#include <algorithm>

namespace Vantor::AppEngine {

using namespace GUI;

namespace {

class CCustomWidgetGraphics : public Graphics::C2DGraphicsBase {
public:
    explicit CCustomWidgetGraphics(ICustomWidget& widget) : widget_(widget) {}

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) override {
        // The region is not used: the drawer gets the whole native context.
        if (auto* const drawer = widget_.GetDrawer()) drawer->Draw(surface.GetNativeContext());
    }

    bool HitTest(const Core::C2DPoint& point) const override {
        const auto* const drawer = widget_.GetDrawer();
        return drawer && drawer->HitTest(point.GetX(), point.GetY());
    }

    bool IsTransparent() const override {
        const auto* const drawer = widget_.GetDrawer();
        // Without a drawer nothing is painted here, so the widget counts as transparent and what
        // lies behind it has to be drawn.
        return !drawer || drawer->IsTransparent();
    }

    void SetSize(const Core::C2DSize& size) override {
        if (auto* const drawer = widget_.GetDrawer()) {
            // The drawer never sees a negative size: -5 by 20 arrives as 0 by 20. The base class
            // below gets the size as it came.
            drawer->SetWidth(std::max(size.GetWidth(), 0));
            drawer->SetHeight(std::max(size.GetHeight(), 0));
        }
        C2DGraphicsBase::SetSize(size);
    }

private:
    ICustomWidget& widget_;
};

class CCustomWidgetMouseHandler : public IMouseTarget {
public:
    CCustomWidgetMouseHandler(ICustomWidget& widget, IMouseTarget& next)
        : widget_(widget), next_(next) {}

    void OnLeftButtonDown(const IMouseEvent& event) override {
        Offer(event, &Handler::OnLeftButtonDown, &IMouseTarget::OnLeftButtonDown);
    }
    void OnLeftButtonUp(const IMouseEvent& event) override {
        Offer(event, &Handler::OnLeftButtonUp, &IMouseTarget::OnLeftButtonUp);
    }
    void OnLeftClick(const IMouseEvent& event) override {
        Offer(event, &Handler::OnLeftClick, &IMouseTarget::OnLeftClick);
    }
    void OnLeftDoubleClick(const IMouseEvent& event) override {
        Offer(event, &Handler::OnLeftDoubleClick, &IMouseTarget::OnLeftDoubleClick);
    }
    void OnRightButtonDown(const IMouseEvent& event) override {
        Offer(event, &Handler::OnRightButtonDown, &IMouseTarget::OnRightButtonDown);
    }
    void OnRightButtonUp(const IMouseEvent& event) override {
        Offer(event, &Handler::OnRightButtonUp, &IMouseTarget::OnRightButtonUp);
    }
    void OnRightClick(const IMouseEvent& event) override {
        Offer(event, &Handler::OnRightClick, &IMouseTarget::OnRightClick);
    }
    void OnRightDoubleClick(const IMouseEvent& event) override {
        Offer(event, &Handler::OnRightDoubleClick, &IMouseTarget::OnRightDoubleClick);
    }
    void OnMouseEnter(const IMouseEvent& event) override {
        Offer(event, &Handler::OnMouseEnter, &IMouseTarget::OnMouseEnter);
    }
    void OnMouseMove(const IMouseEvent& event) override {
        Offer(event, &Handler::OnMouseMove, &IMouseTarget::OnMouseMove);
    }
    void OnMouseHover(const IMouseEvent& event) override {
        Offer(event, &Handler::OnMouseHover, &IMouseTarget::OnMouseHover);
    }
    void OnMouseLeave(const IEvent& event) override {
        Offer(event, &Handler::OnMouseLeave, &IMouseTarget::OnMouseLeave);
    }
    void OnMouseDrag(const IMouseEvent& event) override {
        Offer(event, &Handler::OnMouseDrag, &IMouseTarget::OnMouseDrag);
    }
    void OnMouseWheel(const IMouseWheelEvent& event) override {
        Offer(event, &Handler::OnMouseWheel, &IMouseTarget::OnMouseWheel);
    }

private:
    using Handler = ICustomWidgetMouseHandler;

    // The one rule for all mouse events: the handler's method runs first, and the next target gets
    // the event if there is no handler or it returns false. Event is a parameter because leaving
    // and the wheel have event types of their own. The two member pointers must name the same
    // event, or a declined one would turn into another.
    template <class Event>
    void Offer(const Event& event, bool (Handler::*handle)(const Event&),
               void (IMouseTarget::*passOn)(const Event&)) {
        Handler* const handler = widget_.GetMouseHandler();
        if (!handler || !(handler->*handle)(event)) (next_.*passOn)(event);
    }

    ICustomWidget& widget_;
    IMouseTarget& next_;
};

class CCustomWidgetKeyboardHandler : public CKeyboardTarget {
public:
    CCustomWidgetKeyboardHandler(ICustomWidget& widget, IKeyboardTarget& next)
        : CKeyboardTarget(&next), widget_(widget) {}

    void OnKeyDown(const IKeyEvent& event) override {
        auto* const handler = widget_.GetKeyboardHandler();
        // A key that the handler has used stops here; otherwise the base class takes it, which was
        // built on the next target.
        if (!handler || !handler->OnKeyDown(event)) CKeyboardTarget::OnKeyDown(event);
    }

    void OnKeyUp(const IKeyEvent& event) override {
        auto* const handler = widget_.GetKeyboardHandler();
        if (!handler || !handler->OnKeyUp(event)) CKeyboardTarget::OnKeyUp(event);
    }

    bool AcceptsKey(const IKeyEvent& event) override {
        auto* const handler = widget_.GetKeyboardHandler();
        // Unlike a key press, this is not passed on when the answer is false: a handler, if there
        // is one, decides alone.
        return handler ? handler->AcceptsKey(event) : CKeyboardTarget::AcceptsKey(event);
    }

    void OnSetFocus(const IEvent& event) override {
        // The result does not matter here. The light widget has to learn of each change of focus
        // too, whatever the handler does with it.
        if (auto* const handler = widget_.GetKeyboardHandler()) handler->OnSetFocus(event);
        CKeyboardTarget::OnSetFocus(event);
    }

    void OnKillFocus(const IEvent& event) override {
        if (auto* const handler = widget_.GetKeyboardHandler()) handler->OnKillFocus(event);
        CKeyboardTarget::OnKillFocus(event);
    }

private:
    ICustomWidget& widget_;
};

} // namespace

// The widget must not be null, as it is dereferenced for the adapters. The targets are asked for
// with the name of the base class: the overrides of this class would dereference mouse_ and
// keyboard_ before they are set, and an adapter needs the base's target, not itself, as the next
// one.
CCustomWidgetWrapper::CCustomWidgetWrapper(std::unique_ptr<ICustomWidget> widget)
    : widget_(std::move(widget)), graphics_(std::make_unique<CCustomWidgetGraphics>(*widget_)),
      mouse_(std::make_unique<CCustomWidgetMouseHandler>(*widget_, CLightWidget::GetMouseTarget())),
      keyboard_(std::make_unique<CCustomWidgetKeyboardHandler>(*widget_,
                                                               CLightWidget::GetKeyboardTarget())) {
    // Only now, since GetGraphics() returns graphics_, which has to exist first.
    ConnectGraphics();
}

CCustomWidgetWrapper::~CCustomWidgetWrapper() {
    // Done in the body, while graphics_ is still alive; the members are destroyed before the base
    // class's destructor runs.
    DisconnectGraphics();
}

void CCustomWidgetWrapper::InvalidateRect(int x, int y, int width, int height) {
    // The braces build a rectangle, which selects the base class's overload and not this one
    // again.
    InvalidateRect({Core::C2DPoint(x, y), Core::C2DSize(width, height)});
}

} // namespace Vantor::AppEngine
