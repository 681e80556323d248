#include "foundation/Core/CCharString.h"

#include <charconv>
#include <functional>
#include <iterator>
#include <string>
#include <utility>

namespace Vantor::Core {
namespace {

char ToLowerAscii(char character) {
    return character >= 'A' && character <= 'Z' ? static_cast<char>(character - 'A' + 'a')
                                                : character;
}

int FindCharIn(const char* text, int length, char character, int start) {
    if (start > length) return -1;
    const void* found = std::memchr(text + start, character, length + 1 - start);
    return found ? static_cast<int>(static_cast<const char*>(found) - text) : -1;
}

int ReverseFindCharIn(const char* text, int length, char character, int start) {
    int index = start < 0 || start > length ? length : start;
    while (index >= 0 && text[index] != character)
        --index;
    return index;
}

} // namespace

CCharString::CCharString(char* buffer, bool takeOwnership) {
    if (takeOwnership)
        Attach(buffer);
    else
        Set(buffer, true);
}

CCharString& CCharString::operator=(const char* text) {
    Set(text, true);
    return *this;
}

CCharString& CCharString::operator=(const CCharString& other) {
    Set(other, true);
    return *this;
}

const char* CCharString::GetCharPointer(int index) const {
    return index < 0 || index > GetLength() ? nullptr : GetString() + index;
}

void CCharString::Attach(char* buffer) {
    const int size = buffer ? StringLength(buffer) + 1 : 0;
    buffer_.Attach(std::unique_ptr<char[]>(buffer), size);
}

char* CCharString::Detach() {
    return buffer_.Detach().release();
}

char* CCharString::Duplicate() const {
    return StringDuplicate(GetString());
}

void CCharString::Set(const char* text, bool freeExtra) {
    if (!text) return Attach(nullptr);
    Assign(text, StringLength(text), freeExtra);
}

void CCharString::Set(const CCharString& other, bool freeExtra) {
    Assign(other.GetString(), other.GetLength(), freeExtra);
}

void CCharString::Append(const char* text, bool freeExtra) {
    if (text && *text) Append(text, StringLength(text), freeExtra);
}

void CCharString::Append(const CCharString& other, bool freeExtra) {
    Append(other.GetString(), other.GetLength(), freeExtra);
}

void CCharString::Append(const char* data, int length, bool freeExtra) {
    if (length < 0) return;
    if (Contains(data)) return Append(std::string(data, length).data(), length, freeExtra);

    const int end = GetLength();
    buffer_.Resize(end + length + 1, freeExtra);
    TMemoryCopier::Copy(buffer_.GetData() + end, data, length);
    buffer_[end + length] = '\0';
}

void CCharString::Insert(const char* text, int position) {
    const int end = GetLength();
    if (!text || position < 0 || position > end) return;
    if (Contains(text)) return Insert(std::string(text).c_str(), position);

    const int length = StringLength(text);
    buffer_.Resize(end + length + 1, false);
    char* gap = buffer_.GetData() + position;
    std::memmove(gap + length, gap, end - position);
    std::memcpy(gap, text, length);
    buffer_[end + length] = '\0';
}

int CCharString::Replace(const char* pattern, const char* replacement) {
    const int count = CountOccurrences(pattern);
    if (count == 0) return 0;

    const int patternLength = StringLength(pattern);
    const int replacementLength = StringLength(replacement);
    const int length = GetLength() + count * (replacementLength - patternLength);
    if (length == 0) {
        Attach(nullptr);
        return count;
    }

    auto result = std::make_unique_for_overwrite<char[]>(length + 1);
    char* out = result.get();
    const char* rest = GetString();
    while (const char* found = std::strstr(rest, pattern)) {
        out = std::copy(rest, found, out);
        out = std::copy_n(replacement, replacementLength, out);
        rest = found + patternLength;
    }
    std::copy(rest, GetString() + GetLength() + 1, out);
    buffer_.Attach(std::move(result), length + 1);
    return count;
}

void CCharString::SetSubString(const CCharString& source, int first, int last, bool freeExtra) {
    const int length = source.GetLength();
    if (first >= length) return Clear(true);
    last = std::min(last, length - 1);
    if (last < first) return Clear(freeExtra);
    Assign(source.GetString() + first, last - first + 1, freeExtra);
}

void CCharString::GetSubString(int first, int last, CCharString& out) const {
    out.SetSubString(*this, first, last, true);
}

void CCharString::SetLeft(const CCharString& source, int count, bool freeExtra) {
    if (count < 1) return Attach(nullptr);
    Assign(source.GetString(), std::min(count, source.GetLength()), freeExtra);
}

void CCharString::Truncate(int length, bool freeExtra) {
    length = std::max(length, 0);
    if (GetLength() <= length) return;
    buffer_.Resize(length + 1, freeExtra);
    buffer_[length] = '\0';
}

void CCharString::Clear(bool freeExtra) {
    buffer_.Resize(0, freeExtra);
}

void CCharString::Reserve(int length, bool freeExtra) {
    const int end = GetLength();
    buffer_.Resize(std::max(length, end) + 1, freeExtra);
    buffer_.Resize(end + 1, false);
    buffer_[end] = '\0';
}

void CCharString::Format(const char* format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    std::va_list again;
    va_copy(again, arguments);

    char text[256];
    const int length = FormatTextV(text, sizeof text, format, arguments);
    if (length < static_cast<int>(sizeof text)) {
        Set(length < 0 ? "" : text, false);
    } else {
        auto longText = std::make_unique_for_overwrite<char[]>(length + 1);
        FormatTextV(longText.get(), length + 1, format, again);
        Attach(longText.release());
    }

    va_end(again);
    va_end(arguments);
}

void CCharString::ToLower() {
    std::transform(buffer_.begin(), buffer_.end(), buffer_.begin(), ToLowerAscii);
}

bool CCharString::operator==(const CCharString& other) const {
    return StringsEqual(GetString(), other.GetString());
}

bool CCharString::operator==(const char* text) const {
    return StringsEqual(GetString(), OrEmpty(text));
}

bool CCharString::operator<(const CCharString& other) const {
    return std::strcmp(GetString(), other.GetString()) < 0;
}

int CCharString::CountOccurrences(const char* pattern) const {
    if (!pattern || !*pattern) return 0;
    int count = 0;
    for (const char* text = GetString(); (text = std::strstr(text, pattern)); ++count)
        text += std::strlen(pattern);
    return count;
}

int CCharString::Find(const char* pattern, int start) const {
    if (start >= GetLength()) return -1;
    const char* found = std::strstr(GetString() + start, pattern);
    return found ? static_cast<int>(found - GetString()) : -1;
}

int CCharString::FindChar(char character, int start) const {
    return FindCharIn(GetString(), GetLength(), character, start);
}

int CCharString::ReverseFindChar(char character, int start) const {
    return ReverseFindCharIn(GetString(), GetLength(), character, start);
}

void CCharString::Assign(const char* data, int length, bool freeExtra) {
    if (Contains(data)) return Assign(std::string(data, length).data(), length, freeExtra);

    // What the buffer holds is not worth keeping while it grows.
    buffer_.TNCDynamicVector::Resize(length + 1, freeExtra);
    std::memcpy(buffer_.GetData(), data, length);
    buffer_[length] = '\0';
}

bool CCharString::Contains(const char* data) const {
    const char* begin = buffer_.GetData();
    return begin && std::greater_equal<>()(data, begin) &&
           std::less<>()(data, begin + buffer_.GetCapacity());
}

bool MatchWildcard(const char* text, const char* pattern, bool caseSensitive, char terminator) {
    const auto isEnd = [terminator](char character) {
        return character == '\0' || character == terminator;
    };
    const auto areEqual = [caseSensitive](char a, char b) {
        return a == b || (!caseSensitive && ToLowerAscii(a) == ToLowerAscii(b));
    };

    const char* afterStar = nullptr;
    const char* starText = nullptr;
    while (!isEnd(*text)) {
        if (!isEnd(*pattern) && areEqual(*text, *pattern)) {
            ++text;
            ++pattern;
        } else if (!isEnd(*pattern) && *pattern == '*') {
            afterStar = ++pattern;
            starText = text;
        } else if (afterStar) {
            pattern = afterStar;
            text = ++starText;
        } else {
            return false;
        }
    }
    while (!isEnd(*pattern) && *pattern == '*')
        ++pattern;
    return isEnd(*pattern);
}

bool HasWildcard(const char* text) {
    return text && std::strchr(text, '*');
}

bool StringsEqual(const char* a, const char* b) {
    return a && b ? std::strcmp(a, b) == 0 : a == b;
}

int StringLength(const char* text) {
    return text ? static_cast<int>(std::strlen(text)) : 0;
}

char* StringDuplicate(const char* text) {
    if (!text) return nullptr;
    const int size = StringLength(text) + 1;
    return static_cast<char*>(std::memcpy(new char[size], text, size));
}

int StringFindChar(const char* text, char character, int start) {
    return text ? FindCharIn(text, StringLength(text), character, start) : -1;
}

int StringReverseFindChar(const char* text, char character, int start) {
    return text ? ReverseFindCharIn(text, StringLength(text), character, start <= 0 ? -1 : start)
                : -1;
}

int StringFindFirstOf(const char* text, const char* characters, int start) {
    if (start >= StringLength(text)) return -1;
    return static_cast<int>(std::strcspn(text + start, characters));
}

void IntToString(int value, CCharString& out, bool freeExtra) {
    char text[16];
    *std::to_chars(text, std::end(text), value).ptr = '\0';
    out.Set(text, freeExtra);
}

} // namespace Vantor::Core
