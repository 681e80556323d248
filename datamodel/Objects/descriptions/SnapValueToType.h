#pragma once

namespace Vantor::DataModel::Objects {

/// The value that a parameter of this type (an EParamType) takes for any value: one end of the
/// range for the boolean types, the nearest integer for kInteger, the value itself for all others.
/// Integers are not clamped.
double SnapValueToType(int type, double value, double min, double max);

} // namespace Vantor::DataModel::Objects
