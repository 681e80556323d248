#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/Objects/texts/CParamValueToText.h"

namespace Vantor::DataModel::Objects {

/// Shows a value together with what the description of its parameter tells. Beside "{value}" its
/// template knows "{text_value}", the value as the parameter itself shows it, and {unit}, {min},
/// {max}, {default}, {comment} and {name}.
class CParamDataToText : public CParamValueToText {
public:
    using CParamValueToText::CParamValueToText;
    /// The copy knows no parameter yet.
    CParamDataToText(const CParamDataToText& other) : CParamValueToText(other) {}

    /// Copies the description and tells the listeners.
    void SetParamInfo(const IConstParamInfo& info);

    /// Understands what it writes and what the parameter itself does, else a number of its type.
    bool FromText(const char* text, double* value) const override;
    IParamValueToText* Clone() const override;

protected:
    bool AppendKey(std::string& text, std::string_view key, double value) const override;

private:
    CParamInfo paramInfo_;
};

} // namespace Vantor::DataModel::Objects
