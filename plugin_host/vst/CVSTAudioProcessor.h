#pragma once

#include "dsp/CProcessInfo.h"
#include "plugin_host/CMultiChannelDelayLine.h"
#include "plugin_host/IAudioProcessor.h"
#include "plugin_host/vst/CVSTHostParamAdapter.h"
#include "plugin_host/vst/CVSTHostTime.h"

#include <atomic>
#include <memory>
#include <vector>

namespace Vantor::Audio::VSTHost {

/// Runs sound and MIDI through a VST plug-in that is open and outlives its use. Processing
/// allocates nothing unless the plug-in gains channels or latency.
class CVSTAudioProcessor : public Plugin::IAudioProcessor {
public:
    static constexpr double kDefaultSampleRate = 44100;

    explicit CVSTAudioProcessor(AEffect& effect);
    ~CVSTAudioProcessor() override;

    const DSP::IProcessInfo& GetProcessInfo() const override { return processInfo_; }
    int GetTailSize() const override;
    int GetLatency() const override { return effect_.initialDelay; }

    void Initialize(const DSP::CProcessConfig& config, double sampleRate) override;
    void Resume() override { SetResumed(true); }
    void Process(const DSP::CProcessData& data) override;
    void Suspend() override { SetResumed(false); }

    void SetBypass(bool isBypassed) override;
    bool IsBypassed() const override { return isBypassed_; }

    const CVSTHostParamsAdapter& GetParameters() const override { return params_; }
    CVSTHostParamsAdapter& GetParameters() override { return params_; }
    void SetParameter(int index, float value) override;

    // What the plug-in asks its host, from any thread.
    double GetSampleRate() const { return sampleRate_; }
    int GetMaxBlockSize() const { return maxBlockSize_; }
    /// It is kept up to date from the next block on.
    VstTimeInfo* GetTimeInfo();

private:
    static constexpr int kDefaultBlockSize = 1024;

    struct CEvents;
    /// The samples of a block that the plug-in gets in one call.
    struct CPiece {
        int start;
        int length;
    };
    /// The inputs or the outputs as the plug-in gets them.
    struct CChannels {
        void Resize(int count, int blockSize);
        int GetCount() const { return static_cast<int>(pointers.size()); }

        std::vector<float*> pointers;
        std::vector<std::vector<float>> scratch; // for streams that it cannot use in place
    };

    void NameChannels();
    void SetResumed(bool isResumed);
    void SetSpeakers(int inputs, int outputs);
    void UpdateBuffers();
    void UpdateTimeInfo(const DSP::ITransportInfo* transport);

    void ProcessPiece(const DSP::CProcessData& data, CPiece piece);
    void SendEvents(const DSP::CProcessData& data, CPiece piece);
    float* PrepareInput(const DSP::CProcessData& data, int channel, CPiece piece);
    void FillOutputs(const DSP::CProcessData& data, int first) const;

    AEffect& effect_;
    CVSTHostParamsAdapter params_;
    DSP::CProcessInfo processInfo_;
    std::atomic<double> sampleRate_ = kDefaultSampleRate;
    std::atomic<int> maxBlockSize_ = kDefaultBlockSize;
    DSP::CMultiChannelDelayLine delayLine_{1};
    CChannels inputs_;
    CChannels outputs_;
    const std::unique_ptr<CEvents> events_;
    CVSTHostTime time_{kDefaultSampleRate};
    bool isResumed_ = false;
    std::atomic<bool> isBypassed_ = false; // hosts save on any thread
    bool hasOwnBypass_ = false;
    std::atomic<bool> wantsTime_ = false;
};

} // namespace Vantor::Audio::VSTHost
