#include "datamodel/proxies/TCaptureValueMTProxy.h"

#include "datamodel/Objects/descriptions/CCurveInfo.h"
#include "datamodel/Objects/descriptions/CCustomPropertyInfo.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"
#include "datamodel/proxies/TProxyChannel.h"

namespace Vantor::DataModel {

using namespace Objects;

namespace {

// The class that holds a copy of each kind of description.
template <typename Info>
struct TInfoClass;
// clang-format off
template <> struct TInfoClass<IConstParamInfo> { using Type = CParamInfo; };
template <> struct TInfoClass<IConstStringInfo> { using Type = CStringInfo; };
template <> struct TInfoClass<IConstCurveInfo> { using Type = CCurveInfo; };
template <> struct TInfoClass<IConstSurfaceInfo> { using Type = CSurfaceInfo; };
template <> struct TInfoClass<IConstCustomPropertyInfo> { using Type = CCustomPropertyInfo; };
// clang-format on

} // namespace

template <typename T, typename Info>
TConstCaptureValueMTProxy<T, Info>::TConstCaptureValueMTProxy(
    const TIConstCaptureObject<T, Info>* source, System::IThreadInvoker* targetInvoker,
    System::IThreadInvoker* sourceInvoker)
    : channel_(std::make_shared<TProxyChannel<T, Info>>(*this, targetInvoker, sourceInvoker)),
      isPolled_(!targetInvoker) {
    System::InvokeAndWait(*sourceInvoker, [&] {
        info_ = std::make_unique<typename TInfoClass<Info>::Type>(source->GetInfo());
        value_.Set(source->GetValue());
        if (!isPolled_ && source->IsCaptured()) this->capture_.BeginCapture();
        channel_->Connect(*source);
    });
}

template <typename T, typename Info>
TConstCaptureValueMTProxy<T, Info>::~TConstCaptureValueMTProxy() {
    channel_->Close();
}

template <typename T, typename Info>
std::weak_ptr<Core::IDisconnect> TConstCaptureValueMTProxy<T, Info>::GetSourceSide() const {
    return channel_;
}

template <typename T, typename Info>
void TConstCaptureValueMTProxy<T, Info>::Disconnect() {
    channel_->Close();
}

template <typename T, typename Info>
T TConstCaptureValueMTProxy<T, Info>::GetValue() const {
    if (isPolled_) TakePendingValue();
    return value_.Get();
}

template <typename T, typename Info>
bool TConstCaptureValueMTProxy<T, Info>::TakePendingValue() const {
    const auto pending = isRefreshEnabled_ ? channel_->TakePendingValue() : nullptr;
    return pending && value_.Set(pending->Get());
}

template <typename T, typename Info>
void TConstCaptureValueMTProxy<T, Info>::Refresh() {
    if (TakePendingValue()) this->NotifyValueChanged();
}

template <typename T, typename Info>
void TConstCaptureValueMTProxy<T, Info>::SetRefreshEnabled(bool isEnabled) {
    isRefreshEnabled_ = isEnabled;
    if (isEnabled) channel_->RequestRefresh();
}

template <typename T, typename Info>
TCaptureValueMTProxy<T, Info>::TCaptureValueMTProxy(TICaptureObject<T, Info>* source,
                                                    System::IThreadInvoker* targetInvoker,
                                                    System::IThreadInvoker* sourceInvoker)
    : TConstCaptureValueMTProxy<T, Info>(source, targetInvoker, sourceInvoker), source_(source) {}

template <typename T, typename Info>
void TCaptureValueMTProxy<T, Info>::SetValue(T value) {
    if constexpr (std::is_pointer_v<T>) value = Core::OrEmpty(value);
    this->channel_->Write(source_, value);
    if (this->value_.Set(value)) this->NotifyValueChanged();
}

template <typename T, typename Info>
void TCaptureValueMTProxy<T, Info>::BeginCapture() {
    this->channel_->SetCaptured(source_, true);
    this->capture_.BeginCapture();
}

template <typename T, typename Info>
void TCaptureValueMTProxy<T, Info>::EndCapture() {
    this->channel_->SetCaptured(source_, false);
    this->capture_.EndCapture();
}

template class TConstCaptureValueMTProxy<double, IConstParamInfo>;
template class TConstCaptureValueMTProxy<const char*, IConstStringInfo>;
template class TConstCaptureValueMTProxy<const Math::IFunction&, IConstCurveInfo>;
template class TConstCaptureValueMTProxy<const Math::IBinaryFunction&, IConstSurfaceInfo>;
template class TConstCaptureValueMTProxy<const IDynamicPropertyValue&, IConstCustomPropertyInfo>;

template class TCaptureValueMTProxy<double, IConstParamInfo>;
template class TCaptureValueMTProxy<const char*, IConstStringInfo>;
template class TCaptureValueMTProxy<const Math::IFunction&, IConstCurveInfo>;
template class TCaptureValueMTProxy<const Math::IBinaryFunction&, IConstSurfaceInfo>;
template class TCaptureValueMTProxy<const IDynamicPropertyValue&, IConstCustomPropertyInfo>;

} // namespace Vantor::DataModel
