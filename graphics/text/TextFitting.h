#pragma once

#include "foundation/Core/CCharString.h"

namespace Vantor::Graphics {

/// The text in at most maxLength bytes, still readable if possible: leaves out spaces first, then
/// punctuation, vowels, doubled letters and letters inside words, each from the end, and only then
/// cuts the end. Never cuts a UTF-8 character in two.
Core::CCharString AbbreviateText(const Core::CCharString& text, int maxLength);

/// The text's first characters, at most maxLength bytes of them.
Core::CCharString TruncateText(const Core::CCharString& text, int maxLength);

} // namespace Vantor::Graphics
