#pragma once

#include "datamodel/Objects/texts/CNumberFormat.h"
#include "datamodel/Objects/texts/IParamValueToText.h"
#include "foundation/Core/events/CEventProvider.h"

#include <string>
#include <string_view>

namespace Vantor::DataModel::Objects {

/// Shows a value as a number inside a text template: "{value}Hz" with the SI prefix on shows 1500
/// as "1.50kHz". Keys that it does not know stay as written and "{{" is one literal brace.
///
/// Template and format may come from a skin file. Used by the thread that shows the text.
class CParamValueToText : public virtual IParamValueToText {
public:
    CParamValueToText(const char* format, bool siPrefix, const char* textTemplate);
    /// The copy has the same settings and no listeners.
    CParamValueToText(const CParamValueToText& other);
    CParamValueToText& operator=(const CParamValueToText&) = delete;

    void ToText(char*& text, double value) const override;
    /// Understands what ToText writes, an SI prefix included.
    bool FromText(const char* text, double* value) const override;
    IParamValueToText* Clone() const override;

    /// Tells that a setting changed, so that shown texts are built again.
    Core::IEventProvider& GetChangedEvent() const { return changedEvent_; }

    void SetFormat(const char* format);
    void SetTemplate(const char* textTemplate);
    void SetSIPrefix(bool siPrefix);
    void SetSignificantDigits(int digits); // off up to 0
    void SetDropTrailingZeros(bool drop);
    void SetSpaceBeforeSuffix(bool space); // between the number and its SI prefix

protected:
    /// Appends what a key of the template, braces included, stands for. False for an unknown key.
    virtual bool AppendKey(std::string& text, std::string_view key, double value) const;

    std::string FormatNumber(double value) const;
    /// Reads what FormatNumber writes.
    bool ReadNumber(std::string_view text, double* value) const;
    bool HasSIPrefix() const { return siPrefix_; }

    /// Where the key first stands in the template; npos when it does not.
    size_t FindKey(std::string_view key) const { return template_.find(key); }
    /// What is left of a text without that which the template writes around the key, as far as the
    /// text has it.
    std::string_view CutOutKey(std::string_view text, std::string_view key) const;

    static constexpr std::string_view kValueKey = "{value}";
    static constexpr std::string_view kTextValueKey = "{text_value}"; // of classes that know it

    void NotifyChanged() { changedEvent_.Notify(); }

private:
    std::string Expand(std::string_view source, double value) const;

    template <typename T, typename V>
    void Change(T& setting, const V& value);

    std::string template_;
    CNumberFormat format_;
    bool siPrefix_;
    int significantDigits_ = -1;
    bool dropTrailingZeros_ = false;
    bool spaceBeforeSuffix_ = false;
    mutable Core::CEventProvider changedEvent_;
};

} // namespace Vantor::DataModel::Objects
