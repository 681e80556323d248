#pragma once

#include "datamodel/Objects/texts/IParamValueToText.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor::DataModel::Objects {

/// Shows the values of an enumeration by name. The names come as one text, separated by ';'.
class CEnumToText : public virtual IParamValueToText {
public:
    explicit CEnumToText(const char* names = "", int firstValue = 0);

    void SetValues(const char* names, int firstValue);

    /// A value without a name shows as "Out Of Bounds".
    void ToText(char*& text, double value) const override;
    /// Understands a name, whatever follows it behind a blank, as widgets show the unit there; and
    /// the value itself as an integer.
    bool FromText(const char* text, double* value) const override;
    IParamValueToText* Clone() const override;

private:
    int FindName(std::string_view text) const; // -1 when there is none

    std::vector<std::string> names_;
    int firstValue_ = 0;
};

} // namespace Vantor::DataModel::Objects
