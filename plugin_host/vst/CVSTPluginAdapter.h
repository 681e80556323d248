#pragma once

#include "dsp/CFilterProductInfo.h"
#include "foundation/CoreUtilities/TCollection.h"
#include "foundation/System/files/CodeBundles.h"
#include "plugin/presets/IPreset.h"
#include "plugin_host/IAudioPlugin.h"
#include "plugin_host/vst/CVSTAudioProcessor.h"
#include "plugin_host/vst/CVSTEditorAdapter.h"

#include <memory>
#include <string>

namespace Vantor::Audio::VSTHost {

/// One program of a VST plug-in.
class CVSTPreset : public Plugin::IPreset {
public:
    CVSTPreset() = default;
    CVSTPreset(AEffect& effect, int index) : effect_(&effect), index_(index) {}

    /// Asked anew, and valid until the next call.
    const char* GetName() const override;
    bool Load() override;

private:
    AEffect* effect_ = nullptr;
    int index_ = 0;
    mutable std::string name_;
};

/// A VST plug-in from its opening to its closing; LoadVSTPlugin makes one. It has no lock: but for
/// its processor and parameters it is for the thread of the user interface.
class CVSTPluginAdapter : public Plugin::IAudioPlugin {
public:
    /// Takes over the effect, which is not open yet, and the module, which may be null.
    CVSTPluginAdapter(AEffect& effect, System::ModuleHandle module, const char* fallbackName);
    CVSTPluginAdapter(const CVSTPluginAdapter&) = delete;
    CVSTPluginAdapter& operator=(const CVSTPluginAdapter&) = delete;
    ~CVSTPluginAdapter() override;

    /// Null while the adapter is being built or destroyed, and for a null effect. Any thread.
    static CVSTPluginAdapter* Of(AEffect* effect);

    int GetUniqueID() const { return effect_.uniqueID; }
    const DSP::IConstFilterProductInfo& GetProductInfo() const override { return productInfo_; }
    CVSTAudioProcessor& GetAudioProcessor() override { return processor_; }
    CVSTEditorAdapter* GetEditor() override { return editor_.get(); }
    Containers::IVector<Plugin::IPreset>& GetPresets() override { return presets_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    /// Applies what is there. The settings of another plug-in are refused, all but the bypass.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    static constexpr int kStateVersion = 2;
    /// Has no version, no program, and the chunk of one program in place of the bank's.
    static constexpr int kFirstStateVersion = 1;

    bool HasChunks() const { return effect_.flags & effFlagsProgramChunks; }
    bool WriteChunk(Serialization::IWriteDataStream& stream) const;
    bool WriteParams(Serialization::IWriteDataStream& stream) const;
    bool ReadChunk(const Serialization::IReadDataStream& stream);
    bool ReadParams(const Serialization::IReadDataStream& stream);
    void ReadProgramNumber(const Serialization::IReadDataStream& stream);
    void ReadProgramName(const Serialization::IReadDataStream& stream);

    AEffect& effect_;
    const System::ModuleHandle module_;
    CVSTAudioProcessor processor_;
    const DSP::CFilterProductInfo productInfo_;
    std::unique_ptr<CVSTEditorAdapter> editor_;
    CoreUtilities::TDynamicCollection<CVSTPreset, Plugin::IPreset,
                                      Containers::IVector<Plugin::IPreset>>
        presets_;
    int stateVersion_ = kStateVersion; // of the record read last, to which increments add
};

} // namespace Vantor::Audio::VSTHost
