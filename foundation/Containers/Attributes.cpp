/*
 * Looks up attributes by name and turns their text into numbers, colours and paths, or puts it in
 * place of references inside other texts. The readers fall back on a default or report failure
 * when there is nothing to use. Replacing in a whole collection applies the replacement for a
 * single text to each value in turn.
 */
#include "foundation/Containers/Attributes.h"

#include <string>

namespace Vantor::Containers {

int GetIntAttribute(const IConstNamedAttributes& attributes, const char* name, int defaultValue) {
    int value;
    // The variable has no initial value, so it may be read only after the conversion has reported
    // more than 0.
    return Core::StringToInt(attributes.GetValue(name), value) > 0 ? value : defaultValue;
}

double GetDoubleAttribute(const IConstNamedAttributes& attributes, const char* name,
                          double defaultValue) {
    double value;
    return Core::StringToDouble(attributes.GetValue(name), value) > 0 ? value : defaultValue;
}

float GetFloatAttribute(const IConstNamedAttributes& attributes, const char* name,
                        float defaultValue) {
    return static_cast<float>(GetDoubleAttribute(attributes, name, defaultValue));
}

bool IsAttributeEqual(const IConstNamedAttributes& attributes, const char* name, const char* text) {
    const char* const value = attributes.GetValue(name);
    // A missing attribute equals no text, so it is neither "true" nor "false", and the caller's
    // choice of text decides what missing means.
    return value && Core::StringsEqual(value, text);
}

std::uint32_t GetColorAttribute(const IConstNamedAttributes& attributes, const char* name,
                                std::uint8_t red, std::uint8_t green, std::uint8_t blue) {
    const char* const value = attributes.GetValue(name);
    if (value && std::strchr(value, '#')) {
        int rgb = 0;
        Core::StringToInt(value + 1, rgb, 16);
        // The casts keep the lowest byte: "#FF8000" gives FF, 80 and 00, which are returned as
        // 0x0080FF.
        red = static_cast<std::uint8_t>(rgb >> 16);
        green = static_cast<std::uint8_t>(rgb >> 8);
        blue = static_cast<std::uint8_t>(rgb);
    }
    return red | green << 8 | blue << 16;
}

bool GetPathAttribute(const IConstNamedAttributes& attributes, const char* name,
                      const char* baseFolder, System::CFilePath& path) {
    const char* const value = attributes.GetValue(name);
    if (!value) return false;
    System::CFilePath joined(baseFolder);
    joined.Append(value);
    joined.Normalize();
    // Assigned last, so the base folder may even point into the text of this path.
    path = joined;
    return true;
}

bool ReplaceAttributeReferences(const IConstNamedAttributes& attributes, Core::CCharString& text,
                                char delimiter) {
    const std::string source = text.GetString();
    std::string replaced;
    std::size_t copied = 0; // how much of the source is in the result
    std::size_t open = source.find(delimiter);
    while (open != std::string::npos) {
        const std::size_t close = source.find(delimiter, open + 1);
        if (close == std::string::npos) break;
        const std::string name = source.substr(open + 1, close - open - 1);
        if (const char* const value = attributes.GetValue(name.c_str())) {
            // With a = 1 and b = 2, "$a$b$" becomes "12": the middle delimiter was already
            // consumed with the first name, so open is 2 and copied is 3. The check keeps the
            // unsigned difference from wrapping around.
            if (open > copied) replaced.append(source, copied, open - copied);
            replaced += value;
            copied = close + 1;
        }
        open = close;
    }
    // Any replacement sets this to at least 2, so 0 means that none took place.
    if (copied == 0) return false;
    replaced.append(source, copied);
    text = replaced.c_str();
    return true;
}

bool ReplaceAttributeReferencesInAll(const IConstNamedAttributes& attributes,
                                     INamedAttributes& target, char delimiter) {
    const auto names = target.NewNameIterator();
    const auto values = target.NewValueIterator();
    bool isChanged = false;
    values->First();
    // Names and values are walked in step, which needs both iterators to have the same order and
    // to survive SetValue on an existing name.
    for (names->First(); !names->IsEnd() && !values->IsEnd(); names->Next(), values->Next()) {
        Core::CCharString value(values->GetValue());
        if (!ReplaceAttributeReferences(attributes, value, delimiter)) continue;
        target.SetValue(names->GetValue(), value);
        isChanged = true;
    }
    return isChanged;
}

} // namespace Vantor::Containers
