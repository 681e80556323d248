#pragma once

#include <map>
#include <string>

namespace Vantor::AppEngine {

/// Judges the entities of one XML file as they are declared, so that no number of references to
/// them can fill the memory. The library's own limit counts references, not their size, and none of
/// those inside the DTD. Lives as long as the file is being read.
class CEntityGuard {
public:
    /// The bytes of the file, in whatever encoding.
    explicit CEntityGuard(const std::string& file);

    /// An entity may use those declared before it; parameter entities are refused.
    bool Accept(const std::string& name, const std::string& value);

private:
    const std::size_t maxSize_;
    std::map<std::string, std::size_t> sizes_ = {
        {"amp", 1}, {"lt", 1}, {"gt", 1}, {"apos", 1}, {"quot", 1}};
};

} // namespace Vantor::AppEngine
