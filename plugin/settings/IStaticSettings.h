#pragma once

#include "foundation/Containers/IVector.h"

namespace Vantor::DataModel::Objects {
class IConstParamInfo;
}

namespace Vantor::Audio::Plugin {

class CAudioPluginDefaultSettings;
class IAudioPluginDataPath;
class IPackageInfo;

/// What all instances of a plug-in share in one process.
class IStaticSettings {
public:
    using CParamInfos = Containers::IConstVector<DataModel::Objects::IConstParamInfo>;

    /// The first instance describes the parameters that the host sees and so lets the user's
    /// preferences be read; for the others this does nothing.
    virtual void Initialize(const CParamInfos& inputs, const CParamInfos& outputs) = 0;
    virtual CAudioPluginDefaultSettings& GetDefaultSettings() = 0;
    virtual const IAudioPluginDataPath& GetDataPath() const = 0;
    virtual ~IStaticSettings() = default;
};

/// The ones of this process. The first caller's package decides where files lie; null stands for a
/// plug-in without one.
IStaticSettings& GetStaticSettings(const IPackageInfo* package);

} // namespace Vantor::Audio::Plugin
