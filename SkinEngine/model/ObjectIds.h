#pragma once

#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"

#include <string>
#include <vector>

namespace Vantor::AppEngine {

/// A copy of all identifiers, for walks during which objects may come and go.
inline std::vector<std::string> GetObjectIds(const Runtime::IDynamicObjectsDictionary& objects) {
    std::vector<std::string> ids;
    const auto id = objects.CreateIdIterator();
    for (id->First(); !id->IsEnd(); id->Next())
        ids.emplace_back(id->GetValue());
    return ids;
}

} // namespace Vantor::AppEngine
