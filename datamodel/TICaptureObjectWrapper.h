#pragma once

#include "datamodel/TICaptureObject.h"
#include "foundation/Core/IConnect.h"

namespace Vantor::DataModel {

/// A capture object whose value comes from other objects. Whoever keeps it disconnects it
/// before those objects die; from then on it holds no binding.
template <typename T, typename Info>
class TIConstCaptureObjectWrapper : public virtual Core::IDisconnect,
                                    public virtual TIConstCaptureObject<T, Info> {};

template <typename T, typename Info>
class TICaptureObjectWrapper : public virtual TIConstCaptureObjectWrapper<T, Info>,
                               public virtual TICaptureObject<T, Info> {};

} // namespace Vantor::DataModel
