#include "plugin/io/ParamPositions.h"

#include "datamodel/ClampPosition.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/descriptions/IParamPositionMapper.h"
#include "math/IFunction.h"
#include "plugin/MIDI/IMIDICCSetting.h"

namespace Vantor::Audio::Plugin {

namespace {

/// A parameter's range and bend as its setting has them now.
struct CResponse {
    CResponse(const DataModel::Objects::IConstParamInfo& info, const IMIDICCSetting& setting)
        : mapper(*info.GetPositionMapper()), start(mapper.ValueToPosition(setting.GetMin())),
          length(mapper.ValueToPosition(setting.GetMax()) - start) {
        GetCurveFunctions(setting.GetCurve(), &forward, &inverse);
    }

    const DataModel::Objects::IParamPositionMapper& mapper;
    const double start;
    const double length;
    const Math::IFunction* forward = nullptr;
    const Math::IFunction* inverse = nullptr;
};

} // namespace

double ValueToNormalizedPosition(const DataModel::Objects::IConstParamInfo& info,
                                 const IMIDICCSetting& setting, double value) {
    const CResponse response(info, setting);
    double position = response.mapper.ValueToPosition(value) - response.start;
    if (response.length != 0) position /= response.length;
    return response.inverse->Evaluate(DataModel::ClampPosition(position, 0));
}

double NormalizedPositionToValue(const DataModel::Objects::IConstParamInfo& info,
                                 const IMIDICCSetting& setting, double position) {
    const CResponse response(info, setting);
    return response.mapper.PositionToValue(response.start +
                                           response.length * response.forward->Evaluate(position));
}

} // namespace Vantor::Audio::Plugin
