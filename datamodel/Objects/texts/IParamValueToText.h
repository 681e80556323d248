#pragma once

namespace Vantor::DataModel::Objects {

/// Writes a parameter's value as the text a user sees and reads a typed text back.
class IParamValueToText {
public:
    /// text becomes a new[] text that the caller deletes, or null when there is no character to
    /// show.
    virtual void ToText(char*& text, double value) const = 0;
    /// On false the text was not understood and the value is left alone.
    virtual bool FromText(const char* text, double* value) const = 0;
    virtual IParamValueToText* Clone() const = 0;
    virtual ~IParamValueToText() = default;
};

} // namespace Vantor::DataModel::Objects
