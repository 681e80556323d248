#pragma once

#include "datamodel/Objects/captured/CAction.h"
#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "datamodel/Objects/captured/CCaptureSurface.h"

namespace Vantor::AppEngine {

/// Harmless stand-ins, named "?", for objects that a skin names and its model does not have.
struct CMissingObjects {
    CMissingObjects();

    DataModel::Objects::CCaptureParam param;
    DataModel::Objects::CCaptureCurve curve;
    DataModel::Objects::CCaptureSurface surface;
    DataModel::Objects::CCaptureString string;
    DataModel::Objects::CAction action{nullptr, false};
};

} // namespace Vantor::AppEngine
