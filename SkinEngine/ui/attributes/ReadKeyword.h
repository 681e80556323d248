#pragma once

#include "foundation/Containers/INamedAttributes.h"

#include <initializer_list>
#include <optional>
#include <string_view>
#include <utility>

namespace Vantor::AppEngine {

template <class T>
using Keywords = std::initializer_list<std::pair<std::string_view, T>>;

/// Nothing for null and for a word that is not listed. Case matters.
template <class T>
std::optional<T> FindKeyword(const char* word, Keywords<T> keywords) {
    for (const auto& [keyword, meaning] : keywords)
        if (word && keyword == word) return meaning;
    return std::nullopt;
}

/// What the word in an attribute means, or the default.
template <class T>
T ReadKeyword(const Containers::IConstNamedAttributes& attributes, const char* name, T defaultValue,
              Keywords<T> keywords) {
    return FindKeyword(attributes.GetValue(name), keywords).value_or(defaultValue);
}

} // namespace Vantor::AppEngine
