/*
 * Shortens text to a limit in bytes, either by cutting its end or by leaving out characters within
 * it. Abbreviating splits the text into words and hands the number of excess bytes from one helper
 * to the next; each returns what it could not remove, and a final cut takes the rest. Both public
 * functions have the same signature, so that CTextDrawer can pick one and try it at several
 * lengths.
 */
#include "graphics/text/TextFitting.h"

#include <algorithm>
#include <string>
#include <vector>

namespace Vantor::Graphics {

namespace {

// Only ASCII letters are ever left out, and no capitals or digits: they carry the meaning.

bool IsLetterIn(char c, const char* letters) {
    // strchr also finds the terminator, so without the first test a zero byte would count as part
    // of the list.
    return c != '\0' && std::strchr(letters, c) != nullptr;
}

bool IsPunctuation(char c) {
    return IsLetterIn(c, "!\"#$%&'*+,-./:;<=>?@[\\]^_`{|}~"); // brackets stay in pairs
}

bool IsDroppableCharacter(char c) {
    return (c >= 'a' && c <= 'z') || IsPunctuation(c);
}

// Removes up to count characters of the range [first, last) for which the test holds, from the end.
// Answers how many are still to be removed.
template <class Test>
int Drop(std::string& word, int count, size_t first, size_t last, Test test) {
    if (count <= 0 || first >= last) return count;
    // Marks first and closes the gaps afterwards: the tests read the word by index, even the
    // character before, and must see it unchanged.
    std::vector<bool> isDropped(word.size());
    for (size_t i = last; i-- > first && count > 0;) {
        if (!test(i)) continue;
        isDropped[i] = true;
        --count;
    }
    size_t kept = 0;
    for (size_t i = 0; i < word.size(); ++i)
        if (!isDropped[i]) word[kept++] = word[i];
    word.resize(kept);
    return count;
}

std::string RemoveSpaces(std::string text, int count) {
    Drop(text, count, 0, text.size(), [&](size_t i) { return text[i] == ' '; });
    return text;
}

int DropPunctuation(std::string& word, int count) {
    return Drop(word, count, 0, word.size(), [&](size_t i) { return IsPunctuation(word[i]); });
}

int DropVowels(std::string& word, int count) {
    return Drop(word, count, 1, word.size(),
                [&](size_t i) { return IsLetterIn(word[i], "aeiouy"); });
}

// Sees what DropVowels left: "committee" with 6 to remove arrives as "cmmtt" with 2 to go, and
// leaves as "cmt".
int DropDoubledLetters(std::string& word, int count) {
    return Drop(word, count, 1, word.size(),
                [&](size_t i) { return IsDroppableCharacter(word[i]) && word[i] == word[i - 1]; });
}

int DropInnerLetters(std::string& word, int count) {
    const auto isDroppable = [&](size_t i) { return IsDroppableCharacter(word[i]); };
    if (word.empty()) return count; // it was all punctuation
    count = Drop(word, count, 1, word.size() - 1, isDroppable);
    // The last letter goes only after the inner ones, and max spares the letter of a one-letter
    // word.
    return Drop(word, count, std::max<size_t>(word.size() - 1, 1), word.size(), isDroppable);
}

std::vector<std::string> SplitWords(const std::string& text) {
    std::vector<std::string> words;
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find(' ', start), text.size());
        if (end > start) words.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return words;
}

} // namespace

Core::CCharString TruncateText(const Core::CCharString& text, int maxLength) {
    int length = std::clamp(maxLength, 0, text.GetLength());
    const auto isInsideCharacter = [&text](int index) {
        return (static_cast<unsigned char>(text.GetString()[index]) & 0xC0) == 0x80;
    };
    // A byte of the form 10xxxxxx continues a character, so the cut moves back to where that
    // character starts. "é" has two bytes: cut to 1, nothing is left.
    while (length > 0 && isInsideCharacter(length))
        --length;
    Core::CCharString result;
    result.SetLeft(text, length, true);
    return result;
}

Core::CCharString AbbreviateText(const Core::CCharString& text, int maxLength) {
    if (text.GetLength() <= maxLength) return text;
    const std::string whole = text.GetString();
    const int spaces = static_cast<int>(std::count(whole.begin(), whole.end(), ' '));
    int excess = text.GetLength() - std::max(maxLength, 0);
    if (excess <= spaces) return RemoveSpaces(whole, excess).c_str();

    // From here on all spaces go. "hello world" in 8 bytes has 3 too many: the space, the "o" of
    // "world" and then that of "hello" make it "hellwrld".
    excess -= spaces;
    std::vector<std::string> words = SplitWords(whole);
    for (const auto drop : {DropPunctuation, DropVowels, DropDoubledLetters, DropInnerLetters})
        for (auto word = words.rbegin(); word != words.rend(); ++word)
            excess = drop(*word, excess);

    std::string result;
    for (const std::string& word : words)
        result += word;
    return TruncateText(result.c_str(), static_cast<int>(result.size()) - excess);
}

} // namespace Vantor::Graphics
