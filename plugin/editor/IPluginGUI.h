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
/// `Open`, `Close` and `SetVisible` belong to the host's user-interface thread, all else to any
/// thread.
class IPluginGUI : public virtual Serialization::ISerializable {
public:
    /// Copies the record; null drops every link to the plug-in. May be called again at any time.
    virtual void Connect(const IPluginGUIConnections* connections) = 0;

    /// Shows the editor in the host's view, or moves it there. False when no skin could be loaded.
    virtual bool Open(id parentView) = 0;
    virtual void Close() = 0;
    virtual void SetVisible(bool isVisible) = 0;
    virtual Core::C2DSize GetSize() const = 0;
    /// The editor's own view; null while it is closed.
    virtual id GetNativeHandle() const = 0;

    virtual Core::IEventProvider& GetSizeChangedEvent() const = 0;
    /// What the editor would store changed.
    virtual Core::IEventProvider& GetStateChangedEvent() const = 0;

    // Around the loading of a state, so that half of it drives nothing.
    virtual void BeginStateLoad() = 0;
    virtual void EndStateLoad() = 0;
};

} // namespace Vantor::Audio::Plugin
