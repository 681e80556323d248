#pragma once

#include <optional>
#include <string>

namespace Vantor::DataModel {

/// An owned text that may be absent: an absent one reads as null, unlike an empty one.
class COptionalText {
public:
    COptionalText() = default;
    explicit COptionalText(const char* text) { Set(text); }

    const char* Get() const { return text_ ? text_->c_str() : nullptr; }

    void Set(const char* text) {
        text_ = text ? std::optional<std::string>(std::in_place, text) : std::nullopt;
    }

private:
    std::optional<std::string> text_;
};

} // namespace Vantor::DataModel
