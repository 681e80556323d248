#pragma once

#include <string_view>

namespace Vantor::Serialization {

/// The text of a document's root element. Empty when it never ends, when its elements are nested
/// too deep for the stack or when one has so many attributes that reading them would take for ever.
/// Safe on any bytes. It sees the same elements as the XML library, which checks none of this.
std::string_view FindRoot(std::string_view text);

/// Whether every character is complete. The library would read past the end of one that is not.
bool IsUtf8(std::string_view text);

} // namespace Vantor::Serialization
