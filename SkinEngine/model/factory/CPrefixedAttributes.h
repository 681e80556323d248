#pragma once

#include "foundation/Containers/INamedAttributes.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor::AppEngine {

/// Null counts as the empty text.
std::string Concatenate(const char* first, const char* second);

/// The entries of a list with ";" between them, without the empty ones.
std::vector<std::string> SplitList(const char* list);

/// Reads the attributes of an element that begin with a prefix, such as those of one axis. What is
/// absent or cannot be read gives nothing.
class CPrefixedAttributes {
public:
    explicit CPrefixedAttributes(const Containers::IConstNamedAttributes& attributes,
                                 const char* prefix = nullptr)
        : attributes_(attributes), prefix_(prefix) {}

    const char* Get(const char* name) const;
    bool Is(const char* name, const char* text) const;
    std::optional<bool> GetFlag(const char* name) const;
    /// Always finite.
    std::optional<double> GetNumber(const char* name) const;
    std::optional<int> GetInteger(const char* name) const;

protected:
    const Containers::IConstNamedAttributes& attributes_;

private:
    const char* prefix_;
};

} // namespace Vantor::AppEngine
