/*
 * Copies text descriptions and replaces their default text. Null defaults pass through OrEmpty,
 * because a std::string cannot be made from null.
 */
#include "datamodel/Objects/descriptions/CStringInfo.h"

#include "foundation/Core/CCharString.h"

namespace Vantor::DataModel::Objects {

CStringInfo::CStringInfo(const IConstStringInfo& source)
    : CObjectInfo(source.GetName(), source.GetComment()),
      defaultValue_(Core::OrEmpty(source.GetDefaultValue())) {}

CStringInfo& CStringInfo::operator=(const IConstStringInfo& source) {
    CopyFrom(source);
    return *this;
}

CStringInfo& CStringInfo::operator=(const CStringInfo& source) {
    CopyFrom(static_cast<const IConstStringInfo&>(source));
    return *this;
}

// Notifies even if the text is the same as before.
void CStringInfo::SetDefaultValue(const char* text) {
    defaultValue_ = Core::OrEmpty(text);
    NotifyChanged();
}

void CStringInfo::CopyFrom(const IConstStringInfo& source) {
    // Name, comment and default are all in place before the notification below.
    CopyNameAndComment(source);
    defaultValue_ = Core::OrEmpty(source.GetDefaultValue());
    NotifyChanged();
}

} // namespace Vantor::DataModel::Objects
