/*
 * Turns bytes into Base64 text and back, three bytes to four digits of six bits each.
 */
#include "foundation/Serialization/xml/Base64.h"

#include <cstdint>

namespace Vantor::Serialization {
namespace {

constexpr std::string_view kAlphabet =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

} // namespace

std::string Base64Encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t at = 0; at < bytes.size(); at += 3) {
        const auto group = bytes.substr(at, 3);
        std::uint32_t bits = 0;
        for (std::size_t i = 0; i < 3; ++i)
            bits = bits << 8 | (i < group.size() ? static_cast<unsigned char>(group[i]) : 0);
        // A group of n bytes gives n + 1 digits and is padded to four: the single byte 65 becomes
        // QQ==.
        for (std::size_t i = 0; i < 4; ++i)
            text += i <= group.size() ? kAlphabet[bits >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

bool Base64Decode(std::string_view text, std::string& out) {
    if (text.size() % 4 != 0) return false;
    std::string_view digits = text;
    // A third = would stay among the digits and fail the lookup below.
    for (int i = 0; i < 2 && digits.ends_with('='); ++i)
        digits.remove_suffix(1);

    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t bits = 0;
    int count = 0;
    for (const char digit : digits) {
        const auto value = kAlphabet.find(digit);
        if (value == std::string_view::npos) return false;
        // Spent bits drift off the top of the unsigned number; count says how many low ones are
        // still waiting, 12 at the most.
        bits = bits << 6 | static_cast<std::uint32_t>(value);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        bytes += static_cast<char>(bits >> count);
    }
    out = std::move(bytes);
    return true;
}

} // namespace Vantor::Serialization
