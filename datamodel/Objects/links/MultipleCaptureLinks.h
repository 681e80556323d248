#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/TMultipleCaptureObjectLink.h"

#include <memory>
#include <string>

namespace Vantor::Math {
class TNFunctionsAggregate;
}

namespace Vantor::DataModel::Objects {

/// Sets curves to the sum, or another operation, of the source curves. A curve that is a source too
/// is not written: it would grow with every change. Nothing is written when the result would be
/// too large, as it becomes where other links close such a circle.
class CMultipleCaptureCurveLink
    : public TMultipleCaptureObjectLink<IConstCaptureCurve, ICaptureCurve> {
public:
    CMultipleCaptureCurveLink();
    ~CMultipleCaptureCurveLink() override;

    /// Takes over what the prototype does, not its functions.
    void SetOperation(const Math::TNFunctionsAggregate& prototype);

protected:
    void Update(const IConstCaptureCurve* changed) override;

private:
    std::unique_ptr<Math::TNFunctionsAggregate> operation_; // of no functions
};

/// Sets strings to the source texts, one behind the other, unless that makes over a megabyte.
class CMultipleCaptureStringLink
    : public TMultipleCaptureObjectLink<IConstCaptureString, ICaptureString> {
public:
    /// Stands between two texts. Null: nothing does.
    void SetSeparator(const char* separator);

protected:
    void Update(const IConstCaptureString* changed) override;

private:
    std::string separator_;
};

} // namespace Vantor::DataModel::Objects
