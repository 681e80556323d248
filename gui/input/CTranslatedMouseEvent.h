#pragma once

#include "gui/input/Events.h"

namespace Vantor::GUI::Private {

/// Another mouse event in other coordinates. Lives on the stack for one delivery.
class CTranslatedMouseEvent : public IMouseEvent {
public:
    CTranslatedMouseEvent(const IMouseEvent& source, const Core::C2DVector& offset)
        : source_(source), offset_(offset) {}

    const INativeEvent& GetNativeEvent() const override { return source_.GetNativeEvent(); }
    Core::C2DPoint GetPosition() const override { return source_.GetPosition() += offset_; }
    bool IsModifierDown(EModifierKey key) const override { return source_.IsModifierDown(key); }
    bool IsButtonDown(EMouseButton button) const override { return source_.IsButtonDown(button); }
    bool IsAnyButtonDown() const override { return source_.IsAnyButtonDown(); }

private:
    const IMouseEvent& source_;
    const Core::C2DVector offset_;
};

} // namespace Vantor::GUI::Private
