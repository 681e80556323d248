#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "dsp/IAudioInit.h"
#include "foundation/Core/events/ICommand.h"

namespace Vantor::Runtime {
class INamedObjectsFactory;
}

namespace Vantor::Audio::Plugin {

/// Whether the value wants to know how the plug-in processes.
bool ProcessesSound(const DataModel::Objects::IDynamicPropertyValue& value);
/// Prepares a custom-property value for processing. False when that is nothing to it.
bool InitCustomPropertyValue(DataModel::Objects::IDynamicPropertyValue& value,
                             const DSP::CAudioSettings& settings);

/// Tells a custom-property value that was just created from a document about the plug-in, before it
/// reads its content. Made on the stack for one reading.
class CCustomPropertyValuePostCreateCallback
    : public Core::TIArgCommand<DataModel::Objects::IDynamicPropertyValue&> {
public:
    /// Null while the plug-in has no model with preferences.
    CCustomPropertyValuePostCreateCallback(Runtime::INamedObjectsFactory* preferences,
                                           const DSP::CAudioSettings& settings)
        : preferences_(preferences), settings_(settings) {}

    void Execute(DataModel::Objects::IDynamicPropertyValue& value) override;

private:
    Runtime::INamedObjectsFactory* preferences_;
    DSP::CAudioSettings settings_;
};

} // namespace Vantor::Audio::Plugin
