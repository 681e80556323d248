#include "dsp/CFilterProductInfo.h"

#include "foundation/Core/CCharString.h"

namespace Vantor::Audio::DSP {

CFilterProductInfo::CFilterProductInfo(const char* vendor, const char* name, const char* version,
                                       const char* copyright, const char* description, int category,
                                       const char* shortName)
    : vendor_(Core::OrEmpty(vendor)), name_(Core::OrEmpty(name)),
      shortName_(Core::OrEmpty(shortName)), version_(Core::OrEmpty(version)),
      copyright_(Core::OrEmpty(copyright)), description_(Core::OrEmpty(description)),
      category_(category) {}

CFilterProductInfo::CFilterProductInfo(const IConstFilterProductInfo& source) {
    CopyFrom(source);
}

CFilterProductInfo::CFilterProductInfo(const CFilterProductInfo& source)
    : CFilterProductInfo(static_cast<const IConstFilterProductInfo&>(source)) {}

const char* CFilterProductInfo::GetShortName() const {
    return shortName_.empty() ? GetName() : shortName_.c_str();
}

void CFilterProductInfo::SetCategory(int category) {
    if (category_ == category) return;
    category_ = category;
    changedEvent_.Notify();
}

void CFilterProductInfo::CopyFrom(const IConstFilterProductInfo& source) {
    Set(description_, source.GetComment());
    Set(copyright_, source.GetCopyright());
    Set(vendor_, source.GetVendor());
    Set(name_, source.GetName());
    Set(shortName_, source.GetShortName());
    Set(version_, source.GetVersion());
    SetCategory(source.GetCategory());
}

void CFilterProductInfo::Set(std::string& field, const char* text) {
    if (field == Core::OrEmpty(text)) return;
    field = Core::OrEmpty(text);
    changedEvent_.Notify();
}

} // namespace Vantor::Audio::DSP
