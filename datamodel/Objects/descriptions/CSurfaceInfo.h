/*
 * Describes a surface by three parameter descriptions, X, Y and Z at indexes 0 to 2 of the axes
 * held by the base template. The template's last argument must cover the highest index used here.
 */
#pragma once

#include "datamodel/Objects/descriptions/TFunctionInfo.h"
#include "math/Constants.h"

namespace Vantor::DataModel::Objects {

class CSurfaceInfo : public TFunctionInfo<IConstSurfaceInfo, Math::IBinaryFunction,
                                          Math::CConstantBinaryFunction, 3> {
public:
    explicit CSurfaceInfo(const char* name = "", const char* comment = "")
        : TFunctionInfo(name, comment) {}
    explicit CSurfaceInfo(const IConstSurfaceInfo& source) : TFunctionInfo(source) {}

    const CParamInfo& GetXInfo() const override { return axes_[0]; }
    const CParamInfo& GetYInfo() const override { return axes_[1]; }
    const CParamInfo& GetZInfo() const override { return axes_[2]; }

    // Overwrites the axis in place: references from GetXInfo stay valid and see the new contents.
    void SetXInfo(const IConstParamInfo& info) { axes_[0].CopyFrom(info); }
    void SetYInfo(const IConstParamInfo& info) { axes_[1].CopyFrom(info); }
    void SetZInfo(const IConstParamInfo& info) { axes_[2].CopyFrom(info); }
};

} // namespace Vantor::DataModel::Objects
