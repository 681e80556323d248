#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "foundation/System/threads/CMTEventProvider.h"
#include "plugin/MIDI/IMIDICCSetting.h"

#include <atomic>

class AudioEffectX;

namespace VantorExt::VSTPlugin {

/// What the host hears when the plug-in changes a parameter itself.
enum class EHostNotification {
    kNone,     // it does not know the effect yet
    kGestures, // a project is loading: the values are no automation
    kAll,
};

/// A parameter as the host sees it. It holds the value that counts: editor, MIDI, presets and
/// projects write it here and the audio thread reads it here, all without a lock. Events fire on
/// the thread that makes the change. What is not a finite number changes nothing.
class CVSTParamAdapter : public Vantor::DataModel::Objects::ICaptureParam {
public:
    /// Starts at the default. Effect and setting must outlive it.
    CVSTParamAdapter(AudioEffectX& effect, int index,
                     const Vantor::DataModel::Objects::IConstParamInfo& info,
                     const Vantor::Audio::Plugin::IMIDICCSetting& setting);
    CVSTParamAdapter(const CVSTParamAdapter&) = delete;
    CVSTParamAdapter& operator=(const CVSTParamAdapter&) = delete;

    const Vantor::DataModel::Objects::CParamInfo& GetInfo() const override { return info_; }
    double GetValue() const override { return value_; }
    /// During a gesture the host records the value. The range of the description does not limit it.
    void SetValue(double value) override;
    void SetValueNoAutomation(double value);
    Vantor::Core::IEventProvider& GetValueChangedEvent() const override { return changedEvent_; }

    void BeginCapture() override;
    void EndCapture() override;
    bool IsCaptured() const override { return isCaptured_; }
    Vantor::Core::IEventProvider& GetBeginCaptureEvent() const override { return beginEvent_; }
    Vantor::Core::IEventProvider& GetEndCaptureEvent() const override { return endEvent_; }

    // For the host, which counts from 0 to 1 and is not told of its own changes.
    float GetNormalizedValue() const;
    void SetNormalizedValue(float position);

    void SetHostNotification(EHostNotification notification) { notification_ = notification; }

private:
    AudioEffectX& effect_;
    const int index_;
    const Vantor::DataModel::Objects::CParamInfo info_;
    const Vantor::Audio::Plugin::IMIDICCSetting& setting_;
    std::atomic<double> value_;
    std::atomic<bool> isCaptured_ = false;
    std::atomic<EHostNotification> notification_ = EHostNotification::kNone;
    mutable Vantor::System::CMTEventProvider changedEvent_;
    mutable Vantor::System::CMTEventProvider beginEvent_;
    mutable Vantor::System::CMTEventProvider endEvent_;
};

} // namespace VantorExt::VSTPlugin
