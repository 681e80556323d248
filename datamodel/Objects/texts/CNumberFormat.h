#pragma once

#include <string>
#include <string_view>

namespace Vantor::DataModel::Objects {

/// A printf format for one number that is safe to take from a skin file: literal text, "%%" and at
/// most one floating-point conversion of bounded width and precision. Any other format prints as
/// "%.2f".
class CNumberFormat {
public:
    explicit CNumberFormat(std::string_view format);

    static bool IsValid(std::string_view format) { return CNumberFormat("").Parse(format); }

    std::string Print(double value) const;
    // The literal text around the number.
    const std::string& GetTextBefore() const { return before_; }
    const std::string& GetTextAfter() const { return after_; }

    bool operator==(const CNumberFormat&) const = default;

private:
    bool Parse(std::string_view format);

    std::string before_;
    std::string conversion_; // empty when the format is literal text only
    std::string after_;
};

} // namespace Vantor::DataModel::Objects
