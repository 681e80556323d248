#pragma once

namespace Vantor::Audio::DSP {

struct CAudioSettings {
    double sampleRate = 0;
    int maxBlockSize = 0;
    int connectedInputs = 0;
    int connectedOutputs = 0;

    bool operator==(const CAudioSettings&) const = default;
};

// To be implemented by custom-property values that depend on how sound is processed: the plug-in
// core tells them before processing starts.

class IAudioInit {
public:
    static constexpr const char* kInterfaceId = "{8A9E5CCD-CA2F-4624-9AB6-BFC70768FEBE}";

    virtual void Init(const CAudioSettings& settings) = 0;
    virtual ~IAudioInit() = default;
};

class ISampleRate {
public:
    static constexpr const char* kInterfaceId = "{574C8AD2-6323-4f69-8F26-2E156B5F914C}";

    virtual void SetSampleRate(double sampleRate) = 0;
    virtual double GetSampleRate() const = 0;
    virtual ~ISampleRate() = default;
};

} // namespace Vantor::Audio::DSP
