/*
 * Copies a product's texts and reports changes to listeners. Vendor and short name are plain
 * strings that are compared before they are replaced; the other four texts are set and reported
 * without a comparison.
 */
#include "datamodel/Objects/descriptions/CProductInfo.h"

#include "foundation/Core/CCharString.h"

namespace Vantor::DataModel::Objects {

CProductInfo::CProductInfo(const char* vendor, const char* name, const char* version,
                           const char* copyright, const char* comment)
    : vendor_(Core::OrEmpty(vendor)), name_(name), version_(version), copyright_(copyright),
      comment_(comment) {}

CProductInfo::CProductInfo(const IConstProductInfo& source)
    : CProductInfo(source.GetVendor(), source.GetName(), source.GetVersion(), source.GetCopyright(),
                   source.GetComment()) {
    // A null short name leaves the member empty, which makes GetShortName fall back to the name.
    if (const char* shortName = source.GetShortName()) shortName_ = shortName;
}

CProductInfo::CProductInfo(const CProductInfo& source)
    : CProductInfo(static_cast<const IConstProductInfo&>(source)) {}

const char* CProductInfo::GetShortName() const {
    return shortName_.empty() ? GetName() : shortName_.c_str();
}

// Listeners are called five to seven times: once for each of four texts, once each for a changed
// short name or vendor, and once at the end. Only the last call is certain to find all six texts
// copied.
void CProductInfo::CopyFrom(const IConstProductInfo& source) {
    Replace(comment_, source.GetComment());
    Replace(copyright_, source.GetCopyright());
    Replace(name_, source.GetName());
    ReplaceIfOther(shortName_, source.GetShortName());
    Replace(version_, source.GetVersion());
    ReplaceIfOther(vendor_, source.GetVendor());
    changedEvent_.Notify();
}

void CProductInfo::Replace(Core::TStoredValue<const char*>& text, const char* source) {
    text.Set(source);
    changedEvent_.Notify();
}

void CProductInfo::ReplaceIfOther(std::string& text, const char* source) {
    // The copy is made first, so the source may point into the text being replaced.
    const std::string replacement = Core::OrEmpty(source);
    if (text == replacement) return;
    text = replacement;
    changedEvent_.Notify();
}

} // namespace Vantor::DataModel::Objects
