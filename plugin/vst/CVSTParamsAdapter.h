#pragma once

#include "plugin/io/TFactorySet.h"
#include "plugin/vst/CVSTParamAdapter.h"

namespace VantorExt::VSTPlugin {

/// All input parameters that the host sees, or all output parameters, as the list that the plug-in
/// core works with. The effect owns it.
template <class Interface>
class TVSTParamsAdapter : public Vantor::Audio::Plugin::TFactorySet<CVSTParamAdapter, Interface> {
public:
    /// `firstIndex` is the host's number of the first one.
    TVSTParamsAdapter(
        AudioEffectX& effect,
        const Vantor::Containers::IConstVector<Vantor::DataModel::Objects::IConstParamInfo>& infos,
        const Vantor::Containers::IConstVector<Vantor::Audio::Plugin::IMIDICCSetting>& settings,
        int firstIndex) {
        for (int i = 0; i < infos.GetCount(); ++i)
            this->factories_.emplace_back(effect, firstIndex + i, infos.GetItem(i),
                                          settings.GetItem(i));
    }

    void SetHostNotification(EHostNotification notification) {
        for (CVSTParamAdapter& param : *this)
            param.SetHostNotification(notification);
    }
};

using CVSTParamsAdapter = TVSTParamsAdapter<Vantor::DataModel::Objects::ICaptureParam>;
/// Outputs: the plug-in only reads them.
using CConstVSTParamsAdapter = TVSTParamsAdapter<Vantor::DataModel::Objects::IConstCaptureParam>;

} // namespace VantorExt::VSTPlugin
