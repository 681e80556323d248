#include "dsp/CPackageInfo.h"

#include "foundation/Core/CCharString.h"

namespace Vantor::Audio::Plugin {

CPackageInfo::CPackageInfo(const char* vendor, const char* familyName, const char* editionName)
    : vendor_(Core::OrEmpty(vendor)), familyName_(Core::OrEmpty(familyName)),
      editionName_(Core::OrEmpty(editionName)) {}

void CPackageInfo::CopyFrom(const IPackageInfo& source) {
    *this = CPackageInfo(source.GetVendor(), source.GetFamilyName(), source.GetEditionName());
}

} // namespace Vantor::Audio::Plugin
