#pragma once

#include "SkinEngine/model/ISkinModelExposure.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/values/IEnable.h"
#include "foundation/Serialization/ISerializable.h"

#include <memory>

namespace Vantor::Core {
class IDestroy;
class IDisconnect;
} // namespace Vantor::Core

namespace Vantor::System {
class IThreadInvoker;
class ITimerProvider;
} // namespace Vantor::System

namespace Vantor::DataModel {
class ICollection;
class IConstCollection;
class IDisconnectAndPause;
} // namespace Vantor::DataModel

namespace Vantor::DataModel::Objects {
class CCaptureParam;
class IConstAction;
class IConstActionWrapper;
} // namespace Vantor::DataModel::Objects

namespace Vantor::AppEngine {

class CItemBudget;
class ISkinDynamicObjectsDictionary;

namespace Objects = DataModel::Objects;

/// The named objects of a skin or model file, which widgets, links and formulas bind to. While it
/// is disabled, its links are paused. It lives on the thread of its invoker and takes no lock.
class ISkinModel : public virtual Serialization::ISerializable, public virtual Core::IEnable {
public:
    /// What stands before the identifiers of its exposed objects in other models.
    virtual const char* GetName() const = 0;
    virtual void SetName(const char* name) = 0;

    // What widgets are bound to when their identifier names nothing.
    virtual Objects::ICaptureParam& GetMissingParam() = 0;
    virtual Objects::ICaptureCurve& GetMissingCurve() = 0;
    virtual Objects::ICaptureString& GetMissingString() = 0;
    virtual Objects::ICaptureSurface& GetMissingSurface() = 0;
    virtual Objects::IConstAction& GetMissingAction() = 0;

    /// What rests while a state is applied: the links of this model only, or for a moment also
    /// those of collections' items, which have models of their own.
    enum class ERest { None, OwnLinks, AllLinks };
    virtual ERest GetRest() const = 0;
    virtual Core::IEventProvider& GetRestEvent() const = 0;

    virtual System::ITimerProvider* GetTimerProvider() const = 0;
    virtual System::IThreadInvoker* GetThreadInvoker() const = 0;

    // Each registers an object, and the objects derived from it, as far as the request flags ask
    // for them, and returns false when an identifier is taken. An owned object belongs to the model
    // even then; any other outlives its registration. An object is writable for the skin when it is
    // handed over as writable. Wrappers are disconnected with the model; proxies are refreshed by
    // it, and timer proxies offer their IRefreshTime. See AddSkinObject.h for a shorter way.

    /// The ".default", ".min" and ".max" of this kind of parameter alone can be written.
    virtual bool AddParam(const char* id, Objects::CCaptureParam* param, int flags, bool owned) = 0;
    virtual bool AddParam(const char* id, Objects::ICaptureParam* param, int flags, bool owned) = 0;
    virtual bool AddParam(const char* id, Objects::IConstCaptureParam* param, int flags,
                          bool owned) = 0;
    virtual bool AddCurve(const char* id, Objects::ICaptureCurve* curve, int flags, bool owned) = 0;
    virtual bool AddCurve(const char* id, Objects::IConstCaptureCurve* curve, int flags,
                          bool owned) = 0;
    virtual bool AddString(const char* id, Objects::ICaptureString* string, int flags,
                           bool owned) = 0;
    virtual bool AddString(const char* id, Objects::IConstCaptureString* string, int flags,
                           bool owned) = 0;
    virtual bool AddSurface(const char* id, Objects::ICaptureSurface* surface, int flags,
                            bool owned) = 0;
    virtual bool AddSurface(const char* id, Objects::IConstCaptureSurface* surface, int flags,
                            bool owned) = 0;
    virtual bool AddCustomProperty(const char* id, Objects::ICaptureCustomProperty* property,
                                   int flags, bool owned) = 0;
    virtual bool AddCustomProperty(const char* id, Objects::IConstCaptureCustomProperty* property,
                                   int flags, bool owned) = 0;
    /// Leaves a borrowed action connected, for the next skin.
    virtual bool AddAction(const char* id, Objects::IConstAction* action, bool owned) = 0;
    virtual bool AddAction(const char* id, Objects::IConstActionWrapper* action, int flags,
                           bool owned) = 0;
    virtual bool AddCollection(const char* id, DataModel::IConstCollection* collection,
                               bool owned) = 0;
    virtual bool AddCollection(const char* id, DataModel::ICollection* collection, bool owned) = 0;

    // For objects without a name.
    virtual void AddDisconnectAndPause(DataModel::IDisconnectAndPause* link, bool owned) = 0;
    virtual void AddDisconnect(Core::IDisconnect* object, bool owned) = 0;
    /// For a listener of a named object that belongs to somebody else: if it is still there when
    /// the object is removed or the model disconnected, it is disconnected too.
    virtual void AddDependent(const char* id, std::weak_ptr<Core::IDisconnect> dependent) = 0;
    /// Owned objects are deleted by Clear, the newest first.
    virtual void AddOwnedObject(Core::IDestroy* object) = 0;

    virtual ISkinModelExposure& GetExposure() = 0;
    /// Pays for the items of all collections that are registered here, however deep they nest.
    virtual CItemBudget& GetItemBudget() = 0;

    /// Stops and resumes the deliveries of all proxies.
    virtual void SetRefreshEnabled(bool isEnabled) = 0;

    /// Makes the object part of the state. False when it is unknown or is so already.
    virtual bool MakePersistent(const char* id, bool isTracked) = 0;
    /// Offers the object to other models. False when it is unknown or is offered already.
    virtual bool Expose(const char* id) = 0;

    // FindSkinObject searches these.
    virtual ISkinDynamicObjectsDictionary& GetObjects() = 0;
    virtual ISkinDynamicObjectsDictionary& GetExposedObjects() = 0;
    virtual ISkinDynamicObjectsDictionary& GetPersistentObjects() = 0;

    /// Frees the identifier. The object stays alive, and those derived from it stay registered.
    virtual void RemoveObject(const char* id) = 0;

    /// Fires for every change of a persistent object.
    virtual Core::IEventProvider& GetStateChangedEvent() const = 0;
    /// Fires behind that one when the object is tracked.
    virtual Core::IEventProvider& GetTrackedStateChangedEvent() const = 0;

    /// Disables the model and ends every binding of its objects, which stay registered.
    virtual void DisconnectAll() = 0;
    /// Disconnects, then forgets all objects and deletes the owned ones.
    virtual void Clear() = 0;
};

} // namespace Vantor::AppEngine
