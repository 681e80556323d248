/*
 * Binds widgets to model objects that are looked up by identifier after the skin has been read, so
 * an element may name an object that comes later in the file. The public functions all end in
 * Link, which queues the connection with the model factory and leaves the way back with the UI.
 * Targets are captured by reference and must live until their unbinding has run.
 */
#include "SkinEngine/ui/builder/Links.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "datamodel/Controls/CParamViewerConfig.h"

namespace Vantor::AppEngine {

using Core::TIConnect;

namespace {

template <class Object>
void Link(CElement& element, const char* id, std::function<void(Object&)> bind,
          const std::function<void()>& unbind) {
    // The factory and the UI both get the same unbind, so it has to bear being run twice.
    element.GetModelFactory().QueueConnect<Object>(id, std::move(bind), unbind);
    element.GetUI().AddDisconnectCommand(unbind);
}

template <class Object>
void Link(CElement& element, const std::string& attribute, TIConnect<Object>& target,
          std::type_identity_t<Object>& standIn) {
    Link<Object>(
        element, element.GetText(attribute), [&target](Object& object) { target.Connect(object); },
        [&target, &standIn] { target.Connect(standIn); });
}

} // namespace

void LinkParam(CElement& element, TIConnect<Objects::ICaptureParam>& target,
               const std::string& prefix) {
    // A prefix of "min_" makes this min_param_id.
    Link(element, prefix + "param_id", target, element.GetModel().GetMissingParam());
}

void LinkConstParam(CElement& element, TIConnect<Objects::IConstCaptureParam>& target,
                    const std::string& prefix) {
    Link(element, prefix + "param_id", target, element.GetModel().GetMissingParam());
}

void LinkParamInfo(CElement& element, DataModel::Controls::CParamViewerConfig& target,
                   const std::string& prefix) {
    const Objects::IConstParamInfo& standIn = element.GetModel().GetMissingParam().GetInfo();
    Link<Objects::IConstParamInfo>(
        element, element.GetText(prefix + "param_info_id"),
        [&target](const Objects::IConstParamInfo& info) { target.SetParamInfo(info); },
        [&target, &standIn] { target.SetParamInfo(standIn); });
}

void LinkString(CElement& element, TIConnect<Objects::ICaptureString>& target,
                const std::string& prefix) {
    Link(element, prefix + "string_id", target, element.GetModel().GetMissingString());
}

void LinkConstString(CElement& element, TIConnect<Objects::IConstCaptureString>& target,
                     const std::string& prefix) {
    Link(element, prefix + "string_id", target, element.GetModel().GetMissingString());
}

void LinkCurve(CElement& element, TIConnect<Objects::IConstCaptureCurve>& target,
               const std::string& prefix) {
    Link(element, prefix + "curve_id", target, element.GetModel().GetMissingCurve());
}

void LinkSurface(CElement& element, TIConnect<Objects::IConstCaptureSurface>& target) {
    Link(element, "surface_id", target, element.GetModel().GetMissingSurface());
}

void LinkAction(CElement& element, TIConnect<Objects::IConstAction>& target) {
    // With both attributes present "action" wins; with neither, "action_id" is looked up.
    Link(element, element.Has("action") ? "action" : "action_id", target,
         element.GetModel().GetMissingAction());
}

void LinkAction(CElement& element, const char* id,
                std::function<void(Objects::IConstAction*)> bind) {
    // Each lambda has its own copy of bind, so state that both calls share must be held by
    // reference or pointer.
    Link<Objects::IConstAction>(
        element, id, [bind](Objects::IConstAction& action) { bind(&action); },
        [bind] { bind(nullptr); });
}

} // namespace Vantor::AppEngine
