#pragma once

#include "foundation/Core/IMessageLog.h"

namespace Vantor::AppEngine {

class ISkinModel;

/// Builds every object of a model file and enables the model, on whose thread it is called. After a
/// failure the model holds what could be built. Unknown and duplicate identifiers are reported to
/// the model's own log.
bool LoadSkinModel(const char* path, ISkinModel& model, Core::IMessageLog* log);

} // namespace Vantor::AppEngine
