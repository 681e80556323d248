// The elements that stand for an action of a registered type.

#include "SkinEngine/model/actions/AppModels.h"
#include "SkinEngine/model/actions/CCustomActionWrapper.h"
#include "SkinEngine/model/factory/CModelElement.h"

namespace Vantor::AppEngine {

using Containers::CNamedAttributes;

namespace {

/// The attributes as the factories of actions know them.
using Translate = CNamedAttributes (*)(const CModelElement&);

CNamedAttributes AsWritten(const CModelElement& element) {
    return CNamedAttributes(element.GetAttributes());
}

CNamedAttributes FromFunction(const CModelElement& element) {
    CNamedAttributes attributes = AsWritten(element);
    // The function's name takes the place of the type, so that the lookup of the action factory
    // works alike for both tags.
    attributes.SetValue("type", element.Get("function"));
    // Without arg_url, a url that the element itself has is passed on as written.
    if (const char* const url = element.Get("arg_url")) attributes.SetValue("url", url);
    return attributes;
}

std::unique_ptr<ICustomAction> Create(CModelElement& element, const CNamedAttributes& attributes) {
    const char* const type = attributes.GetValue("type");
    if (ICustomActionFactory* const factory = element.GetFactory().FindActionFactory(type))
        return factory->Create(attributes, element.GetFactory());
    element.Fail({type, ": unkown action type"});
    return nullptr;
}

template <Translate translate>
void RequestAction(CModelElement& element) {
    // The action is made only to learn which objects it will want, and is dropped at the end of
    // the pre-parse step. It goes through the same translation as the build, so both see the same
    // attributes.
    const std::unique_ptr<ICustomAction> action = Create(element, translate(element));
    if (!action) return;
    CPreProAppModel model(element.GetFactory());
    RequestObjectsOf(*action, model);
}

template <Translate translate>
void BuildAction(CModelElement& element) {
    const CNamedAttributes attributes = translate(element);
    std::unique_ptr<ICustomAction> made = Create(element, attributes);
    if (!made) return;
    if (!*element.GetId())
        return element.Fail(
            {"Cannot create action of type ", attributes.GetValue("type"), ": id field is empty."});
    // An action that nobody requested is dropped here without failing the element.
    if (element.GetRequest<CCustomActionWrapper>() == 0) return;

    CSkinModelFactory& factory = element.GetFactory();
    // Taken before the move below; the action stays at its address when the wrapper takes it over.
    ICustomAction& action = *made;
    auto owned = std::make_unique<CCustomActionWrapper>(std::move(made),
                                                        factory.GetModel().GetThreadInvoker());
    // Connecting is queued rather than done here. The captured references stay valid because the
    // wrapper owns the action, and Add hands the wrapper to the model, which keeps it alive even
    // if its identifier is refused.
    factory.QueueLink([&factory, &action, &wrapper = *owned] {
        CLinkAppModel model(factory, [&wrapper] { wrapper.DisconnectSoon(); });
        return ConnectWithLog(action, model, factory.GetLog());
    });
    auto& wrapper = element.Add(std::move(owned));
    element.SetupEnabled(wrapper);
    element.ReadObjectInfo(wrapper.GetInfo());
}

// No attributes are listed as sources: what an action refers to is asked of the action itself, by
// the request function at the end of each row.
constexpr CElementKind kKinds[] = {
    {"ACTION", BuildAction<AsWritten>, nullptr, "enabled", RequestAction<AsWritten>},
    {"FUNCTION_INVOKE_ACTION", BuildAction<FromFunction>, nullptr, "enabled",
     RequestAction<FromFunction>},
};

} // namespace

std::span<const CElementKind> GetActionElements() {
    return kKinds;
}

} // namespace Vantor::AppEngine
