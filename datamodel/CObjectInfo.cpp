/*
 * Keeps the name and the comment as owned strings, with null turned into an empty text. Setters
 * and CopyFrom fire the changed event after writing, even when the text stays the same.
 */
#include "datamodel/CObjectInfo.h"

#include "foundation/Core/CCharString.h"

namespace Vantor::DataModel {

CObjectInfo::CObjectInfo(const char* name, const char* comment)
    : name_(Core::OrEmpty(name)), comment_(Core::OrEmpty(comment)) {}

CObjectInfo::CObjectInfo(const CObjectInfo& other)
    : CObjectInfo(other.GetName(), other.GetComment()) {}

CObjectInfo& CObjectInfo::operator=(const CObjectInfo& other) {
    CopyFrom(other);
    return *this;
}

void CObjectInfo::SetName(const char* name) {
    name_ = Core::OrEmpty(name);
    NotifyChanged();
}

void CObjectInfo::SetComment(const char* comment) {
    comment_ = Core::OrEmpty(comment);
    NotifyChanged();
}

void CObjectInfo::CopyFrom(const IConstObjectInfo& source) {
    // Both texts are replaced before the single event, so no listener sees a new name beside an
    // old comment.
    CopyNameAndComment(source);
    NotifyChanged();
}

void CObjectInfo::CopyNameAndComment(const IConstObjectInfo& source) {
    name_ = Core::OrEmpty(source.GetName());
    comment_ = Core::OrEmpty(source.GetComment());
}

} // namespace Vantor::DataModel
