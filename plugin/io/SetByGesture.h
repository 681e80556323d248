#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"

namespace Vantor::Audio::Plugin {

/// Sets a parameter as if somebody had moved its knob, so that the host can record the change.
inline void SetByGesture(DataModel::Objects::ICaptureParam& param, double value) {
    param.BeginCapture();
    param.SetValue(value);
    param.EndCapture();
}

} // namespace Vantor::Audio::Plugin
