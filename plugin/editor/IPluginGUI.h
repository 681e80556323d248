#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Serialization/ISerializable.h"

#include <objc/objc.h>

namespace Vantor::Core {
class IEventProvider;
}

namespace Vantor::Audio::Plugin {

class IPluginGUIConnections;

/// The editor of a plug-in instance. It lives as long as the instance, whether it is open or not,
/// and what it stores is part of the plug-in's state.
///
/// Its view belongs to the host's user-interface thread. Connecting, saving and loading are for any
/// thread.
class IPluginGUI : public virtual Serialization::ISerializable {
public:
    /// Copies the record; null drops every link to the plug-in. May be called again at any time.
    virtual void Connect(const IPluginGUIConnections* connections) = 0;

    /// Shows the editor in the host's view, or moves it there. It stays empty when no skin can be
    /// loaded.
    virtual bool Open(id parentView) = 0;
    virtual void Close() = 0;
    virtual void SetVisible(bool isVisible) = 0;
    /// In the host's view.
    virtual void SetRect(const Core::C2DRectangle& rectangle) = 0;
    virtual void Redraw() = 0;
    virtual Core::C2DSize GetSize() const = 0;
    /// Never null.
    virtual const char* GetSkinName() const = 0;
    /// Of the window around the editor, from 0 to 1.
    virtual double GetOpacity() const = 0;
    /// The editor's own view; null while it is closed.
    virtual id GetNativeHandle() const = 0;

    virtual Core::IEventProvider& GetSizeChangedEvent() const = 0;
    virtual Core::IEventProvider& GetOpacityChangedEvent() const = 0;
    /// What the editor would store changed.
    virtual Core::IEventProvider& GetStateChangedEvent() const = 0;
    /// The user has completed an edit of which the host has not heard, as it does of parameters.
    /// Fires on the editor's thread, with no lock held that saving or loading takes.
    virtual Core::IEventProvider& GetEditedEvent() const = 0;

    // Around the loading of a state, so that half of it drives nothing.
    virtual void BeginStateLoad() = 0;
    virtual void EndStateLoad() = 0;
    /// Before and after a state of the host's, which is no step of the user's: what is being
    /// dragged or typed comes to nothing, and the next step starts from the state that is there
    /// then.
    virtual void MakeWayForHost() = 0;
};

} // namespace Vantor::Audio::Plugin
