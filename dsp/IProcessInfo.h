#pragma once

#include "datamodel/IObjectInfo.h"
#include "foundation/Containers/IVector.h"

namespace Vantor::Audio::DSP {

/// One input channel.
class IInputInfo : public virtual DataModel::IConstObjectInfo {};

/// One output channel.
class IOutputInfo : public virtual DataModel::IConstObjectInfo {};

/// Neighbouring channels that belong together, such as a stereo pair.
class IBusInfo : public virtual DataModel::IConstObjectInfo {
public:
    virtual int GetFirstChannel() const = 0;
    /// Belongs to the bus too.
    virtual int GetLastChannel() const = 0;
};

/// A layout of channels that a filter can work with.
class IIOConfiguration : public virtual DataModel::IConstObjectInfo {
public:
    virtual const Containers::IConstVector<IInputInfo>& GetInputs() const = 0;
    virtual const Containers::IConstVector<IOutputInfo>& GetOutputs() const = 0;
    virtual const Containers::IConstVector<IBusInfo>& GetInputBuses() const = 0;
    virtual const Containers::IConstVector<IBusInfo>& GetOutputBuses() const = 0;
};

/// All layouts of a filter: it is the main one itself and lists the alternatives.
class IProcessInfo : public virtual IIOConfiguration {
public:
    virtual const Containers::IConstVector<IIOConfiguration>& GetConfigurations() const = 0;
    virtual int GetDefaultConfigurationIndex() const = 0;
};

} // namespace Vantor::Audio::DSP
