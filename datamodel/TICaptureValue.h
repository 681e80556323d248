#pragma once

#include "datamodel/Core/ICapture.h"
#include "foundation/Core/values/IValue.h"

namespace Vantor::DataModel {

/// An observable value with its edit gesture, without a description.
template <typename T>
class TIConstCaptureValue : public virtual Core::TIConstValue<T>,
                            public virtual Core::IConstCapture {};

template <typename T>
class TICaptureValue : public virtual Core::TIValue<T>,
                       public virtual TIConstCaptureValue<T>,
                       public virtual Core::ICapture {};

} // namespace Vantor::DataModel
