/*
 * Builds and copies custom property descriptions so that each owns a default value of its own,
 * never null at the start. Copies go through Clone, because the default is known only by its
 * interface.
 */
#include "datamodel/Objects/descriptions/CCustomPropertyInfo.h"

#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"

namespace Vantor::DataModel::Objects {

CCustomPropertyInfo::CCustomPropertyInfo()
    : defaultValue_(std::make_unique<CEmptyDynamicPropertyValue>()) {}

CCustomPropertyInfo::CCustomPropertyInfo(const IConstCustomPropertyInfo& source)
    : CObjectInfo(source.GetName(), source.GetComment()),
      defaultValue_(source.GetDefaultValue().Clone()) {}

// Without the cast this constructor would delegate to itself.
CCustomPropertyInfo::CCustomPropertyInfo(const CCustomPropertyInfo& source)
    : CCustomPropertyInfo(static_cast<const IConstCustomPropertyInfo&>(source)) {}

CCustomPropertyInfo& CCustomPropertyInfo::operator=(const CCustomPropertyInfo& source) {
    CopyFrom(static_cast<const IConstCustomPropertyInfo&>(source));
    return *this;
}

void CCustomPropertyInfo::CopyFrom(const IConstCustomPropertyInfo& source) {
    CopyNameAndComment(source);
    // The clone is made before the old default is deleted, so copying from itself works.
    // References from GetDefaultValue end here.
    defaultValue_.reset(source.GetDefaultValue().Clone());
    NotifyChanged();
}

} // namespace Vantor::DataModel::Objects
