#pragma once

#include "datamodel/Core/ICapture.h"
#include "foundation/Core/values/TValueFactory.h"

namespace Vantor::DataModel {

// The capture interfaces of values that another thread may replace at any time: instead of the
// value itself, a reader gets a copy of its own.
// datamodel/Objects/captured/ICaptureObjectFactories.h names the instances.

template <typename T>
class TIConstCaptureValueFactory : public virtual Core::TIConstValueFactory<T>,
                                   public virtual Core::IConstCapture {};

template <typename T>
class TICaptureValueFactory : public virtual Core::TIValueFactory<T>,
                              public virtual TIConstCaptureValueFactory<T>,
                              public virtual Core::ICapture {};

template <typename T, typename Info>
class TIConstCaptureObjectFactory : public virtual TIConstCaptureValueFactory<T> {
public:
    virtual const Info& GetInfo() const = 0;
};

template <typename T, typename Info>
class TICaptureObjectFactory : public virtual TIConstCaptureObjectFactory<T, Info>,
                               public virtual TICaptureValueFactory<T> {};

} // namespace Vantor::DataModel
