#include "dsp/CFilterProductInfo.h"

namespace Vantor::Audio::DSP {

namespace {

const char* OrEmpty(const char* text) {
    return text ? text : "";
}

} // namespace

CFilterProductInfo::CFilterProductInfo(const char* vendor, const char* name, const char* version,
                                       const char* copyright, const char* description, int category,
                                       const char* shortName)
    : vendor_(OrEmpty(vendor)), name_(OrEmpty(name)), shortName_(OrEmpty(shortName)),
      version_(OrEmpty(version)), copyright_(OrEmpty(copyright)),
      description_(OrEmpty(description)), category_(category) {}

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
    if (field == OrEmpty(text)) return;
    field = OrEmpty(text);
    changedEvent_.Notify();
}

} // namespace Vantor::Audio::DSP
