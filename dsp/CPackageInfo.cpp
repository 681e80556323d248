#include "dsp/CPackageInfo.h"

namespace Vantor::Audio::Plugin {

namespace {

const char* OrEmpty(const char* text) {
    return text ? text : "";
}

} // namespace

CPackageInfo::CPackageInfo(const char* vendor, const char* familyName, const char* editionName)
    : vendor_(OrEmpty(vendor)), familyName_(OrEmpty(familyName)),
      editionName_(OrEmpty(editionName)) {}

void CPackageInfo::CopyFrom(const IPackageInfo& source) {
    *this = CPackageInfo(source.GetVendor(), source.GetFamilyName(), source.GetEditionName());
}

} // namespace Vantor::Audio::Plugin
