#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/Core/CCharString.h"
#include "foundation/System/files/CFilePath.h"

#include <cstdint>

namespace Vantor::Containers {

// Each returns the default when the attribute is missing or does not begin with a number.
int GetIntAttribute(const IConstNamedAttributes& attributes, const char* name, int defaultValue);
double GetDoubleAttribute(const IConstNamedAttributes& attributes, const char* name,
                          double defaultValue);
float GetFloatAttribute(const IConstNamedAttributes& attributes, const char* name,
                        float defaultValue);

/// For flags, which are set by exactly "true", or unset by exactly "false".
bool IsAttributeEqual(const IConstNamedAttributes& attributes, const char* name, const char* text);

/// Reads "#RRGGBB" and returns red in the lowest byte, then green and blue. The default is for
/// texts without "#"; digits that cannot be read give black.
std::uint32_t GetColorAttribute(const IConstNamedAttributes& attributes, const char* name,
                                std::uint8_t red, std::uint8_t green, std::uint8_t blue);

/// Puts the attribute behind the folder. False, and the path untouched, when it is missing.
bool GetPathAttribute(const IConstNamedAttributes& attributes, const char* name,
                      const char* baseFolder, System::CFilePath& path);

/// Replaces the names of attributes that stand between two delimiters by their values: with "$" and
/// a = 1, "$a$px" becomes "1px". Unknown names stay, and the delimiter behind a name may begin the
/// next one. Returns whether the text changed.
bool ReplaceAttributeReferences(const IConstNamedAttributes& attributes, Core::CCharString& text,
                                char delimiter);
/// The same in every value of the target.
bool ReplaceAttributeReferencesInAll(const IConstNamedAttributes& attributes,
                                     INamedAttributes& target, char delimiter);

} // namespace Vantor::Containers
