#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/events/IEventProvider.h"

namespace Vantor::System {
class IThreadInvoker;
class ITimerProvider;
} // namespace Vantor::System

namespace Vantor::GUI {

/// An object with a native part, which may come and go while the object lives.
class ISystemObject {
public:
    virtual void DestroyNative() = 0;
    /// The native part goes away. Not fired by the object's destructor.
    virtual Core::IEventProvider& GetDestroyEvent() const = 0;
    virtual bool IsCreated() const = 0;
    virtual Core::C2DSize GetClientSize() const = 0;
    virtual Core::C2DRectangle GetClientRect() const = 0;
    /// Never null. Its timers tick on the thread that created the native part, and rest while there
    /// is none: then any one thread may use and delete the object.
    virtual System::ITimerProvider* GetTimerProvider() = 0;
    /// Never null; the only way to the object from another thread. It refuses calls while there is
    /// no native part.
    virtual System::IThreadInvoker* GetThreadInvoker() = 0;
    /// The object itself is being destroyed: listeners may disconnect from its events, no more.
    virtual Core::IEventProvider& GetDeleteEvent() const = 0;
    virtual ~ISystemObject() = default;
};

} // namespace Vantor::GUI
