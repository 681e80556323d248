#pragma once

#include "dsp/CDynamicAudioStream.h"
#include "foundation/Core/CCharString.h"
#include "plugin/CAudioPluginInternals.h"
#include "plugin/io/ChannelCounts.h"
#include "plugin/vst/CHostStreams.h"
#include "plugin/vst/CVSTMIDIInput.h"
#include "plugin/vst/CVSTOutputs.h"

#include <audioeffectx.h>

#include <vector>

namespace VantorExt::VSTPlugin {

/// A plug-in instance as a VST 2.4 host sees it: translates the host's calls for the plug-in core.
/// The host owns it.
///
/// The host's parameters are the bypass, the filter's inputs and then its outputs, which change by
/// themselves. There is one program; what projects store are chunks.
class CVSTPlug : public AudioEffectX, public Vantor::Serialization::ISerializable {
public:
    CVSTPlug(audioMasterCallback host, Vantor::Audio::Plugin::CPackageDescriptor package);
    ~CVSTPlug() override;

    Vantor::Audio::Plugin::CAudioPluginInternalsBase& GetCore() { return core_; }

    void open() override;
    /// A new rate starts the core again, as some hosts tell it only after they have resumed. Others
    /// tell 0 before they know: the last rate stays.
    void setSampleRate(float sampleRate) override;
    /// Longer blocks than it makes room for are still processed.
    void setBlockSize(VstInt32 blockSize) override;
    void resume() override;
    void suspend() override;
    bool setSpeakerArrangement(VstSpeakerArrangement* input,
                               VstSpeakerArrangement* output) override;
    void processReplacing(float** inputs, float** outputs, VstInt32 frames) override;
    /// Adds the block to what the outputs hold. Allocates for a block longer than all before it.
    void ProcessAccumulating(float** inputs, float** outputs, VstInt32 frames);
    VstInt32 processEvents(VstEvents* events) override;

    void setParameter(VstInt32 index, float value) override;
    float getParameter(VstInt32 index) override;
    void getParameterName(VstInt32 index, char* text) override;
    void getParameterLabel(VstInt32 index, char* text) override;
    void getParameterDisplay(VstInt32 index, char* text) override;
    bool setBypass(bool on) override;

    /// The text stays valid until the next call, or until processing starts.
    VstInt32 getChunk(void** data, bool isPreset) override;
    VstInt32 setChunk(void* data, VstInt32 size, bool isPreset) override;

    bool Serialize(Vantor::Serialization::IWriteDataStream& stream) const override;
    /// The host hears of gestures, but gets no values to record.
    bool DeSerialize(const Vantor::Serialization::IReadDataStream& stream) override;

    void getProgramName(char* name) override;
    bool getProgramNameIndexed(VstInt32 category, VstInt32 index, char* text) override;

    bool getInputProperties(VstInt32 index, VstPinProperties* properties) override;
    bool getOutputProperties(VstInt32 index, VstPinProperties* properties) override;
    VstInt32 getNumMidiInputChannels() override;
    VstInt32 getNumMidiOutputChannels() override;
    VstInt32 getTailSize() override;

    bool getEffectName(char* name) override;
    bool getVendorString(char* text) override;
    bool getProductString(char* text) override;
    VstInt32 getVendorVersion() override;
    VstPlugCategory getPlugCategory() override;
    VstInt32 canDo(char* text) override;

private:
    /// Null for an index that no parameter has.
    CVSTParamAdapter* FindParam(int index);
    void SetHostNotification(EHostNotification notification);
    int FindConfiguration();
    void Restart();
    void UpdateLatency();

    Vantor::Audio::Plugin::CAudioPluginInternals core_;
    CVSTParamsAdapter inputParams_;
    CVSTOutputs outputs_;

    Vantor::Audio::Plugin::CChannelCounts channels_; // as the host last wished them
    VstInt32 inputArrangement_ = kSpeakerArrEmpty;
    VstInt32 outputArrangement_ = kSpeakerArrEmpty;
    bool hostSendsTime_ = false;
    bool isLatencyNew_ = false;

    // For the audio thread:
    CHostStreams inputStreams_;
    CHostStreams outputStreams_;
    CVSTMIDIInput midiInput_;
    Vantor::Audio::DSP::CDynamicAudioStreams accumulated_;
    std::vector<float*> accumulatedBuffers_;

    Vantor::Core::CCharString chunk_;
};

} // namespace VantorExt::VSTPlugin
