#pragma once

#include "SkinEngine/wrappers/TCaptureValueWrapper.h"

#include <memory>

namespace Vantor::Audio::Plugin {

class IMIDICCSetting;

/// Whether a parameter of the plug-in receives MIDI or sends it.
enum class EParamSide { Input, Output };

/// The fields of a MIDI setting as parameters, for controls to edit. They follow the given event,
/// which is the setting's own or stands in for it on another thread. Setting and event must outlive
/// them.
struct CMIDISettingParams {
    CMIDISettingParams(IMIDICCSetting& setting, Core::IEventProvider& changedEvent,
                       const DataModel::Objects::IConstParamInfo& paramInfo, EParamSide side);

    using Param = std::unique_ptr<DataModel::CParamWrapper>;
    Param automation;
    Param midi;
    Param channel;
    Param number;
    Param curve;
    Param min;
    Param max;
};

/// An input takes 0 for any channel.
DataModel::Objects::CParamInfo MakeChannelInfo(EParamSide side);
DataModel::Objects::CParamInfo MakeCurveInfo();

} // namespace Vantor::Audio::Plugin
