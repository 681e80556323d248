#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "gui/system/NativeHandle.h"

struct objc_class;
struct objc_selector;

namespace Vantor::GUI {

// Events live on the stack of the code that received the platform's message: they are valid for one
// call and are never kept.

enum class EModifierKey { Alt, Shift, Control };

enum class EMouseButton { Left, Right, Middle };

enum class EKeyCode {
    Character, ///< The event's GetChar tells which.
    Return,
    Space,
    Tab,
    Escape,
    Shift,
    Alt,
    Up,
    Down,
    Left,
    Right,
    PageUp,
    PageDown,
    Delete,
    Backspace,
    None,
};

/// The platform's message behind an event.
class INativeEvent {
public:
    /// Runs the implementation that this class has of the message. Its answer stays in the event.
    virtual void CallDefault(objc_class* superclass) const = 0;
    virtual NativeHandle GetReceiver() const = 0;
    virtual const objc_selector* GetSelector() const = 0;
    virtual NativeHandle GetNSEvent() const = 0;
    /// The point or the rectangle of a message that has one, else null.
    virtual const void* GetArguments() const = 0;
    virtual ~INativeEvent() = default;
};

class IEvent {
public:
    /// An event that the toolkit made up has a message whose default handling does nothing.
    virtual const INativeEvent& GetNativeEvent() const = 0;
    virtual ~IEvent() = default;
};

class IPositionEvent : public virtual IEvent {
public:
    virtual Core::C2DPoint GetPosition() const = 0;
};

/// Its position is in the coordinates of the widget that receives it.
class IMouseEvent : public virtual IPositionEvent {
public:
    virtual bool IsModifierDown(EModifierKey key) const = 0;
    virtual bool IsButtonDown(EMouseButton button) const = 0;
    virtual bool IsAnyButtonDown() const = 0;
};

class IMouseWheelEvent : public virtual IEvent {
public:
    /// In steps of the wheel, with the platform's sign.
    virtual int GetDelta() const = 0;
    virtual bool IsModifierDown(EModifierKey key) const = 0;
};

class IKeyEvent : public virtual IEvent {
public:
    virtual EKeyCode GetKeyCode() const = 0;
    /// -1 when the key gives no single character.
    virtual int GetChar() const = 0;
    virtual bool IsModifierDown(EModifierKey key) const = 0;
    /// How many strokes the event stands for.
    virtual int GetRepeatCount() const = 0;
};

class ISizeEvent : public virtual IEvent {
public:
    virtual Core::C2DSize GetSize() const = 0;
};

class IEnableEvent : public virtual IEvent {
public:
    virtual bool IsEnabled() const = 0;
};

/// A native view or window has just been created.
class IWindowCreateEvent : public virtual IEvent {};

/// Hands a message back to the platform, for what it does when nobody wants it.
class IWindowProc {
public:
    virtual void HandleNativeEvent(const INativeEvent& event) = 0;
    virtual ~IWindowProc() = default;
};

} // namespace Vantor::GUI
