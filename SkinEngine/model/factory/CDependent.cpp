/*
 * Searches everything the source depends on, directly or not, before noting it: once A depends on
 * B, B.DependOn(A) reaches B and returns false.
 */
#include "SkinEngine/model/factory/CDependent.h"

#include "datamodel/CChangeStep.h"

#include <unordered_set>

namespace Vantor::AppEngine {

bool CDependent::DependOn(const CDependent* source) {
    if (!source) return true;
    std::unordered_set<const CDependent*> seen;
    for (std::vector pending{source}; !pending.empty();) {
        const CDependent* const object = pending.back();
        pending.pop_back();
        if (object == this) return false;
        // An object reached along several paths is expanded only once.
        if (seen.insert(object).second)
            pending.insert(pending.end(), object->sources_.begin(), object->sources_.end());
    }
    DataModel::CChangeStep().Spend(seen.size() * sizeof(CDependent));
    sources_.push_back(source);
    return true;
}

} // namespace Vantor::AppEngine
