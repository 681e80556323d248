#pragma once

#include "foundation/Core/CCharString.h"

#include <cstddef>
#include <unordered_map>

namespace Vantor::CoreUtilities {

/// Compares texts, plain ones or CCharString, by their characters.
struct CCharEquals {
    using is_transparent = void;
    bool operator()(const char* a, const char* b) const { return std::strcmp(a, b) == 0; }
};
using CCharStringEquals = CCharEquals;

struct CCharStringHash {
    using is_transparent = void;
    std::size_t operator()(const char* text) const {
        std::size_t hash = 0;
        for (; *text; ++text)
            hash = 5 * hash + static_cast<signed char>(*text);
        return hash;
    }
};

/// A hash map keyed by text; find and contains take plain texts without making a string of them.
template <class Value>
class TTextMap
    : public std::unordered_map<Core::CCharString, Value, CCharStringHash, CCharStringEquals> {
public:
    TTextMap() : TTextMap::unordered_map(kBuckets) {}

private:
    static constexpr int kBuckets = 193;
};

} // namespace Vantor::CoreUtilities
