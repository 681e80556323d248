/*
 * Presents an owner's property as a value or parameter, through functions for access and events
 * for news. Changes go out through the setter and come back through the owner's events to the
 * On... methods, which notify the wrapper's own listeners. Where the owner lacks an event, the
 * wrapper calls these methods itself. Disconnect cuts the ties to the owner, while the wrapper
 * itself can still be used.
 */
#include "SkinEngine/wrappers/TCaptureValueWrapper.h"

#include "datamodel/CChangeStep.h"
#include "datamodel/Objects/descriptions/DefaultValues.h"

#include <utility>

namespace Vantor::DataModel {

template <typename T, typename InfoInterface, typename Info>
TConstCaptureValueWrapper<T, InfoInterface, Info>::TConstCaptureValueWrapper(
    const InfoInterface& info, std::function<T()> getter, const COwnerEvents& events)
    : info_(info), getter_(std::move(getter)) {
    ListenTo(events);
}

template <typename T, typename InfoInterface, typename Info>
TConstCaptureValueWrapper<T, InfoInterface, Info>::~TConstCaptureValueWrapper() = default;

template <typename T, typename InfoInterface, typename Info>
void TConstCaptureValueWrapper<T, InfoInterface, Info>::Disconnect() {
    // Empty events detach all three listeners. The capture flag is then cleared without an end
    // event.
    ListenTo({});
    getter_ = nullptr;
    isCaptured_ = false;
}

template <typename T, typename InfoInterface, typename Info>
T TConstCaptureValueWrapper<T, InfoInterface, Info>::GetValue() const {
    // After Disconnect, or without a getter, the description's default stands in for the value.
    return getter_ ? getter_() : Objects::GetDefaultValue(info_);
}

template <typename T, typename InfoInterface, typename Info>
void TConstCaptureValueWrapper<T, InfoInterface, Info>::ListenTo(const COwnerEvents& events) {
    ownerEvents_ = events;
    beginListener_.ListenTo(events.beginCapture);
    endListener_.ListenTo(events.endCapture);
    valueListener_.ListenTo(events.valueChanged);
}

template <typename T, typename InfoInterface, typename Info>
void TConstCaptureValueWrapper<T, InfoInterface, Info>::OnValueChanged() {
    valueChangedEvent_.Notify();
}

template <typename T, typename InfoInterface, typename Info>
void TConstCaptureValueWrapper<T, InfoInterface, Info>::OnBeginCapture() {
    // Set before the event, so that a listener that asks already sees the new state.
    isCaptured_ = true;
    beginCaptureEvent_.Notify();
}

template <typename T, typename InfoInterface, typename Info>
void TConstCaptureValueWrapper<T, InfoInterface, Info>::OnEndCapture() {
    isCaptured_ = false;
    endCaptureEvent_.Notify();
}

// The member bodies are in this source file, so each combination in use must be instantiated here.
template class TConstCaptureValueWrapper<double, Objects::IConstParamInfo, Objects::CParamInfo>;
template class TConstCaptureValueWrapper<const char*, Objects::IConstStringInfo,
                                         Objects::CStringInfo>;

CParamWrapper::CParamWrapper(const Objects::IConstParamInfo& info, std::function<double()> getter,
                             std::function<void(double)> setter, const COwnerEvents& events)
    : CConstParamWrapper(info, std::move(getter), events), setter_(std::move(setter)) {}

CParamWrapper::~CParamWrapper() = default;

void CParamWrapper::SetCaptureMembers(std::function<void()> begin, std::function<void()> end) {
    beginCapture_ = std::move(begin);
    endCapture_ = std::move(end);
}

// The setter stays: it may be what led here, and still be running.
void CParamWrapper::Disconnect() {
    // The base drops the getter and events; the flag then keeps the setter and capture functions
    // from being called.
    CConstParamWrapper::Disconnect();
    isConnected_ = false;
}

// A setting may lead to the next one without any event: enabling a link writes its target.
void CParamWrapper::SetValue(double value) {
    CChangeStep step;
    // Ends a chain of settings that lead to one another once the step can no longer be spent; the
    // value is then dropped.
    if (!step.Spend()) return;
    if (isConnected_ && setter_) setter_(value);
    // With an owner's event the news arrives through the listener, and a call here would report it
    // twice. After Disconnect there is no such event, so listeners are notified though nothing was
    // set.
    if (!GetOwnerEvents().valueChanged) OnValueChanged();
}

void CParamWrapper::BeginCapture() {
    if (isConnected_ && beginCapture_) beginCapture_();
    // The owner reports the capture only if it has both the function and the event. Looked up
    // after the call, because that may have disconnected the wrapper.
    const bool isLeftToOwner = beginCapture_ && GetOwnerEvents().beginCapture;
    if (!isLeftToOwner && !IsCaptured()) OnBeginCapture();
}

void CParamWrapper::EndCapture() {
    if (isConnected_ && endCapture_) endCapture_();
    const bool isLeftToOwner = endCapture_ && GetOwnerEvents().endCapture;
    // Without a capture there is nothing to report, for example when Disconnect came between begin
    // and end.
    if (!isLeftToOwner && IsCaptured()) OnEndCapture();
}

} // namespace Vantor::DataModel
