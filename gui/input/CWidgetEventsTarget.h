#pragma once

#include "gui/input/Targets.h"

namespace Vantor::GUI {

/// The base of a widget or window that wants some of its notifications: it overrides those, and the
/// others go to the next target, which must outlive this one.
class CWidgetEventsTarget : public virtual IWidgetEventsTarget {
public:
    explicit CWidgetEventsTarget(IWidgetEventsTarget& next) : next_(next) {}
    CWidgetEventsTarget(const CWidgetEventsTarget&) = delete;
    CWidgetEventsTarget& operator=(const CWidgetEventsTarget&) = delete;

    void OnSize(const ISizeEvent& event) override { next_.OnSize(event); }
    void OnMove(const IPositionEvent& event) override { next_.OnMove(event); }
    void OnEnable(const IEnableEvent& event) override { next_.OnEnable(event); }
    void OnPaint() override { next_.OnPaint(); }
    bool OnCreate(const IWindowCreateEvent& event) override { return next_.OnCreate(event); }
    void OnDestroy(const IEvent& event) override { next_.OnDestroy(event); }
    void OnNativeEvent(const IEvent& event) override { next_.OnNativeEvent(event); }

private:
    IWidgetEventsTarget& next_;
};

} // namespace Vantor::GUI
