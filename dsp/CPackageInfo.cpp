#include "dsp/CPackageInfo.h"

#include "foundation/Core/CCharString.h"

namespace Vantor::Audio::Plugin {

CPackageInfo::CPackageInfo(const char* vendor, const char* familyName, const char* subName)
    : vendor_(Core::OrEmpty(vendor)), familyName_(Core::OrEmpty(familyName)),
      subName_(Core::OrEmpty(subName)) {}

void CPackageInfo::CopyFrom(const IPackageInfo& source) {
    *this = CPackageInfo(source.GetVendor(), source.GetFamilyName(), source.GetSubName());
}

} // namespace Vantor::Audio::Plugin
