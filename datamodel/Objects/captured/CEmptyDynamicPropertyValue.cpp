/*
 * Registers the empty value with the runtime when the program starts and answers queries for its
 * class identifier.
 */
#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"

#include "foundation/Runtime/RegisterObjects.h"

#include <string_view>

namespace Vantor::DataModel::Objects {

static const Runtime::TRegisterObjects<IDynamicPropertyValue, CEmptyDynamicPropertyValue>
    kRegistered;

const void* CEmptyDynamicPropertyValue::QueryInterface(const char* id) const {
    // Compares the characters, not the pointers. Null is sorted out first because a string_view
    // must not be built from it.
    return id && std::string_view(id) == kClassId ? this : nullptr;
}

void* CEmptyDynamicPropertyValue::QueryInterface(const char* id) {
    return id && std::string_view(id) == kClassId ? this : nullptr;
}

} // namespace Vantor::DataModel::Objects
