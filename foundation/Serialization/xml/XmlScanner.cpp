/*
 * Cuts the root element out of a text in one pass from front to back, without building a tree.
 * FindRoot skips to the first "<" that a name follows, then lets a CElementScanner eat tags,
 * comments, CDATA and text until the depth is back at zero; what the scanner has left over tells
 * where the element ends. Its functions share the unread rest, and a false from one of them ends
 * the whole scan, so nothing ever has to be put back. IsXmlName and IsUtf8 are separate checks on
 * a text of their own.
 */
#include "foundation/Serialization/xml/XmlScanner.h"

#include <algorithm>

namespace Vantor::Serialization {
namespace {

constexpr auto kNone = std::string_view::npos;

/// The position behind the given mark.
std::size_t FindBehind(std::string_view text, std::string_view mark, std::size_t at) {
    const auto found = text.find(mark, at);
    return found == kNone ? kNone : found + mark.size();
}

/// Whether every "&#" begins a number that ends with ";". From any other the library reads on to
/// the next ";" there is, over tags and quotes.
bool HasWholeReferences(std::string_view text) {
    // For "&#x41;" the digits begin at "41;", so end is 2 and points at the ";". "&#;" gives 0,
    // and a number that the text breaks off gives kNone; both are refused.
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

bool IsSpace(char character) {
    return character == ' ' || (character >= '\t' && character <= '\r');
}

bool BeginsName(char character) {
    const auto byte = static_cast<unsigned char>(character);
    // Setting bit 32 folds capitals onto small letters: 'A' is 65 and becomes 97. Bytes from 127
    // up pass, so the pieces of a multi-byte character count as parts of a name.
    return byte == '_' || byte >= 127 || ((byte | 32) >= 'a' && (byte | 32) <= 'z');
}

bool ContinuesName(char character) {
    return BeginsName(character) || (character >= '0' && character <= '9') || character == '-' ||
           character == '.' || character == ':';
}

/// The library skips a byte order mark and two non-characters as if they were white space.
bool BeginsLikeSpace(std::string_view text) {
    return text.starts_with("\xEF\xBB\xBF") || text.starts_with("\xEF\xBF\xBE") ||
           text.starts_with("\xEF\xBF\xBF");
}

/// Each function takes one thing from the front of the text, and is false when that is not there.
class CElementScanner {
public:
    explicit CElementScanner(std::string_view text) : rest_(text) {}

    // Needs a start tag at the front, which FindRoot sees to. A tag that closes itself leaves the
    // depth at 0, and the loop never runs.
    bool TakeElement() {
        if (!TakeMarkup()) return false;
        while (depth_ > 0)
            if (!TakeTextUpTo('<') || !TakeMarkup()) return false;
        return true;
    }

    std::size_t GetRestSize() const { return rest_.size(); }

private:
    bool TakeMarkup() {
        // The longer marks have to come first, because Take("<") would match the beginning of each
        // of them.
        if (Take("<!--")) return TakeThrough("-->");
        if (Take("<![CDATA[")) return TakeThrough("]]>");
        if (Take("</")) return TakeRestOfEndTag();
        return Take("<") && TakeRestOfStartTag();
    }

    bool TakeRestOfStartTag() {
        // With 256 elements open, one more start tag is refused, even one that would close itself.
        if (TakeName().empty() || depth_ == kMaxXmlDepth) return false;
        for (std::uint64_t attributes = 0;; ++attributes) {
            TakeWhile(IsSpace);
            if (Take("/>")) return true;
            if (Take(">")) break;
            const std::string_view name = TakeName();
            // The sum runs on over all tags of the document. In one tag the first 32 attributes
            // are free; the 33rd adds 32 with a short name, and 32 * 3 = 96 with a name of 64
            // bytes.
            comparisons_ += CountComparisons(name, attributes);
            if (name.empty() || comparisons_ > kMaxXmlComparisons || !TakeValue()) return false;
        }
        ++depth_;
        return true;
    }

    bool TakeRestOfEndTag() {
        // Cannot fall below zero: TakeElement asks for more markup only while an element is open.
        --depth_;
        if (TakeWord().empty()) return false;
        TakeWhile(IsSpace);
        return Take(">");
    }

    // Without quotes a value consists of name characters, so 12.5 and -3 pass, and white space,
    // "/" or ">" must follow it.
    bool TakeValue() {
        TakeWhile(IsSpace);
        if (!Take("=")) return false;
        TakeWhile(IsSpace);
        if (Take("\"")) return TakeTextUpTo('"') && Take("\"");
        if (Take("'")) return TakeTextUpTo('\'') && Take("'");
        // People leave the quotes of numbers out.
        return !TakeWord().empty() && !rest_.empty() &&
               (IsSpace(rest_[0]) || rest_[0] == '/' || rest_[0] == '>');
    }

    // Both are empty when there is none.
    std::string_view TakeName() {
        return rest_.empty() || !BeginsName(rest_.front()) ? std::string_view() : TakeWord();
    }
    std::string_view TakeWord() {
        // The bytes of these marks are all above 127 and would otherwise pass for a name, where
        // the library sees white space.
        return BeginsLikeSpace(rest_) ? std::string_view() : TakeWhile(ContinuesName);
    }

    // Leaves the end character itself in the rest. Empty text is fine; a missing end is not, and
    // then nothing is taken.
    bool TakeTextUpTo(char end) {
        const std::size_t length = rest_.find(end);
        return length != kNone && HasWholeReferences(TakeFirst(length));
    }

    bool TakeThrough(std::string_view mark) {
        // The opening mark is gone already, so "<!-->" does not close itself: its two dashes
        // cannot serve twice.
        const std::size_t length = FindBehind(rest_, mark, 0);
        return length != kNone && !TakeFirst(length).empty();
    }

    bool Take(std::string_view mark) {
        // No mark is empty, so what was taken is not empty either, and the second half only turns
        // the taking into true.
        return rest_.starts_with(mark) && !TakeFirst(mark.size()).empty();
    }

    std::string_view TakeWhile(bool (*isWanted)(char)) {
        return TakeFirst(std::ranges::find_if_not(rest_, isWanted) - rest_.begin());
    }

    // The length must not exceed the rest, as remove_prefix does not check it. Callers pass the
    // result of a successful search or match.
    std::string_view TakeFirst(std::size_t length) {
        const std::string_view first = rest_.substr(0, length);
        rest_.remove_prefix(length);
        return first;
    }

    std::string_view rest_;
    int depth_ = 0;
    std::uint64_t comparisons_ = 0;
};

/// What stands before the root never reaches the library.
std::size_t FindRootStart(std::string_view text) {
    std::size_t at = text.find('<');
    // In "<?xml version="1.0"?><a/>" the "<" at 0 is followed by "?", so the search goes on behind
    // the ">" and stops at 21. A comment is skipped as a whole, since it may contain tags. If its
    // end is missing, kNone passes through both searches and ends the loop.
    while (at != kNone && (at + 1 == text.size() || !BeginsName(text[at + 1]))) {
        const bool isComment = text.substr(at).starts_with("<!--");
        at =
            text.find('<', isComment ? FindBehind(text, "-->", at + 4) : FindBehind(text, ">", at));
    }
    return at;
}

} // namespace

bool IsXmlName(std::string_view name) {
    return !name.empty() && BeginsName(name.front()) && !BeginsLikeSpace(name) &&
           std::ranges::all_of(name, [](char character) { return ContinuesName(character); });
}

std::string_view FindRoot(std::string_view text) {
    const std::size_t start = FindRootStart(text);
    if (start == kNone) return {};
    text.remove_prefix(start);
    CElementScanner scanner(text);
    if (!scanner.TakeElement()) return {};
    // For "<a/> x" the scanner leaves 2 of 6 characters, and the first 4 are returned.
    return text.substr(0, text.size() - scanner.GetRestSize());
}

bool IsUtf8(std::string_view text) {
    for (std::size_t at = 0; at < text.size(); ++at) {
        const auto lead = static_cast<unsigned char>(text[at]);
        if (lead < 0x80) continue;
        // Bytes from 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 could only begin an
        // overlong one, and those above 0xF4 lie beyond the last code point.
        if (lead < 0xC2 || lead > 0xF4) return false;
        // A lead of 0xE2 asks for two more bytes. The index moves along with them and stops on the
        // last, from where the outer loop steps on.
        for (int more = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3; more > 0; --more)
            if (++at == text.size() || (text[at] & 0xC0) != 0x80) return false;
    }
    return true;
}

} // namespace Vantor::Serialization
