#pragma once

namespace Vantor::DataModel::Objects {
class IConstParamInfo;
}

namespace Vantor::Audio::Plugin {

class IMIDICCSetting;

// Host and MIDI controllers see every parameter as a position from 0 to 1. Its setting says which
// values the ends stand for and how the way between them bends; a change of it counts at once.

/// Always from 0 to 1: values outside the setting's range stand at its ends.
double ValueToNormalizedPosition(const DataModel::Objects::IConstParamInfo& info,
                                 const IMIDICCSetting& setting, double value);
/// A position beyond the ends gives a value beyond the range.
double NormalizedPositionToValue(const DataModel::Objects::IConstParamInfo& info,
                                 const IMIDICCSetting& setting, double position);

} // namespace Vantor::Audio::Plugin
