/*
 * Combines the sources of a link into one value and writes it to the destinations, for curves and
 * for strings. Both updates rebuild the result from the sources instead of changing the previous
 * one, and ask a CChangeStep, by the size of the result, before they write. A new operation or
 * separator ends in UpdateForSettings.
 */
#include "datamodel/Objects/links/MultipleCaptureLinks.h"

#include "foundation/Core/CCharString.h"
#include "math/CFunctionSize.h"
#include "math/TFunctionsOperation.h"

namespace Vantor::DataModel::Objects {

namespace {

/// A joined text that is linked back into its sources grows with every change.
constexpr std::size_t kMaxJoinedLength = 1 << 20;

} // namespace

CMultipleCaptureCurveLink::CMultipleCaptureCurveLink() {
    SetOperation(Math::TFunctionsOperation<Math::FunctionsLibrary::Sum>());
}

CMultipleCaptureCurveLink::~CMultipleCaptureCurveLink() = default;

void CMultipleCaptureCurveLink::SetOperation(const Math::TNFunctionsAggregate& prototype) {
    // Clearing the count right after cloning keeps the kind of operation without the prototype's
    // functions. Update relies on that zero, as it appends to a clone from index 0.
    operation_.reset(prototype.Clone());
    operation_->SetCount(0);
    UpdateForSettings();
}

void CMultipleCaptureCurveLink::Update(const IConstCaptureCurve*) {
    // Sizes are added up before anything is cloned, so a refused result costs no copies.
    Math::CFunctionSize size;
    ForEachSource([&](const IConstCaptureCurve& source) { size.Add(source.GetValue()); });
    CChangeStep step;
    if (!step.Spend(size)) return;

    const std::unique_ptr<Math::TNFunctionsAggregate> merged(operation_->Clone());
    ForEachSource([&](const IConstCaptureCurve& source) {
        merged->SetCount(merged->GetCount() + 1);
        merged->SetFunctionAt(merged->GetCount() - 1, source.GetValue().Clone());
    });
    ForEachDestination([&](ICaptureCurve& destination) {
        if (step.Spend(size) && !IsSource(&destination)) destination.SetValue(*merged);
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
        // Appending stops once the limit is passed but leaves the length above it, so the check
        // below refuses the text instead of writing a cut one.
        if (joined.size() <= kMaxJoinedLength) joined.append(separator).append(source.GetValue());
        separator = separator_.c_str();
    });
    CChangeStep step;
    if (!step.Spend(joined.size()) || joined.size() > kMaxJoinedLength) return step.Refuse();
    ForEachDestination([&](ICaptureString& destination) {
        if (step.Spend(joined.size())) destination.SetValue(joined.c_str());
    });
}

} // namespace Vantor::DataModel::Objects
