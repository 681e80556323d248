/*
 * Prepares custom-property values by querying each for the optional interfaces it has. The
 * callback connects the preferences first and hands on the audio settings second, so they are
 * connected by the time Init runs.
 */
#include "plugin/io/CCustomPropertyValuePostCreateCallback.h"

#include "plugin/io/IPreferencesConnect.h"

namespace Vantor::Audio::Plugin {

bool ProcessesSound(const DataModel::Objects::IDynamicPropertyValue& value) {
    return Runtime::Query<DSP::ISampleRate>(value) || Runtime::Query<DSP::IAudioInit>(value);
}

bool InitCustomPropertyValue(DataModel::Objects::IDynamicPropertyValue& value,
                             const DSP::CAudioSettings& settings) {
    bool isInitialised = false;
    auto* const rate = Runtime::Query<DSP::ISampleRate>(value);
    // An equal rate is no work: a value at 48000 that is told 48000 gives false, unless it has
    // IAudioInit too.
    if (rate && rate->GetSampleRate() != settings.sampleRate) {
        rate->SetSampleRate(settings.sampleRate);
        isInitialised = true;
    }
    if (auto* const init = Runtime::Query<DSP::IAudioInit>(value)) {
        init->Init(settings);
        isInitialised = true;
    }
    return isInitialised;
}

void CCustomPropertyValuePostCreateCallback::Execute(
    DataModel::Objects::IDynamicPropertyValue& value) {
    auto* const connect = preferences_ ? Runtime::Query<IPreferencesConnect>(value) : nullptr;
    if (connect) connect->Connect(*preferences_);
    InitCustomPropertyValue(value, settings_);
}

} // namespace Vantor::Audio::Plugin
