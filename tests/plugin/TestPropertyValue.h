#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/captured/ILoadOnDemand.h"
#include "dsp/IAudioInit.h"
#include "plugin/io/IPreferencesConnect.h"

#include <functional>
#include <string_view>
#include <utility>

namespace Vantor::Audio::Plugin {

/// A custom property that holds a number and everything the plug-in tells it.
class CTestPropertyValue : public DataModel::Objects::IDynamicPropertyValue,
                           public DataModel::Objects::ILoadOnDemand,
                           public DSP::IAudioInit,
                           public DSP::ISampleRate,
                           public IPreferencesConnect {
public:
    static constexpr const char* kClassId = "{5D1B2C53-0F0E-4C11-9E0A-8B8F5B1C7A01}";

    explicit CTestPropertyValue(int number = 0) : number(number) {}

    static const CTestPropertyValue& From(const IDynamicPropertyValue& value) {
        return *static_cast<const CTestPropertyValue*>(value.QueryInterface(kClassId));
    }

    const void* QueryInterface(const char* id) const override {
        const std::string_view text(id);
        if (text == kClassId) return this;
        if (text == ILoadOnDemand::kInterfaceId) return static_cast<const ILoadOnDemand*>(this);
        if (text == DSP::IAudioInit::kInterfaceId) return static_cast<const DSP::IAudioInit*>(this);
        if (text == DSP::ISampleRate::kInterfaceId)
            return static_cast<const DSP::ISampleRate*>(this);
        if (text == IPreferencesConnect::kInterfaceId)
            return static_cast<const IPreferencesConnect*>(this);
        return nullptr;
    }
    void* QueryInterface(const char* id) override {
        return const_cast<void*>(std::as_const(*this).QueryInterface(id));
    }

    CTestPropertyValue* Clone() const override { return new CTestPropertyValue(*this); }
    bool IsEqual(const IDynamicPropertyValue& other) const override {
        const void* const same = other.QueryInterface(kClassId);
        return same && From(other).number == number && From(other).sampleRate == sampleRate;
    }

    const char* GetClassId() const override { return kClassId; }
    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteInt("number", number);
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        return stream.ReadInt("number", number);
    }

    bool IsLoaded() const override { return isLoaded; }
    void TakeOver(const IDynamicPropertyValue&) override {}
    void Load() override { isLoaded = true; }

    void Init(const DSP::CAudioSettings& newSettings) override {
        settings = newSettings;
        if (onInit) onInit();
    }
    void SetSampleRate(double rate) override { sampleRate = rate; }
    double GetSampleRate() const override { return sampleRate; }
    void Connect(Runtime::INamedObjectsFactory& factory) override { preferences = &factory; }
    void Disconnect() const override { preferences = nullptr; }

    int number;
    bool isLoaded = false;
    std::function<void()> onInit;
    double sampleRate = 0;
    DSP::CAudioSettings settings;
    mutable Runtime::INamedObjectsFactory* preferences = nullptr;
};

} // namespace Vantor::Audio::Plugin
