#pragma once

#include "SkinEngine/model/factory/CPrefixedAttributes.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "foundation/Core/IRefreshTime.h"

#include <span>

// The inside of the model factory. Each family of elements has a table in a file of its own.

namespace Vantor::AppEngine {

class CModelElement;

inline constexpr const char* kFormula = "formula";

struct CElementKind {
    const char* tag;
    void (*build)(CModelElement&);
    /// The attributes that name other objects, one or a list, with ";" between them.
    const char* sources = nullptr;
    /// The properties that `build` offers, listed alike. A request for one is a request for the
    /// object.
    const char* properties = nullptr;
    /// Whatever else the pre-parse has to do.
    void (*request)(CModelElement&) = nullptr;
};

std::span<const CElementKind> GetObjectElements();
std::span<const CElementKind> GetLinkElements();
std::span<const CElementKind> GetActionElements();
std::span<const CElementKind> GetCollectionElements();
void RegisterCollectionEnds(CSkinModelFactory& factory, bool isPreParse);

void RegisterElementRequests(CSkinModelFactory& factory);
void RegisterElementBuilders(CSkinModelFactory& factory);

/// One element while its open handler runs, with the steps that the kinds share. A step that fails
/// fails the element, and the others still run.
class CModelElement : public CPrefixedAttributes {
public:
    CModelElement(CSkinModelFactory& factory, const CElementKind& kind,
                  const CSkinModelFactory::Attributes& attributes)
        : CPrefixedAttributes(attributes), factory_(factory), kind_(kind) {}

    CSkinModelFactory& GetFactory() const { return factory_; }
    ISkinModel& GetModel() const { return factory_.GetModel(); }
    const CSkinModelFactory::Attributes& GetAttributes() const { return attributes_; }
    /// Empty when there is none.
    const char* GetId() const { return Core::OrEmpty(Get("id")); }

    bool IsSound() const { return isSound_; }
    void Check(bool isSound) { isSound_ &= isSound; }
    void Fail(std::initializer_list<const char*> message);

    /// Formulas and lists of sources take far more than their text: the parse pays for that.
    void PayForTexts() const;
    /// The pre-parse of the element.
    void Request();
    /// Fails without an identifier.
    bool RequireId();
    /// Fails unless every attribute that names a source is there.
    bool RequireSources();

    /// What is wanted of the Object that the element stands for; 0 when it need not be built.
    template <class Object>
    int GetRequest() const {
        const int flags = AppEngine::GetRequest<Object>(factory_.GetRequests(), GetId());
        return IsPropertyRequested() ? flags | kRequestObject : flags;
    }

    /// Hands the object to the model, which keeps it alive whatever comes of its identifier.
    template <class Object>
    Object& Add(std::unique_ptr<Object> object) {
        Object& added = *object;
        Check(AddSkinObject(GetModel(), GetId(), std::move(object), GetRequest<Object>()));
        ListAsPersistentOrExposed();
        return added;
    }
    void ListAsPersistentOrExposed();

    template <class Make>
    void Offer(const char* property, Make make) {
        Check(factory_.OfferProperty(attributes_, property, make));
    }
    void SetupEnabled(Core::IEnable& object) {
        Check(factory_.SetupEnabledParam(object, attributes_));
    }
    void SetupReverse(DataModel::IReverse& object) {
        Check(factory_.SetupReverseParam(object, attributes_));
    }
    /// Duration and refresh time; offers the latter.
    template <class Object>
    void SetupTimes(Object& object, std::optional<int> defaultDuration = {}) {
        const int duration = GetInteger("duration_ms").value_or(-1);
        if (duration != -1 || defaultDuration)
            object.SetDuration(duration != -1 ? duration : *defaultDuration);
        SetupRefreshTime(object);
    }

    template <class Info>
    void ReadObjectInfo(Info& info) const {
        info.SetName(Get("name"));
        info.SetComment(Get("comment"));
    }

private:
    bool IsPropertyRequested() const;
    void SetupRefreshTime(Core::IRefreshTime& object);

    CSkinModelFactory& factory_;
    const CElementKind& kind_;
    bool isSound_ = true;
};

} // namespace Vantor::AppEngine
