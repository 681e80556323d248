#include "SkinEngine/parser/CEntityGuard.h"

#include <algorithm>

namespace Vantor::AppEngine {

namespace {

/// What all entity references of one file may come to together, in characters.
constexpr std::size_t kMaxExpansion = 4 << 20;

/// Some encodings write "&" with other bytes, so any file is taken to hold a fair number. One that
/// hides nothing but references then comes to some twenty times the limit.
std::size_t EstimateReferences(const std::string& file) {
    constexpr std::size_t kBytesPerReference = 64;
    return 1 +
           std::max<std::size_t>(std::ranges::count(file, '&'), file.size() / kBytesPerReference);
}

} // namespace

CEntityGuard::CEntityGuard(const std::string& file)
    : maxSize_(kMaxExpansion / EstimateReferences(file)) {}

bool CEntityGuard::Accept(const std::string& name, const std::string& value) {
    if (name.starts_with('%')) return false;
    std::size_t size = value.size();
    for (std::size_t at = value.find('&'); at != value.npos; at = value.find('&', at + 1)) {
        if (value[at + 1] == '#') continue;
        const auto used = sizes_.find(value.substr(at + 1, value.find(';', at) - at - 1));
        if (used == sizes_.end()) return false;
        size += used->second;
    }
    sizes_.emplace(name, size);
    return size <= maxSize_;
}

} // namespace Vantor::AppEngine
