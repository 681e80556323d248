#pragma once

#include "foundation/Core/IRefreshTime.h"

namespace Vantor::DataModel {

/// Lets the owner of a proxy decide when it renews its copy of the source's value.
class IProxyValueUpdate {
public:
    /// Takes over a change of the source that is still pending.
    virtual void Refresh() = 0;
    /// While disabled, changes stay pending. No refresh is running any more when this returns.
    virtual void SetRefreshEnabled(bool isEnabled) = 0;
    virtual ~IProxyValueUpdate() = default;
};

// A proxy stands in for a capture object that other threads change. Const is the read-only
// interface of that object, Interface the writable one.

template <typename Const>
class TIConstCaptureObjectProxy : public virtual Const, public virtual IProxyValueUpdate {};

template <typename Const, typename Interface>
class TICaptureObjectProxy : public virtual TIConstCaptureObjectProxy<Const>,
                             public virtual Interface {};

/// A proxy that looks at its source periodically.
template <typename Const>
class TIConstCaptureObjectTimerProxy : public virtual TIConstCaptureObjectProxy<Const>,
                                       public virtual Core::IRefreshTime {};

template <typename Const, typename Interface>
class TICaptureObjectTimerProxy : public virtual TIConstCaptureObjectTimerProxy<Const>,
                                  public virtual TICaptureObjectProxy<Const, Interface> {};

} // namespace Vantor::DataModel
