#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/IConnect.h"

#include <functional>
#include <string>

namespace Vantor::DataModel::Controls {
class CParamViewerConfig;
}
namespace Vantor::DataModel::Objects {
class IConstAction;
}

namespace Vantor::AppEngine {

class CElement;

namespace Objects = DataModel::Objects;

// A widget is built on the model's stand-in, such as element.GetModel().GetMissingParam(). Each of
// these binds it to the object that an attribute names once the model is linked, and back to the
// stand-in before that object or the skin goes. An identifier that is absent, unknown or of another
// kind is reported then and fails the load. The prefix stands before the attribute's name.

/// "param_id"
void LinkParam(CElement& element, Core::TIConnect<Objects::ICaptureParam>& target,
               const std::string& prefix = "");
void LinkConstParam(CElement& element, Core::TIConnect<Objects::IConstCaptureParam>& target,
                    const std::string& prefix = "");
/// "param_info_id"
void LinkParamInfo(CElement& element, DataModel::Controls::CParamViewerConfig& target,
                   const std::string& prefix = "");
/// "string_id"
void LinkString(CElement& element, Core::TIConnect<Objects::ICaptureString>& target,
                const std::string& prefix = "");
void LinkConstString(CElement& element, Core::TIConnect<Objects::IConstCaptureString>& target,
                     const std::string& prefix = "");
/// "curve_id"
void LinkCurve(CElement& element, Core::TIConnect<Objects::IConstCaptureCurve>& target,
               const std::string& prefix = "");
/// "surface_id"
void LinkSurface(CElement& element, Core::TIConnect<Objects::IConstCaptureSurface>& target);
/// "action", or else "action_id"
void LinkAction(CElement& element, Core::TIConnect<Objects::IConstAction>& target);

/// For a target of another shape: `bind` gets the action of that identifier, and null to unbind.
void LinkAction(CElement& element, const char* id,
                std::function<void(Objects::IConstAction*)> bind);

} // namespace Vantor::AppEngine
