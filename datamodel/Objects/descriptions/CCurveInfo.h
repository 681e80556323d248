/*
 * Describes a curve by two parameter descriptions, X at index 0 and Y at index 1 of the axes held
 * by the base template.
 */
#pragma once

#include "datamodel/Objects/descriptions/TFunctionInfo.h"
#include "math/Constants.h"

namespace Vantor::DataModel::Objects {

class CCurveInfo
    : public TFunctionInfo<IConstCurveInfo, Math::IFunction, Math::CConstantFunction, 2> {
public:
    explicit CCurveInfo(const char* name = "", const char* comment = "")
        : TFunctionInfo(name, comment) {}
    explicit CCurveInfo(const IConstCurveInfo& source) : TFunctionInfo(source) {}

    const CParamInfo& GetXInfo() const override { return axes_[0]; }
    const CParamInfo& GetYInfo() const override { return axes_[1]; }

    // Copies into the existing axis, so references handed out by GetXInfo stay valid and that axis
    // tells its own listeners.
    void SetXInfo(const IConstParamInfo& info) { axes_[0].CopyFrom(info); }
    void SetYInfo(const IConstParamInfo& info) { axes_[1].CopyFrom(info); }
};

} // namespace Vantor::DataModel::Objects
