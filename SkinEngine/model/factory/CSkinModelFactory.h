#pragma once

#include "SkinEngine/model/AddSkinObject.h"
#include "SkinEngine/model/FindSkinObject.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Core/TOwnership.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace Vantor::DataModel {
class IDisconnectAndPause;
class IReverse;
} // namespace Vantor::DataModel

namespace Vantor::DataModel::Objects {
class CParamValueToText;
}

namespace Vantor::AppEngine {

class CItemLifetime;
class CRecordedContent;
class CSkinCollectionBase;
class CSkinParser;
class ICustomActionFactory;
class ISkinCollectionItemFactory;

/// Builds the objects of a skin model from the elements of a skin or model file, in three stages:
/// the pre-parse requests every identifier that is named anywhere, the parse builds what is
/// requested, and LinkObjects binds the identifiers, so that their order in the file is free. The
/// interface of a skin is built in the same passes and shares the queue of links.
///
/// Borrows all it is given; nothing that it builds refers to it. Its handlers stay in the parser
/// until that is reset. Lives on the thread of the model.
class CSkinModelFactory {
public:
    using Attributes = Containers::IConstNamedAttributes;
    /// False fails the skin.
    using Link = std::function<bool()>;
    /// The stages of LinkObjects, in their order.
    enum class ELinkStage { CollectionSources, CollectionCounts, Objects };

    /// Registers the handlers of the parse. With a target, as for the item of a collection, the
    /// objects belong to the model but are requested, registered and looked up in the target.
    CSkinModelFactory(Core::IMessageLog* log, CSkinParser& parser, ISkinModel& model,
                      ISkinModel* target = nullptr);
    CSkinModelFactory(const CSkinModelFactory&) = delete;
    CSkinModelFactory& operator=(const CSkinModelFactory&) = delete;
    ~CSkinModelFactory();

    void SetTargetModel(ISkinModel* target) { target_ = target; }
    /// On at first.
    void SetEnableAfterLink(bool isEnabled) { isEnabledAfterLink_ = isEnabled; }
    /// False when the type is taken; an owned factory is then deleted.
    bool RegisterActionFactory(const char* type, ICustomActionFactory* factory, bool isOwned);
    ICustomActionFactory* FindActionFactory(const char* type) const;

    Core::IMessageLog* GetLog() const { return log_; }
    CSkinParser& GetParser() const { return parser_; }
    /// Where objects are added.
    ISkinModel& GetModel() const { return model_; }
    /// The target, or else the model.
    ISkinModel& GetOwnerModel() const { return target_ ? *target_ : model_; }
    ISkinModelExposure& GetRequests() const { return GetOwnerModel().GetExposure(); }
    ISkinDynamicObjectsDictionary& GetObjects() const { return GetOwnerModel().GetObjects(); }
    /// The variables that every pass starts with.
    Containers::CNamedAttributes& GetDefines() { return defines_; }

    // The passes over a model file.

    bool PreParse(const char* path);
    /// Lazily it builds what is requested, after a pre-parse unless one has run; else everything.
    bool Parse(const char* path, bool isLazy);

    // The steps of those passes, for files with another root. There, MODEL is optional and its end
    // does nothing: the root calls OnModelOpen and LinkObjects.

    void RegisterPreParseHandlers();
    void RegisterParseHandlers();
    void ApplyDefines();
    bool OnModelOpen(const Attributes& attributes);
    bool LinkObjects();
    /// Forgets what a pass that broke off has left.
    void Clean();

    // For the pre-parse.

    /// Requests the identifier in the attribute, if there is one.
    void RequestObjectAttribute(const Attributes& attributes, const char* name);

    // For the parse. A prefix goes before the names of the attribute and of the offered parameter.

