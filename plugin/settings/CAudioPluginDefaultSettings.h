#pragma once

#include "foundation/Serialization/ISerializable.h"
#include "foundation/Serialization/history/CIncrementalMemDataObject.h"
#include "plugin/MIDI/CMIDIController.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"

#include <vector>

namespace Vantor::DataModel::Objects {
class IConstParamInfo;
}

namespace Vantor::Audio::Plugin {

class IAudioPluginDataPath;

/// The preferences and their file "global.pref". A file that is missing or damaged, or lacks some
/// values, leaves in their place what holds already: the defaults, at first. Every host has a
/// copy of its own and stores only what was changed there.
class CAudioPluginDefaultSettings : public IAudioPluginDefaultSettings,
                                    public Serialization::ISerializable {
public:
    using CParamInfos = Containers::IConstVector<DataModel::Objects::IConstParamInfo>;

    explicit CAudioPluginDefaultSettings(const IAudioPluginDataPath& dataPath);
    CAudioPluginDefaultSettings(const CAudioPluginDefaultSettings&) = delete;
    CAudioPluginDefaultSettings& operator=(const CAudioPluginDefaultSettings&) = delete;

    /// Makes one MIDI setting for each parameter that the host sees. Before anything else.
    void SetParamInfos(const CParamInfos& inputs, const CParamInfos& outputs);
    void SetDefaultOutputRefreshRate(double rate) { defaultOutputRefreshRate_.Set(rate); }

    void Load() override;
    bool Save() override;

    void SetSkinFile(const char* path) override;
    void SetInputCCSettings(const CConstSettings& settings) override { inputs_.Set(settings); }
    void SetOutputCCSettings(const CConstSettings& settings) override { outputs_.Set(settings); }
    void SetOutputRefreshRate(double rate) override;

    Core::CCharString GetSkinFile() const override;
    void GetInputCCSettings(CSettings& settings) const override { inputs_.Get(settings); }
    void GetOutputCCSettings(CSettings& settings) const override { outputs_.Get(settings); }
    double GetOutputRefreshRate() const override { return outputRefreshRate_.Get(); }

    Core::CCharString GetFactoryDefaultSkinFile() const override;
    void ResetInputCCSettings(CSettings& settings) const override { inputs_.Reset(settings); }
    void ResetOutputCCSettings(CSettings& settings) const override { outputs_.Reset(settings); }
    double GetDefaultOutputRefreshRate() const override { return defaultOutputRefreshRate_.Get(); }

    Core::IEventProvider& GetInputCCSettingsChangedEvent() const override {
        return inputs_.changedEvent;
    }
    Core::IEventProvider& GetOutputCCSettingsChangedEvent() const override {
        return outputs_.changedEvent;
    }
    Core::IEventProvider& GetOutputRefreshRateChangedEvent() const override {
        return outputRefreshRateChangedEvent_;
    }
    Core::IEventProvider& GetSpareEvent() const override { return spareEvent_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    struct CRange {
        double min;
        double max;
    };

    /// The settings of the inputs, or of the outputs.
    struct CSide {
        explicit CSide(bool isInput) : isInput(isInput) {}

        void SetParamInfos(const CParamInfos& infos);
        void Set(const CConstSettings& source);
        void Get(CSettings& target) const;
        /// Maps the parameters to the controllers in their order, from channel to channel.
        void Reset(CSettings& target) const;

        const bool isInput;
        mutable System::CCriticalSection lock;
        TMIDICCSettings<CMIDICCSetting> settings;
        std::vector<CRange> ranges;
        mutable System::CMTEventProvider changedEvent;
    };

    using CSnapshot = Serialization::CIncrementalMemDataObject;

    void Reset();
    void RememberStored();
    double GetUsableRate(double rate) const;

    const IAudioPluginDataPath& dataPath_;
    const Core::CCharString dataFolder_;
    CSide inputs_{true};
    CSide outputs_{false};
    mutable System::CCriticalSection skinLock_;
    Core::CCharString skinFile_;
    Core::TStoredValue<double> outputRefreshRate_;
    Core::TStoredValue<double> defaultOutputRefreshRate_;
    CSnapshot stored_; // as the file was when it was last read or written
    mutable System::CMTEventProvider outputRefreshRateChangedEvent_;
    mutable System::CMTEventProvider spareEvent_;
};

} // namespace Vantor::Audio::Plugin
