#pragma once

#include "gui/widgets/IChildCreate.h"
#include "gui/widgets/IObject.h"
#include "gui/widgets/ISystemObject.h"

namespace Vantor::GUI {

class CDefaultButtonManager;

/// A top-level window. Its position is that of its frame, from the top-left corner of the main
/// screen; its size includes the title bar.
class IWindow : public virtual IObject, public virtual ISystemObject {
public:
    /// Null before the creation.
    virtual NativeHandle GetNativeHandle() const = 0;
    /// For as long as the native window lives.
    virtual void SetAlwaysOnTop() = 0;
    /// The user closed the window with its close button.
    virtual Core::IEventProvider& GetClosedEvent() const = 0;
    /// The native window was moved or resized.
    virtual Core::IEventProvider& GetGeometryEvent() const = 0;

    virtual void SetTitle(const char* title) = 0;
    /// Never null.
    virtual const char* GetTitle() const = 0;

    /// The widget of the native window's content view; null without a native window.
    virtual IWidget* GetContentWidget() const = 0;
    /// From now on the window follows the widget's size.
    virtual void SetContentWidget(IWidget* widget, bool isOwned) = 0;

    virtual CDefaultButtonManager& GetDefaultButtonManager() = 0;
    virtual void SetCloseOnEscape(bool closesOnEscape) = 0;
    /// The window closes with its owner, a native window. Null: none.
    virtual void SetOwner(NativeHandle owner) = 0;
};

class ICreatableWindow : public virtual IWindow, public virtual IChildCreate {
public:
    /// The owner is a native window or null.
    virtual bool Create(NativeHandle owner) = 0;
};

/// Null for a window that is not one of the toolkit's.
IWindow* GetIWindowOfNativeWindow(NativeHandle window);

} // namespace Vantor::GUI