    /// The element's "id", a dot and the name; empty without an id.
    static std::string GetPropertyId(const Attributes& attributes, const std::string& name);
    /// Adds the object that `make` returns as that property, if it is requested. False only when
    /// the identifier is taken.
    template <class Make>
    bool OfferProperty(const Attributes& attributes, const std::string& name, Make make) {
        const std::string id = GetPropertyId(attributes, name);
        using Object = typename decltype(make())::element_type;
        const int flags = id.empty() ? 0 : GetRequest<Object>(GetRequests(), id.c_str());
        return flags == 0 || AddSkinObject(model_, id.c_str(), make(), flags);
    }
    /// Enabled unless "enabled" is "false"; offers ".enabled".
    bool SetupEnabledParam(Core::IEnable& object, const Attributes& attributes,
                           const char* prefix = nullptr);
    /// Reversed when "reverse" is "true"; offers ".reverse".
    bool SetupReverseParam(DataModel::IReverse& object, const Attributes& attributes,
                           const char* prefix = nullptr);
    /// An attribute that is absent changes nothing. False, after a warning, for a format that is
    /// refused.
    bool ReadValueFormat(Objects::CParamValueToText& converter, const Attributes& attributes,
                         const char* prefix = nullptr) const;
    /// What the element, or else the model, sets for an object with a timer; 0 when neither does.
    int GetRefreshTime(const Attributes& attributes) const;

    /// The model takes it over. The list names the targets of a link that follows the user only,
    /// and is null for others.
    void AddLink(DataModel::IDisconnectAndPause* link, const char* userTargets);
    void AddPersistentObjectId(const char* id) { persistentIds_.emplace_back(id); }
    void AddExposedObjectId(const char* id) { exposedIds_.emplace_back(id); }

    // For the link step.

    void QueueLink(Link link, ELinkStage stage = ELinkStage::Objects);
    /// Has `connect` called with the object at link time; one that is not found is reported. A null
    /// identifier counts as the empty one. For `release` see WatchObject.
    template <class Interface, class Connect>
    void QueueConnect(const char* id, Connect connect, std::function<void()> release) {
        QueueLink([this, id = std::string(Core::OrEmpty(id)), connect, release] {
            Interface* const object = FindObject<Interface>(id.c_str(), release);
            if (object) connect(*object);
            return object != nullptr;
        });
    }
    /// FindSkinObject and WatchObject in one.
    template <class Interface>
    Interface* FindObject(const char* id, const std::function<void()>& release) {
        Interface* const object = FindSkinObject<Interface>(GetObjects(), id);
        if (object) WatchObject(id, release);
        return object;
    }
    /// The objects of a collection's items may go at any time. If this is one, `release` runs just
    /// before, unless the model has been disconnected by then.
    void WatchObject(const char* id, const std::function<void()>& release);

    // COLLECTION and FOREACH. The interface of a skin keeps the open handlers and closes them its
    // own way: StopRecording, then SetItemFactory.

    /// Starts the recording; the collection, which may be null, waits for its item factory.
    void StartRecording(CSkinCollectionBase* collection);
    /// Null when nothing was being recorded.
    std::unique_ptr<CRecordedContent> StopRecording();
    /// False, and the factory deleted, when no collection is waiting.
    bool SetItemFactory(std::unique_ptr<ISkinCollectionItemFactory> factory);

private:
    bool RunPass(const char* path);
    void ApplyRefreshTimes(const Attributes& attributes);
    void OfferAlive();
    bool ShareObjectsWithTarget();
    bool RunLinks(ELinkStage stage, const char* announcement);
    void StoreObjectsInformation();

    Core::IMessageLog* log_;
    CSkinParser& parser_;
    ISkinModel& model_;
    ISkinModel* target_;
    bool isEnabledAfterLink_ = true;
    bool isPreParsed_ = false;
    Containers::CNamedAttributes defines_;
    std::map<std::string, Core::TOwnership<ICustomActionFactory>> actionFactories_;

    // Of the running pass.
    Containers::CNamedAttributes refreshTimes_;
    std::map<ELinkStage, std::vector<Link>> links_;
    std::vector<std::string> persistentIds_;
    std::vector<std::string> exposedIds_;
    CSkinCollectionBase* pendingCollection_ = nullptr;
    const CItemLifetime* ownLifetime_ = nullptr;
};

} // namespace Vantor::AppEngine
