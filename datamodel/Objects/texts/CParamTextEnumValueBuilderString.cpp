/*
 * Turns a stored text into the names of a parameter's enumeration, numbered from the parameter's
 * minimum snapped to an integer, and gives the description the converter that holds them.
 */
#include "datamodel/Objects/texts/CParamTextEnumValueBuilderString.h"

#include "datamodel/Objects/descriptions/SnapValueToType.h"
#include "foundation/Core/Numbers.h"

namespace Vantor::DataModel::Objects {

void CParamTextEnumValueBuilderString::StoreValue(const char* text) {
    CCaptureString::StoreValue(text);
    const double min = paramInfo_->GetMin();
    const double first = SnapValueToType(kInteger, min, min, paramInfo_->GetMax());
    enumeration_.SetValues(GetValue(), Core::TruncateToInt(first));
    paramInfo_->SetValueToText(&enumeration_, false);
}

} // namespace Vantor::DataModel::Objects
