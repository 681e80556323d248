#pragma once

namespace Vantor::Audio::DSP {

struct CAudioSettings {
    double sampleRate = 0;
    int maxBlockSize = 0;
    int connectedInputs = 0;
    int connectedOutputs = 0;
};

/// What a custom-property value answers when it processes sound itself.
class IAudioInit {
public:
    static constexpr const char* kInterfaceId = "{8A9E5CCD-CA2F-4624-9AB6-BFC70768FEBE}";

    virtual void Init(const CAudioSettings& settings) = 0;
    virtual ~IAudioInit() = default;
};

} // namespace Vantor::Audio::DSP
