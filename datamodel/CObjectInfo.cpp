#include "datamodel/CObjectInfo.h"

namespace Vantor::DataModel {

CObjectInfo::CObjectInfo(const char* name, const char* comment)
    : name_(name ? name : ""), comment_(comment ? comment : "") {}

CObjectInfo::CObjectInfo(const CObjectInfo& other)
    : CObjectInfo(other.GetName(), other.GetComment()) {}

CObjectInfo& CObjectInfo::operator=(const CObjectInfo& other) {
    CopyFrom(other);
    return *this;
}

void CObjectInfo::SetName(const char* name) {
    name_ = name ? name : "";
    NotifyChanged();
}

void CObjectInfo::SetComment(const char* comment) {
    comment_ = comment ? comment : "";
    NotifyChanged();
}

void CObjectInfo::CopyFrom(const IConstObjectInfo& source) {
    CopyNameAndComment(source);
    NotifyChanged();
}

void CObjectInfo::CopyNameAndComment(const IConstObjectInfo& source) {
    const char* name = source.GetName();
    const char* comment = source.GetComment();
    name_ = name ? name : "";
    comment_ = comment ? comment : "";
}

} // namespace Vantor::DataModel
