#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "datamodel/TICaptureObjectWrapper.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TListener.h"

#include <functional>

namespace Vantor::DataModel {

/// The events through which an owner tells of the wrapped property. Each may be null.
struct COwnerEvents {
    COwnerEvents() = default;
    /// For the usual owner, which has no gestures.
    COwnerEvents(Core::IEventProvider& valueChanged) : valueChanged(&valueChanged) {}
    COwnerEvents(Core::IEventProvider* valueChanged, Core::IEventProvider* beginCapture,
                 Core::IEventProvider* endCapture)
        : valueChanged(valueChanged), beginCapture(beginCapture), endCapture(endCapture) {}

    Core::IEventProvider* valueChanged = nullptr;
    Core::IEventProvider* beginCapture = nullptr;
    Core::IEventProvider* endCapture = nullptr;
};

/// Shows a property of any object, its owner, as a read-only capture object. Keeps no value: every
/// read asks the owner, and without one gives the default of the description. The functions of
/// WrapValue.h make wrappers from member functions.
///
/// The owner outlives the wrapper unless that is disconnected first. Listeners run on the thread
/// that fires the owner's events; for an owner on another thread, put a timer proxy in front.
template <typename T, typename InfoInterface, typename Info>
class TConstCaptureValueWrapper : public virtual TIConstCaptureObjectWrapper<T, InfoInterface> {
public:
    /// An empty getter stands for no owner.
    TConstCaptureValueWrapper(const InfoInterface& info, std::function<T()> getter,
                              const COwnerEvents& events);
    ~TConstCaptureValueWrapper() override;

    /// Forgets the owner for good, and an open gesture with it. Fires nothing.
    void Disconnect() override;

    const Info& GetInfo() const override { return info_; }
    Info& GetInfo() { return info_; }
    T GetValue() const override;
    bool IsCaptured() const override { return isCaptured_; }

    Core::IEventProvider& GetValueChangedEvent() const override { return valueChangedEvent_; }
    Core::IEventProvider& GetBeginCaptureEvent() const override { return beginCaptureEvent_; }
    Core::IEventProvider& GetEndCaptureEvent() const override { return endCaptureEvent_; }

protected:
    const COwnerEvents& GetOwnerEvents() const { return ownerEvents_; }
    void OnValueChanged();
    void OnBeginCapture();
    void OnEndCapture();

private:
    using Listener = Core::TListener<TConstCaptureValueWrapper>;

    void ListenTo(const COwnerEvents& events);

    Info info_;
    std::function<T()> getter_;
    COwnerEvents ownerEvents_;
    bool isCaptured_ = false;
    mutable Core::CEventProvider valueChangedEvent_;
    mutable Core::CEventProvider beginCaptureEvent_;
    mutable Core::CEventProvider endCaptureEvent_;
    Listener valueListener_{this, &TConstCaptureValueWrapper::OnValueChanged};
    Listener beginListener_{this, &TConstCaptureValueWrapper::OnBeginCapture};
    Listener endListener_{this, &TConstCaptureValueWrapper::OnEndCapture};
};

using CConstParamWrapper =
    TConstCaptureValueWrapper<double, Objects::IConstParamInfo, Objects::CParamInfo>;
using CConstStringWrapper =
    TConstCaptureValueWrapper<const char*, Objects::IConstStringInfo, Objects::CStringInfo>;

extern template class TConstCaptureValueWrapper<double, Objects::IConstParamInfo,
                                                Objects::CParamInfo>;
extern template class TConstCaptureValueWrapper<const char*, Objects::IConstStringInfo,
                                                Objects::CStringInfo>;

/// Lets a number of the owner be driven like a parameter. Every value reaches the setter, whatever
/// the range of the description. What the owner does not announce, the wrapper announces itself:
/// each write, and its own gestures.
class CParamWrapper : public CConstParamWrapper,
                      public virtual TICaptureObjectWrapper<double, Objects::IConstParamInfo> {
public:
    CParamWrapper(const Objects::IConstParamInfo& info, std::function<double()> getter,
                  std::function<void(double)> setter, const COwnerEvents& events);
    ~CParamWrapper() override;

    /// Passes gestures on to the owner.
    void SetCaptureMembers(std::function<void()> begin, std::function<void()> end);

    void Disconnect() override;
    void SetValue(double value) override;
    void BeginCapture() override;
    void EndCapture() override;

private:
    std::function<void(double)> setter_;
    std::function<void()> beginCapture_;
    std::function<void()> endCapture_;
    bool isConnected_ = true;
};

} // namespace Vantor::DataModel
