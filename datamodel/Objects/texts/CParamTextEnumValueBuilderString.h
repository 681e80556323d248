#pragma once

#include "datamodel/Objects/captured/CCaptureString.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/texts/CEnumToText.h"

namespace Vantor::DataModel::Objects {

/// A text that names the choices of an enumeration parameter, separated by ';'. It owns the
/// converter that the parameter's description uses from the first text on, so it must outlive that
/// use.
class CParamTextEnumValueBuilderString : public CCaptureString {
public:
    explicit CParamTextEnumValueBuilderString(IParamInfo* info) : paramInfo_(info) {}

protected:
    void StoreValue(const char* text) override;

private:
    CEnumToText enumeration_;
    IParamInfo* paramInfo_;
};

} // namespace Vantor::DataModel::Objects
