#pragma once

#include "gui/input/PlainEvents.h"
#include "gui/osx/events/Keys.h"
#include "gui/osx/events/NativeEvents.h"

namespace Vantor::GUI::Private {

// What the targets of widgets and windows get to see of the platform's messages.

template <class Interface>
class TOSXInputEvent : public virtual Interface {
public:
    explicit TOSXInputEvent(const COSXNativeNSEvent& message) : message_(message) {}

    const INativeEvent& GetNativeEvent() const override { return message_; }
    bool IsModifierDown(EModifierKey key) const override {
        return IsModifierKeyDown(key, GetNSEvent());
    }

protected:
    id GetNSEvent() const { return message_.GetNSEvent(); }

private:
    const COSXNativeNSEvent& message_;
};

class COSXMouseEvent : public TOSXInputEvent<IMouseEvent> {
public:
    /// The buttons that the widget knows to be down.
    struct CButtons {
        bool left = false;
        bool middle = false;
        bool right = false;
    };

    COSXMouseEvent(const COSXNativeNSEvent& message, CButtons buttons)
        : TOSXInputEvent(message), buttons_(buttons) {}

    Core::C2DPoint GetPosition() const override;
    bool IsButtonDown(EMouseButton button) const override;
    bool IsAnyButtonDown() const override;

private:
    CButtons buttons_;
};

class COSXMouseWheelEvent : public TOSXInputEvent<IMouseWheelEvent> {
public:
    using TOSXInputEvent::TOSXInputEvent;

    int GetDelta() const override;
};

class COSXKeyEvent : public TOSXInputEvent<IKeyEvent> {
public:
    using TOSXInputEvent::TOSXInputEvent;

    EKeyCode GetKeyCode() const override { return TranslateKeyEvent(GetNSEvent()); }
    int GetChar() const override { return GetCharacterOfKeyEvent(GetNSEvent()); }
    int GetRepeatCount() const override { return 1; }
};

/// Shift or Alt as a key of its own. The widget hands the message to the platform itself, once for
/// all keys that changed.
class COSXModifierKeyEvent : public TOSXInputEvent<IKeyEvent> {
public:
    COSXModifierKeyEvent(const COSXNativeNSEvent& message, EKeyCode key)
        : TOSXInputEvent(message), key_(key) {}

    const INativeEvent& GetNativeEvent() const override { return noMessage_; }
    EKeyCode GetKeyCode() const override { return key_; }
    int GetChar() const override { return -1; }
    int GetRepeatCount() const override { return 1; }

private:
    CDummyEvent noMessage_;
    EKeyCode key_;
};

class COSXPositionEvent : public TEventWithoutMessage<IPositionEvent> {
public:
    explicit COSXPositionEvent(const Core::C2DPoint& position) : position_(position) {}

    Core::C2DPoint GetPosition() const override { return position_; }

private:
    Core::C2DPoint position_;
};

/// The mouse without a button down.
class COSXFreeMouseEvent : public TEventWithoutMessage<IMouseEvent> {
public:
    explicit COSXFreeMouseEvent(const Core::C2DPoint& position) : position_(position) {}

    Core::C2DPoint GetPosition() const override { return position_; }
    bool IsModifierDown(EModifierKey) const override { return false; }
    bool IsButtonDown(EMouseButton) const override { return false; }
    bool IsAnyButtonDown() const override { return false; }

private:
    const Core::C2DPoint position_;
};

class COSXSizeEvent : public TEventWithoutMessage<ISizeEvent> {
public:
    explicit COSXSizeEvent(const Core::C2DSize& size) : size_(size) {}

    Core::C2DSize GetSize() const override { return size_; }

private:
    Core::C2DSize size_;
};

class COSXOpenEvent : public TEventWithoutMessage<IWindowCreateEvent> {
public:
    explicit COSXOpenEvent(const Core::C2DRectangle& rect) : rect_(rect) {}

    Core::C2DRectangle GetRect() const { return rect_; }

private:
    Core::C2DRectangle rect_;
};

class COSXEnableEvent : public virtual IEnableEvent {
public:
    explicit COSXEnableEvent(const COSXNativeBoolEvent& message) : message_(message) {}

    const INativeEvent& GetNativeEvent() const override { return message_; }
    bool IsEnabled() const override { return message_.GetValue(); }

private:
    const COSXNativeBoolEvent& message_;
};

} // namespace Vantor::GUI::Private
