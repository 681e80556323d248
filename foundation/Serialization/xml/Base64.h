#pragma once

#include <string>
#include <string_view>

namespace Vantor::Serialization {

/// The standard alphabet with "=" at the end and no line breaks.
std::string Base64Encode(std::string_view bytes);

/// False, and out untouched, for a text that Base64Encode cannot have written.
bool Base64Decode(std::string_view text, std::string& out);

} // namespace Vantor::Serialization
