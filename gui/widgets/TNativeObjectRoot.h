#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TArgEventProvider.h"
#include "gui/input/Events.h"
#include "gui/widgets/IObject.h"

#include <algorithm>

namespace Vantor::GUI {

/// The state and the events that native widgets and windows have in common. The state outlasts the
/// native part, which is given it when it is created. Interface is IWidget or IWindow.
template <class Interface>
class TNativeObjectRoot : public virtual Interface, public virtual IWindowProc {
public:
    TNativeObjectRoot(const TNativeObjectRoot&) = delete;
    TNativeObjectRoot& operator=(const TNativeObjectRoot&) = delete;

    NativeHandle GetNativeHandle() const override { return handle_; }
    bool IsCreated() const override { return handle_ != nullptr; }
    bool IsEnabled() const override { return isEnabled_; }
    bool IsVisible() const override { return isVisible_; }
    float GetOpacity() const override { return opacity_; }

    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }
    Core::IEventProvider& GetVisibleChangedEvent() const override { return visibleChangedEvent_; }
    Core::IEventProvider& GetOpacityChangedEvent() const override { return opacityChangedEvent_; }
    Core::IEventProvider& GetSizeChangedEvent() const override { return sizeChangedEvent_; }
    Core::IEventProvider& GetGeometryEvent() const override { return geometryEvent_; }
    Core::IEventProvider& GetFocusEvent() const override { return focusEvent_; }
    Core::IEventProvider& GetDestroyEvent() const override { return destroyEvent_; }
    Core::IEventProvider& GetDeleteEvent() const override { return deleteEvent_; }
    IObject::InputEvent& GetInputEvent() const override { return inputEvent_; }

protected:
    TNativeObjectRoot() = default;

    /// What is no number counts as 0.
    static float LimitOpacity(float opacity) { return opacity > 0 ? std::min(opacity, 1.0f) : 0; }
    /// False when nothing changes.
    bool StoreOpacity(float opacity) {
        const float previous = opacity_;
        opacity_ = LimitOpacity(opacity);
        return opacity_ != previous;
    }

    NativeHandle handle_ = nullptr;
    bool isEnabled_ = true;
    bool isVisible_ = true;
    float opacity_ = 1;
    // The last that was set or read from the native part.
    mutable Core::C2DPoint position_;
    mutable Core::C2DSize size_;
    bool isNativeGoing_ = false; // and listeners are being told

    mutable Core::CEventProvider enabledChangedEvent_;
    mutable Core::CEventProvider visibleChangedEvent_;
    mutable Core::CEventProvider opacityChangedEvent_;
    mutable Core::CEventProvider sizeChangedEvent_;
    mutable Core::CEventProvider geometryEvent_;
    mutable Core::CEventProvider focusEvent_;
    mutable Core::CEventProvider destroyEvent_;
    mutable Core::CEventProvider deleteEvent_;
    mutable Core::TArgEventProvider<const IEvent&> inputEvent_;
};

} // namespace Vantor::GUI
