/*
 * Extends the number template by the keys of a parameter description and leaves other keys to the
 * base class. Reading first removes what the template writes around the value, then tries several
 * readers in turn.
 */
#include "datamodel/Objects/texts/CParamDataToText.h"

#include "datamodel/Objects/texts/ValueText.h"
#include "foundation/Core/CCharString.h"

namespace Vantor::DataModel::Objects {

void CParamDataToText::SetParamInfo(const IConstParamInfo& info) {
    // Copied before the notification, so that listeners which build their text again see the new
    // description.
    paramInfo_.CopyFrom(info);
    NotifyChanged();
}

bool CParamDataToText::AppendKey(std::string& text, std::string_view key, double value) const {
    if (key == kTextValueKey)
        text += ShowValue(*paramInfo_.GetValueToText(), value);
    else if (key == "{unit}")
        text += Core::OrEmpty(paramInfo_.GetUnit());
    else if (key == "{min}")
        text += FormatNumber(paramInfo_.GetMin());
    else if (key == "{max}")
        text += FormatNumber(paramInfo_.GetMax());
    else if (key == "{default}")
        text += FormatNumber(paramInfo_.GetDefault());
    else if (key == "{comment}")
        text += Core::OrEmpty(paramInfo_.GetComment());
    else if (key == "{name}")
        text += Core::OrEmpty(paramInfo_.GetName());
    else
        return CParamValueToText::AppendKey(text, key, value);
    return true;
}

bool CParamDataToText::FromText(const char* text, double* value) const {
    if (!text) return false;
    // FindKey gives npos, the largest size_t, for a missing key, so this holds when "{value}" is
    // there and no "{text_value}" stands before it.
    const bool showsOwnNumber = FindKey(kValueKey) < FindKey(kTextValueKey);
    const std::string shown(CutOutKey(text, showsOwnNumber ? kValueKey : kTextValueKey));
    // The parameter's converter is not told of the SI prefix setting, so "1.5k" is read as 1500
    // here first.
    if (showsOwnNumber && HasSIPrefix() && ReadNumber(shown, value)) return true;

    const IParamValueToText& converter = *paramInfo_.GetValueToText();
    return converter.FromText(shown.c_str(), value) || converter.FromText(text, value) ||
           ParseValueText(shown.c_str(), value, paramInfo_.GetType());
}

IParamValueToText* CParamDataToText::Clone() const {
    return new CParamDataToText(*this);
}

} // namespace Vantor::DataModel::Objects
