#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Audio::DSP {
class IConstFilterProductInfo;
}

namespace Vantor::Audio::Plugin {

class IAudioProcessor;
class IPluginEditor;
class IPreset;

/// A loaded plug-in of somebody else, whatever its format. What it serializes is its settings. All
/// that it hands out lives as long as it does.
class IAudioPlugin : public Serialization::ISerializable {
public:
    static constexpr const char* kInterfaceId = "{E900AD5C-B0A3-480f-A963-328411029EE6}";

    virtual const DSP::IConstFilterProductInfo& GetProductInfo() const = 0;
    virtual IAudioProcessor& GetAudioProcessor() = 0;
    /// Null when it has none.
    virtual IPluginEditor* GetEditor() = 0;
    virtual Containers::IVector<IPreset>& GetPresets() = 0;
};

} // namespace Vantor::Audio::Plugin
