#pragma once

#include <cstdint>
#include <string_view>

namespace Vantor::Serialization {

/// How deep elements may be nested: reading and writing take stack for each level.
inline constexpr int kMaxXmlDepth = 256;

/// The library compares each attribute's name with all before it in the tag. A document may cost
/// as many comparisons as one tag with this many attributes, which takes less than a second.
inline constexpr int kMaxXmlAttributes = 1 << 14;
inline constexpr std::uint64_t kMaxXmlComparisons = kMaxXmlAttributes * kMaxXmlAttributes / 2;

/// What an attribute counts for that bound. The first few of a tag count nothing, so that there is
/// room for ordinary values in every document.
constexpr std::uint64_t CountComparisons(std::string_view name, std::uint64_t attributesBefore) {
    constexpr std::uint64_t kFreeAttributes = 32;
    constexpr std::size_t kBytesPerComparison = 32;
    if (attributesBefore < kFreeAttributes) return 0;
    return attributesBefore * (1 + name.size() / kBytesPerComparison);
}

/// Whether an element or an attribute can have this name.
bool IsXmlName(std::string_view name);

/// The text of a document's root element. Empty when it never ends, when its elements are nested
/// too deep or when they have so many attributes that reading them would take for ever. Safe on any
/// bytes.
///
/// The XML library checks none of this, and is lenient in ways that nobody can follow. So only
/// plain tags, comments and CDATA are let through, in which both see the same elements.
std::string_view FindRoot(std::string_view text);

/// Whether every character is complete. The library would read past the end of one that is not.
bool IsUtf8(std::string_view text);

} // namespace Vantor::Serialization
