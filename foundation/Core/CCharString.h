#pragma once

#include "foundation/Core/Numbers.h"
#include "foundation/Core/TDynamicVector.h"

namespace Vantor::Core {

/// The owned text of the whole system: bytes with a terminating NUL, no character set implied.
///
/// Texts are never null on the way out: an empty string yields "". Many setters take freeExtra:
/// false keeps the buffer for the next text, which is right for strings that are refilled often.
/// Any source text may lie inside the string itself.
class CCharString {
public:
    CCharString() = default;
    CCharString(const char* text) { Set(text, true); }
    CCharString(const CCharString& other) { Set(other, true); }
    /// With takeOwnership the string adopts a buffer made by new char[], else it copies it.
    CCharString(char* buffer, bool takeOwnership);

    CCharString& operator=(const char* text);
    CCharString& operator=(const CCharString& other);

    operator const char*() const { return GetString(); }
    const char* GetString() const { return buffer_.GetSize() < 2 ? "" : buffer_.GetData(); }
    int GetLength() const { return std::max(buffer_.GetSize() - 1, 0); }
    bool IsEmpty() const { return GetLength() == 0; }
    /// The index GetLength() designates the terminator; null beyond it.
    const char* GetCharPointer(int index) const;

    /// Adopts a NUL-terminated buffer made by new char[]; null leaves no buffer.
    void Attach(char* buffer);
    /// Hands the buffer, possibly null, to the caller, who frees it with delete[].
    char* Detach();
    /// A copy of the text that the caller frees with delete[]; never null.
    char* Duplicate() const;

    void Set(const char* text, bool freeExtra);
    void Set(const CCharString& other, bool freeExtra);
    void Append(const char* text, bool freeExtra);
    void Append(const CCharString& other, bool freeExtra);
    void Append(const char* data, int length, bool freeExtra);
    void Insert(const char* text, int position);
    /// Replaces every occurrence and returns how many there were.
    int Replace(const char* pattern, const char* replacement);

    /// Takes the characters first to last, both included, as far as the source has them.
    void SetSubString(const CCharString& source, int first, int last, bool freeExtra);
    void GetSubString(int first, int last, CCharString& out) const;
    void SetLeft(const CCharString& source, int count, bool freeExtra);
    void Truncate(int length, bool freeExtra);
    void Clear(bool freeExtra);
    void Reserve(int length, bool freeExtra);

    [[gnu::format(printf, 2, 3)]] void Format(const char* format, ...);
    /// Lowers the ASCII letters.
    void ToLower();

    bool operator==(const CCharString& other) const;
    bool operator==(const char* text) const;
    bool operator<(const CCharString& other) const;

    int CountOccurrences(const char* pattern) const;
    // The searches return the index found, or -1.
    int Find(const char* pattern, int start = 0) const;
    int FindChar(char character, int start = 0) const;
    /// Searches backwards from start; -1 starts at the end.
    int ReverseFindChar(char character, int start = -1) const;

    bool ToDouble(double& value) const { return StringToDouble(GetString(), value) > 0; }
    bool ToInt(int& value, int base = 10) const {
        return StringToInt(GetString(), value, base) > 0;
    }

private:
    using Buffer = TDynamicVector<char, CExpGrowthStrategy, TMemoryCopier>;

    void Assign(const char* data, int length, bool freeExtra);
    bool Contains(const char* data) const;

    Buffer buffer_;
};

/// Matches the whole text against a pattern in which '*' stands for any run of characters. Both
/// also end at the terminator character. A '*' in the text is an ordinary character that only the
/// pattern's '*' equals, so "*b" does not match "*".
bool MatchWildcard(const char* text, const char* pattern, bool caseSensitive,
                   char terminator = '\0');
bool HasWildcard(const char* text);

/// The text itself, never null.
constexpr const char* OrEmpty(const char* text) {
    return text ? text : "";
}
/// Null equals only null.
bool StringsEqual(const char* a, const char* b);
int StringLength(const char* text);
/// A copy that the caller frees with delete[]; null for null.
char* StringDuplicate(const char* text);
int StringFindChar(const char* text, char character, int start = 0);
/// Searches backwards from start; unlike in CCharString, 0 starts at the end.
int StringReverseFindChar(const char* text, char character, int start = 0);
/// The number of characters from start on that precede the first of the given ones.
int StringFindFirstOf(const char* text, const char* characters, int start = 0);

/// Writes the value in decimal. Lists in stored data append it to their prefix as an element's key.
void IntToString(int value, CCharString& out, bool freeExtra);

} // namespace Vantor::Core
