#pragma once

#include "datamodel/TICaptureValue.h"

namespace Vantor::DataModel {

/// An observable value that describes itself. Widgets, links, proxies and hosts bind to this
/// interface; datamodel/Objects/captured/ICaptureObjects.h names its instances.
template <typename T, typename Info>
class TIConstCaptureObject : public virtual TIConstCaptureValue<T> {
public:
    virtual const Info& GetInfo() const = 0;
};

template <typename T, typename Info>
class TICaptureObject : public virtual TIConstCaptureObject<T, Info>,
                        public virtual TICaptureValue<T> {};

} // namespace Vantor::DataModel
