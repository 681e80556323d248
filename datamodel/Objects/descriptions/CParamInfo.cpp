/*
 * Keeps a parameter's description and tells listeners when it changes. Type and limits are held
 * twice, here and in the built-in linear mapper, so each setter updates both before it notifies.
 * The mapper in use is either that built-in one or a separate object; copies get clones of the
 * source's converter and mapper.
 */
#include "datamodel/Objects/descriptions/CParamInfo.h"

#include "datamodel/Objects/texts/CParamValueToText.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

namespace {

// The caller owns the result. Whole types show no decimals, others two: 2.5 appears as 2.50.
const IParamValueToText* NewDefaultConverter(int type) {
    return new CParamValueToText(IsWhole(type) ? "%.0f" : "%.2f", false, "{value}");
}

// Nothing differs from what is not a number, so that such a value is never taken for a change.
bool Differs(double a, double b) {
    return std::islessgreater(a, b);
}

} // namespace

// The built-in mapper is a member, so it is held as not owned; otherwise it would be deleted as if
// it had been allocated alone. A converter is owned in either case.
CParamInfo::CParamInfo(int type, const char* name, const char* unit, const char* comment,
                       const IParamValueToText* converter, double min, double max,
                       double defaultValue, const IParamPositionMapper* mapper)
    : type_(type), name_(name), unit_(unit), comment_(comment), min_(min), max_(max),
      default_(defaultValue), linearMapper_(type, min, max),
      valueToText_(converter ? converter : NewDefaultConverter(type), true),
      positionMapper_(mapper ? mapper : &linearMapper_, mapper != nullptr) {}

// Clones are needed because the constructor called here takes over what it gets, while the source
// keeps its own.
CParamInfo::CParamInfo(const IConstParamInfo& source)
    : CParamInfo(source.GetType(), source.GetName(), source.GetUnit(), source.GetComment(),
                 source.GetValueToText()->Clone(), source.GetMin(), source.GetMax(),
                 source.GetDefault(), source.GetPositionMapper()->Clone()) {}

// The cast avoids endless delegation to this constructor. A memberwise copy would not do, as the
// mapper pointer could lead into the source.
CParamInfo::CParamInfo(const CParamInfo& source)
    : CParamInfo(static_cast<const IConstParamInfo&>(source)) {}

CParamInfo& CParamInfo::operator=(const IConstParamInfo& source) {
    CopyFrom(source);
    return *this;
}

CParamInfo& CParamInfo::operator=(const CParamInfo& source) {
    CopyFrom(source);
    return *this;
}

void CParamInfo::SetType(int type) {
    if (type == type_) return;
    type_ = type;
    linearMapper_.SetType(type);
    changedEvent_.Notify();
}

void CParamInfo::SetName(const char* name) {
    name_.Set(name);
    changedEvent_.Notify();
}

void CParamInfo::SetUnit(const char* unit) {
    unit_.Set(unit);
    changedEvent_.Notify();
}

void CParamInfo::SetComment(const char* comment) {
    comment_.Set(comment);
    changedEvent_.Notify();
}

void CParamInfo::SetMin(double min) {
    if (!Differs(min, min_)) return;
    min_ = min;
    // Moves the even mapping along: when 0 to 10 becomes 5 to 10, an unrounded 7.5 goes from
    // position 0.75 to 0.5. A separate mapper is not touched.
    linearMapper_.SetMin(min);
    changedEvent_.Notify();
}

void CParamInfo::SetDefault(double value) {
    if (!Differs(value, default_)) return;
    default_ = value;
    changedEvent_.Notify();
}

void CParamInfo::SetMax(double max) {
    if (!Differs(max, max_)) return;
    max_ = max;
    linearMapper_.SetMax(max);
    changedEvent_.Notify();
}

void CParamInfo::SetValueToText(const IParamValueToText* converter, bool owned) {
    valueToText_.Set(converter, owned);
    changedEvent_.Notify();
}

void CParamInfo::SetPositionMapper(const IParamPositionMapper* mapper, bool owned) {
    positionMapper_.Set(mapper, owned);
    changedEvent_.Notify();
}

void CParamInfo::CopyFrom(const IConstParamInfo& source) {
    comment_.Set(source.GetComment());
    default_ = source.GetDefault();
    max_ = source.GetMax();
    min_ = source.GetMin();
    name_.Set(source.GetName());
    type_ = source.GetType();
    unit_.Set(source.GetUnit());
    // Must follow the type and both limits, from which it is rebuilt. Notification waits until
    // everything is copied, so listeners see no mixture.
    linearMapper_ = CLinearPositionMapper(type_, min_, max_);
    valueToText_.Set(source.GetValueToText()->Clone(), true);
    positionMapper_.Set(source.GetPositionMapper()->Clone(), true);
    changedEvent_.Notify();
}

} // namespace Vantor::DataModel::Objects
