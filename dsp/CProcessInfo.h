/*
 * Holds the plain records that describe which channels a filter takes and gives. A layout keeps
 * its input, output and bus records in collections that show themselves as vectors of interfaces,
 * so a reader sees interfaces while whoever builds a layout gets the concrete records through the
 * non-const getters. CProcessInfo is itself the main layout and adds a list of further ones. Buses
 * and alternatives are added after construction.
 */
#pragma once

#include "datamodel/CObjectInfo.h"
#include "dsp/IProcessInfo.h"
#include "foundation/CoreUtilities/TCollection.h"

namespace Vantor::Audio::DSP {

class CInputInfo : public DataModel::CObjectInfo, public virtual IInputInfo {
public:
    using CObjectInfo::CObjectInfo;
};

class COutputInfo : public DataModel::CObjectInfo, public virtual IOutputInfo {
public:
    using CObjectInfo::CObjectInfo;
};

class CBusInfo : public DataModel::CObjectInfo, public virtual IBusInfo {
public:
    // Both ends are inclusive: a stereo pair that follows two single channels is 2 and 3, and the
    // defaults describe a bus of channel 0 alone.
    explicit CBusInfo(const char* name = nullptr, int firstChannel = 0, int lastChannel = 0)
        : CObjectInfo(name), firstChannel_(firstChannel), lastChannel_(lastChannel) {}

    int GetFirstChannel() const override { return firstChannel_; }
    int GetLastChannel() const override { return lastChannel_; }

    void CopyFrom(const IBusInfo& source);

private:
    int firstChannel_;
    int lastChannel_;
};

/// A layout of channels. It starts without buses; whoever describes a filter adds them.
class CIOConfiguration : public DataModel::CObjectInfo, public virtual IIOConfiguration {
public:
    // Keeps records of type Info but converts to the const vector of Interface. The const getters
    // below rely on that to narrow the return type of the virtual functions they override.
    template <class Info, class Interface>
    using TInfos =
        CoreUtilities::TDynamicCollection<Info, Interface, Containers::IConstVector<Interface>>;

    /// Channels are named "In" and "Out" unless records are given, one for each channel.
    explicit CIOConfiguration(int inputs = 0, int outputs = 0, const char* name = nullptr,
                              const CInputInfo* inputInfos = nullptr,
                              const COutputInfo* outputInfos = nullptr);

    const TInfos<CInputInfo, IInputInfo>& GetInputs() const override { return inputs_; }
    const TInfos<COutputInfo, IOutputInfo>& GetOutputs() const override { return outputs_; }
    const TInfos<CBusInfo, IBusInfo>& GetInputBuses() const override { return inputBuses_; }
    const TInfos<CBusInfo, IBusInfo>& GetOutputBuses() const override { return outputBuses_; }

    // Chosen on a non-const object. Changing the channels leaves the buses as they are, so keep
    // their channel numbers in step.
    TInfos<CInputInfo, IInputInfo>& GetInputs() { return inputs_; }
    TInfos<COutputInfo, IOutputInfo>& GetOutputs() { return outputs_; }
    TInfos<CBusInfo, IBusInfo>& GetInputBuses() { return inputBuses_; }
    TInfos<CBusInfo, IBusInfo>& GetOutputBuses() { return outputBuses_; }

private:
    TInfos<CInputInfo, IInputInfo> inputs_;
    TInfos<COutputInfo, IOutputInfo> outputs_;
    TInfos<CBusInfo, IBusInfo> inputBuses_;
    TInfos<CBusInfo, IBusInfo> outputBuses_;
};

/// The layouts of a filter. It starts without alternatives to the main one.
class CProcessInfo : public CIOConfiguration, public virtual IProcessInfo {
public:
    CProcessInfo(int inputs, int outputs, const CInputInfo* inputInfos = nullptr,
                 const COutputInfo* outputInfos = nullptr)
        : CIOConfiguration(inputs, outputs, "Main", inputInfos, outputInfos) {}

    const TInfos<CIOConfiguration, IIOConfiguration>& GetConfigurations() const override {
        return configurations_;
    }
    TInfos<CIOConfiguration, IIOConfiguration>& GetConfigurations() { return configurations_; }
    // -1 is no position in the list: none of the alternatives is the default, so test it before
    // using it as an index.
    int GetDefaultConfigurationIndex() const override { return -1; }

private:
    TInfos<CIOConfiguration, IIOConfiguration> configurations_;
};

} // namespace Vantor::Audio::DSP
