#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/texts/CParamDataToText.h"
#include "datamodel/TCaptureObjectLink.h"

namespace Vantor::DataModel::Objects {

/// Shows a parameter in a string. The text follows the value, the parameter's description and the
/// settings of the converter.
class CCaptureParamToStringLink
    : public TBaseCaptureObjectLink<IConstCaptureParam, ICaptureString> {
public:
    explicit CCaptureParamToStringLink(const IConstCaptureParam* source = nullptr,
                                       ICaptureString* target = nullptr);

    void Update() override;

    CParamDataToText& GetConverter() { return converter_; }

protected:
    void OnSourceAttached() override;

private:
    void SyncParamInfo();

    CParamDataToText converter_{"%.1f", false, "{text_value} {unit}"};
    Core::TListener<CCaptureParamToStringLink> converterListener_;
    Core::TListener<CCaptureParamToStringLink> sourceInfoListener_;
};

} // namespace Vantor::DataModel::Objects
