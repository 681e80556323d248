#pragma once

#include "SkinEngine/model/CSkinModelExposure.h"
#include "SkinEngine/model/ISkinModel.h"
#include "SkinEngine/model/collections/CItemBudget.h"
#include "SkinEngine/parser/objects/CDynamicObjectsDictionary.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TListener.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::DataModel {
class IProxyValueUpdate;
}

namespace Vantor::AppEngine {

class CSkinModelState;
struct CMissingObjects;

/// The model of a skin window, of a model file, or of one item of a collection. It starts empty and
/// disabled. Timers and invoker are those of its thread and outlive it.
class CSkinModel : public ISkinModel {
public:
    /// See state/CSkinModelState.h.
    using CState = CSkinModelState;

    /// The log, which may be null, hears of duplicate identifiers and failed lookups.
    CSkinModel(System::ITimerProvider* timers, System::IThreadInvoker* invoker,
               Core::IMessageLog* log);
    ~CSkinModel() override;

    /// Returns the previous one.
    Core::IMessageLog* SetMessageLog(Core::IMessageLog* log) { return objects_.SetMessageLog(log); }

    void CollectState(CState& state) const;
    /// Links are paused meanwhile. Unless the state is an increment, the persistent objects that it
    /// does not name return to their defaults. Values whose items or range come from links follow
    /// when the model is enabled.
    void ApplyState(const CState& state, bool isIncremental);
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    /// A state that cannot be read resets the persistent objects.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    bool IsEnabled() const override { return isEnabled_; }
    void SetEnabled(bool isEnabled) override;
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

    ERest GetRest() const override { return rest_; }
    Core::IEventProvider& GetRestEvent() const override { return restEvent_; }

    const char* GetName() const override { return name_; }
    void SetName(const char* name) override { name_ = name; }

    Objects::ICaptureParam& GetMissingParam() override;
    Objects::ICaptureCurve& GetMissingCurve() override;
    Objects::ICaptureString& GetMissingString() override;
    Objects::ICaptureSurface& GetMissingSurface() override;
    Objects::IConstAction& GetMissingAction() override;

    System::ITimerProvider* GetTimerProvider() const override { return timers_; }
    System::IThreadInvoker* GetThreadInvoker() const override { return invoker_; }

    // clang-format off
    bool AddParam(const char*, Objects::CCaptureParam*, int, bool) override;
    bool AddParam(const char*, Objects::ICaptureParam*, int, bool) override;
    bool AddParam(const char*, Objects::IConstCaptureParam*, int, bool) override;
    bool AddCurve(const char*, Objects::ICaptureCurve*, int, bool) override;
    bool AddCurve(const char*, Objects::IConstCaptureCurve*, int, bool) override;
    bool AddString(const char*, Objects::ICaptureString*, int, bool) override;
    bool AddString(const char*, Objects::IConstCaptureString*, int, bool) override;
    bool AddSurface(const char*, Objects::ICaptureSurface*, int, bool) override;
    bool AddSurface(const char*, Objects::IConstCaptureSurface*, int, bool) override;
    bool AddCustomProperty(const char*, Objects::ICaptureCustomProperty*, int, bool) override;
    bool AddCustomProperty(const char*, Objects::IConstCaptureCustomProperty*, int, bool) override;
    bool AddAction(const char*, Objects::IConstAction*, bool) override;
    bool AddAction(const char*, Objects::IConstActionWrapper*, int, bool) override;
    bool AddCollection(const char*, DataModel::IConstCollection*, bool) override;
    bool AddCollection(const char*, DataModel::ICollection*, bool) override;
    // clang-format on

    void AddDisconnectAndPause(DataModel::IDisconnectAndPause* link, bool owned) override;
    void AddDisconnect(Core::IDisconnect* object, bool owned) override;
    void AddDependent(const char* id, std::weak_ptr<Core::IDisconnect> dependent) override;
    void AddOwnedObject(Core::IDestroy* object) override { owned_.emplace_back(object); }

    ISkinModelExposure& GetExposure() override { return exposure_; }
    CItemBudget& GetItemBudget() override { return itemBudget_; }
    void SetRefreshEnabled(bool isEnabled) override;
    bool MakePersistent(const char* id, bool isTracked) override;
    bool Expose(const char* id) override;

    ISkinDynamicObjectsDictionary& GetObjects() override { return objects_; }
    ISkinDynamicObjectsDictionary& GetExposedObjects() override { return exposedObjects_; }
    ISkinDynamicObjectsDictionary& GetPersistentObjects() override { return persistentObjects_; }
    void RemoveObject(const char* id) override;

    Core::IEventProvider& GetStateChangedEvent() const override { return stateChangedEvent_; }
    Core::IEventProvider& GetTrackedStateChangedEvent() const override { return trackedEvent_; }

    void DisconnectAll() override;
    void Clear() override;

private:
    /// Passes on the changes of one persistent object.
    struct CStateListeners {
        explicit CStateListeners(CSkinModel* model)
            : any(model, &CSkinModel::NotifyStateChanged),
              tracked(model, &CSkinModel::NotifyTrackedStateChanged) {}

        Core::TListener<CSkinModel> any;
        Core::TListener<CSkinModel> tracked;
    };

    template <typename Object>
    bool Add(const char* id, Object* object, int flags, bool owned);
    template <typename Object>
    void Keep(Object* object, bool isInUse, bool owned);
    template <typename Object>
    void Own(Object* object);
    template <typename Info>
    bool AddRangeParams(const char* id, Info& info, int flags);

    CMissingObjects& GetMissingObjects();
    void DisconnectDependents(const std::string& id);
    void ResumeLinks();
    void PauseLinks(bool isPaused);
    void SetRest(ERest rest);
    void ApplyUntaken();
    void NotifyStateChanged() { stateChangedEvent_.Notify(); }
    void NotifyTrackedStateChanged() { trackedEvent_.Notify(); }

    System::ITimerProvider* timers_;
    System::IThreadInvoker* invoker_;
    Core::CCharString name_;
    bool isEnabled_ = false;
    CSkinModelExposure exposure_;
    CItemBudget itemBudget_;
    std::unique_ptr<CMissingObjects> missingObjects_; // made when first needed

    // The first owns the entries of all three, but not the objects behind them.
    CDynamicObjectsDictionary objects_;
    CDynamicObjectsDictionary exposedObjects_;
    CDynamicObjectsDictionary persistentObjects_;

    std::unique_ptr<CState> untaken_; // of the state that was applied, until the links resume

    std::vector<DataModel::IDisconnectAndPause*> links_;
    ERest rest_ = ERest::OwnLinks;
    mutable Core::CEventProvider restEvent_;
    std::vector<Core::IDisconnect*> connected_;
    std::vector<DataModel::IProxyValueUpdate*> proxies_;
    std::vector<std::unique_ptr<Core::IDestroy>> owned_;
    std::map<std::string, CStateListeners> stateListeners_;
    std::map<std::string, std::vector<std::weak_ptr<Core::IDisconnect>>> dependents_;

    mutable Core::CEventProvider stateChangedEvent_;
    mutable Core::CEventProvider trackedEvent_;
    mutable Core::CEventProvider enabledChangedEvent_;
};

} // namespace Vantor::AppEngine
