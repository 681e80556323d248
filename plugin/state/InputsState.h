#pragma once

namespace Vantor::Serialization {
class IReadDataStream;
class IWriteDataStream;
} // namespace Vantor::Serialization

namespace Vantor::AppEngine {
class ISkinModel;
}

namespace Vantor::Audio::DSP {
struct CAudioSettings;
}

namespace Vantor::Audio::Plugin {

class CFilterInputs;

// How the inputs of a filter stand in a plug-in's state: one list for each kind. The lists are read
// by index as far as the filter has inputs; what a whole document lacks takes its default.

bool WriteInputs(Serialization::IWriteDataStream& stream, CFilterInputs& inputs);
/// Parameters change by edit gestures. The settings are for values that process sound themselves.
/// They look up their preferences in the model, which may be null. The version is that of the
/// state.
void ReadInputs(const Serialization::IReadDataStream& stream, CFilterInputs& inputs, int version,
                const DSP::CAudioSettings& settings, AppEngine::ISkinModel* preferences);

} // namespace Vantor::Audio::Plugin
