#pragma once

#include <string_view>

namespace Vantor::Serialization {

/// How deep elements may be nested: reading and writing take stack for each level.
inline constexpr int kMaxXmlDepth = 256;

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
