#pragma once

#include "datamodel/IObjectInfo.h"
#include "datamodel/Objects/descriptions/IParamPositionMapper.h"
#include "datamodel/Objects/texts/IParamValueToText.h"

namespace Vantor::DataModel::Objects {

/// What the number of a parameter means. Any other type value behaves like kFloat.
enum EParamType : int {
    kBoolean = 0,
    kInteger = 1, // enumerations too
    kFloat = 2,
    kBoolean2 = 3,
};
/// Whether the values of this type are whole numbers.
inline bool IsWhole(int type) {
    return type == kBoolean || type == kInteger || type == kBoolean2;
}

/// Describes a parameter: name and comment may be null here, and so may the unit.
class IConstParamInfo : public virtual IConstObjectInfo {
public:
    static constexpr const char* kInterfaceId = "{DFBF1DCC-A091-49ea-A2A0-6A347FDEB201}";

    virtual int GetType() const = 0;
    virtual const char* GetUnit() const = 0;
    virtual const IParamValueToText* GetValueToText() const = 0;
    virtual const IParamPositionMapper* GetPositionMapper() const = 0;
    virtual double GetMin() const = 0;
    virtual double GetDefault() const = 0;
    virtual double GetMax() const = 0;
};

class IParamInfo : public virtual IConstParamInfo, public virtual IObjectInfo {
public:
    virtual void SetType(int type) = 0;
    virtual void SetUnit(const char* unit) = 0;
    virtual void SetMin(double min) = 0;
    virtual void SetDefault(double value) = 0;
    virtual void SetMax(double max) = 0;
    virtual void SetValueToText(const IParamValueToText* converter, bool owned) = 0;
    virtual void CopyFrom(const IConstParamInfo& source) = 0;
};

} // namespace Vantor::DataModel::Objects
