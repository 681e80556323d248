/*
 * Fills the references in an element's attributes from the given values, then from the defaults.
 * The lookup object handed to the replacement adds up the length of what it returns and answers
 * null past the limit, which ends the growth of the target.
 */
#include "SkinEngine/parser/preprocessor/SubstituteReferences.h"

#include "SkinEngine/parser/preprocessor/CExpansionBudget.h"
#include "foundation/Containers/Attributes.h"
#include "foundation/Containers/CNamedAttributes.h"

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;

namespace {

/// Looks values up elsewhere, and counts what it hands out.
class CMeteredValues : public Containers::CNamedAttributes {
public:
    CMeteredValues(const IConstNamedAttributes& values, const IConstNamedAttributes* defaults)
        : values_(values), defaults_(defaults) {}

    const char* GetValue(const char* name) const override {
        // Tested before the lookup, so the value that crosses the limit is still handed out and
        // those after it are not.
        if (handedOut_ > CExpansionBudget::kMaxAttributesSize) return nullptr;
        const char* value = values_.GetValue(name);
        if (!value && defaults_) value = defaults_->GetValue(name);
        handedOut_ += Core::StringLength(value);
        return value;
    }

private:
    const IConstNamedAttributes& values_;
    const IConstNamedAttributes* defaults_;
    mutable std::size_t handedOut_ = 0;
};

} // namespace

bool SubstituteReferences(Containers::INamedAttributes& target, const IConstNamedAttributes& values,
                          const IConstNamedAttributes* defaults) {
    return Containers::ReplaceAttributeReferencesInAll(CMeteredValues(values, defaults), target,
                                                       '$');
}

} // namespace Vantor::AppEngine
