#include "foundation/Serialization/XmlScanner.h"

#include <strings.h>

namespace Vantor::Serialization {
namespace {

constexpr auto kNone = std::string_view::npos;
constexpr int kMaxDepth = 256;
constexpr int kMaxAttributes = 16384;
constexpr std::string_view kWhiteSpace = " \t\n\v\f\r";

/// The position behind the given mark.
std::size_t FindBehind(std::string_view text, std::string_view mark, std::size_t at) {
    const auto found = text.find(mark, at);
    return found == kNone ? kNone : found + mark.size();
}

/// The position behind a start tag. A ">" in a quoted value does not end it, and a quote only
/// begins a value behind "=".
std::size_t FindTagEnd(std::string_view text, std::size_t at) {
    for (int attributes = 0; attributes <= kMaxAttributes; ++attributes) {
        at = text.find_first_of("=>", at);
        if (at == kNone || text[at] == '>') return at == kNone ? at : at + 1;
        at = text.find_first_not_of(kWhiteSpace, at + 1);
        if (at == kNone) return at;
        if (text[at] != '"' && text[at] != '\'') continue;
        at = text.find(text[at], at + 1);
        if (at == kNone) return at;
        ++at;
    }
    return kNone;
}

/// Whether every "&#" begins a number that ends with ";". From any other the library reads on to
/// the next ";" there is, over tags and quotes.
bool HasWholeReferences(std::string_view text) {
    for (auto at = text.find("&#"); at != kNone; at = text.find("&#", at)) {
        at += 2;
        const bool isHexadecimal = text.substr(at).starts_with('x');
        const auto digits = text.substr(at + isHexadecimal);
        const auto end =
            digits.find_first_not_of(isHexadecimal ? "0123456789abcdefABCDEF" : "0123456789");
        if (end == 0 || end == kNone || digits[end] != ';') return false;
    }
    return true;
}

bool BeginsElement(char character) {
    const auto byte = static_cast<unsigned char>(character);
    return byte == '_' || byte >= 127 || ((byte | 32) >= 'a' && (byte | 32) <= 'z');
}

bool IsDeclaration(std::string_view text) {
    return text.size() >= 5 && strncasecmp(text.data(), "<?xml", 5) == 0;
}

} // namespace

std::string_view FindRoot(std::string_view text) {
    std::size_t start = 0;
    int depth = 0;
    std::size_t end = 0; // of the markup before
    for (auto at = text.find('<'); at != kNone; at = text.find('<', end)) {
        if (depth > 0 && !HasWholeReferences(text.substr(end, at - end))) return {};
        const auto rest = text.substr(at);
        const bool isElement = rest.size() > 1 && BeginsElement(rest[1]);
        const bool isEnd = depth > 0 && rest.starts_with("</");
        // Inside an element the library would take quoted text of a declaration for more of it.
        if (depth > 0 && IsDeclaration(rest)) return {};

        if (rest.starts_with("<!--"))
            end = FindBehind(text, "-->", at + 4);
        else if (rest.starts_with("<![CDATA["))
            end = FindBehind(text, "]]>", at + 9);
        else
            end = isElement ? FindTagEnd(text, at) : FindBehind(text, ">", at);
        if (end == kNone) return {};

        if (isElement) {
            if (!HasWholeReferences(text.substr(at, end - at))) return {};
            if (depth == 0) start = at;
            if (++depth > kMaxDepth) return {};
        }
        if (isEnd || (isElement && text[end - 2] == '/')) --depth;
        if (depth == 0 && (isElement || isEnd)) return text.substr(start, end - start);
    }
    return {};
}

bool IsUtf8(std::string_view text) {
    for (std::size_t at = 0; at < text.size(); ++at) {
        const auto lead = static_cast<unsigned char>(text[at]);
        if (lead < 0x80) continue;
        if (lead < 0xC2 || lead > 0xF4) return false;
        for (int more = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3; more > 0; --more)
            if (++at == text.size() || (text[at] & 0xC0) != 0x80) return false;
    }
    return true;
}

} // namespace Vantor::Serialization
