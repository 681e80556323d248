#include "plugin_gui/dialogs/CMIDISettingParams.h"

#include "SkinEngine/wrappers/WrapValue.h"
#include "plugin/MIDI/IMIDICCSetting.h"

namespace Vantor::Audio::Plugin {

using namespace DataModel;
using Objects::CParamInfo;

namespace {

CParamInfo WithDefault(const Objects::IConstParamInfo& info, double defaultValue) {
    CParamInfo copy(info);
    copy.SetDefault(defaultValue);
    return copy;
}

} // namespace

CParamInfo MakeChannelInfo(EParamSide side) {
    const int first = side == EParamSide::Output ? 1 : 0;
    return MakeIntegerInfo(first, 16, first);
}

CParamInfo MakeCurveInfo() {
    return MakeIntegerInfo(0, Objects::kParamValueCurves - 1,
                           static_cast<int>(Objects::EParamValueCurve::Linear));
}

CMIDISettingParams::CMIDISettingParams(IMIDICCSetting& setting, Core::IEventProvider& changedEvent,
                                       const Objects::IConstParamInfo& info, EParamSide side) {
    using S = IMIDICCSetting;
    const auto wrap = [&](const CParamInfo& fieldInfo, auto getter, auto setter) {
        return WrapParam(fieldInfo, setting, getter, setter, changedEvent);
    };
    automation = wrap(MakeBooleanInfo(), &S::IsAutomationEnabled, &S::SetAutomationEnabled);
    midi = wrap(MakeBooleanInfo(), &S::IsMIDIEnabled, &S::SetMIDIEnabled);
    channel = wrap(MakeChannelInfo(side), &S::GetChannel, &S::SetChannel);
    number = wrap(MakeIntegerInfo(0, 127, 65), &S::GetNumber, &S::SetNumber);
    curve = wrap(MakeCurveInfo(), &S::GetCurve, &S::SetCurve);
    min = wrap(WithDefault(info, info.GetMin()), &S::GetMin, &S::SetMin);
    max = wrap(WithDefault(info, info.GetMax()), &S::GetMax, &S::SetMax);
}

} // namespace Vantor::Audio::Plugin
