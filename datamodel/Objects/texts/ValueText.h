#pragma once

#include <string>

namespace Vantor::DataModel::Objects {

class IParamValueToText;

/// The text that a converter makes of a value, possibly empty.
std::string ShowValue(const IParamValueToText& converter, double value);

/// Reads a value of this type (an EParamType) at the start of a typed text and ignores what
/// follows. A boolean may also be "true", "yes", "false" or "no". On false the value is left alone.
bool ParseValueText(const char* text, double* value, int type);

/// Reads the number at the start of a text and returns how many characters it takes: 0, with the
/// value left alone, when there is none.
int ParseNumber(const char* text, double* value);

/// Rounds to so many digits in front of and behind the decimal point together; to an integer when
/// digits is not above 0. Zeros in front of the first other digit do not count.
double RoundToSignificantDigits(int digits, double value);

} // namespace Vantor::DataModel::Objects
