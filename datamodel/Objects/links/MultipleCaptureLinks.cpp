#include "datamodel/Objects/links/MultipleCaptureLinks.h"

#include "foundation/Core/CCharString.h"
#include "math/TFunctionsOperation.h"

namespace Vantor::DataModel::Objects {

CMultipleCaptureCurveLink::CMultipleCaptureCurveLink() {
    SetOperation(Math::TFunctionsOperation<Math::FunctionsLibrary::Sum>());
}

CMultipleCaptureCurveLink::~CMultipleCaptureCurveLink() = default;

void CMultipleCaptureCurveLink::SetOperation(const Math::TNFunctionsAggregate& prototype) {
    operation_.reset(prototype.Clone());
    operation_->SetCount(0);
    UpdateForSettings();
}

void CMultipleCaptureCurveLink::Update(const IConstCaptureCurve*) {
    const std::unique_ptr<Math::TNFunctionsAggregate> merged(operation_->Clone());
    ForEachSource([&](const IConstCaptureCurve& source) {
        merged->SetCount(merged->GetCount() + 1);
        merged->SetFunctionAt(merged->GetCount() - 1, source.GetValue().Clone());
    });
    ForEachDestination([&](ICaptureCurve& destination) {
        if (!IsSource(&destination)) destination.SetValue(*merged);
    });
}

void CMultipleCaptureStringLink::SetSeparator(const char* separator) {
    separator = Core::OrEmpty(separator);
    if (separator_ == separator) return;
    separator_ = separator;
    UpdateForSettings();
}

void CMultipleCaptureStringLink::Update(const IConstCaptureString*) {
    std::string joined;
    const char* separator = "";
    ForEachSource([&](const IConstCaptureString& source) {
        joined.append(separator).append(source.GetValue());
        separator = separator_.c_str();
    });
    ForEachDestination([&](ICaptureString& destination) { destination.SetValue(joined.c_str()); });
}

} // namespace Vantor::DataModel::Objects
