/*
 * Checks the string class, the free functions for searching and matching, and the tokenizer. Many
 * cases concern memory: whether a text has a buffer at all, and whether an edit works when its
 * source lies in the very buffer being changed. Others fix how positions and lengths beyond the
 * text are treated.
 */
#include "foundation/Core/CCharStringTokenizer.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Vantor::Core {
namespace {

// Tells a text without a buffer from an empty one with a buffer, which GetString does not reveal.
// Detach hands over the buffer, and Attach must give it back, or it would leak and the text would
// be lost.
bool HasBuffer(CCharString* text) {
    char* buffer = text->Detach();
    const bool hasBuffer = buffer != nullptr;
    text->Attach(buffer);
    return hasBuffer;
}

TEST(CCharString, EmptyTextsReadAsTextWithOrWithoutABuffer) {
    CCharString none(nullptr);
    EXPECT_FALSE(HasBuffer(&none));
    EXPECT_STREQ(none, "");
    EXPECT_EQ(none.GetLength(), 0);
    // Position 0 is valid even without a buffer, while 1 lies beyond the terminator and gives
    // null.
    ASSERT_NE(none.GetCharPointer(0), nullptr);
    EXPECT_EQ(none.GetCharPointer(1), nullptr);
    // Duplicate returns a new array even for a text without a buffer; the caller has to delete it.
    const std::unique_ptr<char[]> copy(none.Duplicate());
    EXPECT_STREQ(copy.get(), "");

    none.Append("", false);
    EXPECT_FALSE(HasBuffer(&none));
    // Appending zero characters of a text that is not empty does create a buffer, unlike appending
    // "" above.
    none.Append("xyz", 0, false);
    EXPECT_TRUE(HasBuffer(&none));
    EXPECT_STREQ(none, "");
}

TEST(CCharString, EditsText) {
    CCharString text("uvwxyz");
    CCharString part;
    // Lengths beyond the source are cut to what is there: from position 2 four characters remain.
    text.GetSubString(2, 100, part);
    EXPECT_STREQ(part, "wxyz");
    part.SetLeft("xyz", 10, false);
    EXPECT_STREQ(part, "xyz");
    part.SetLeft(CCharString(), 1, false);
    EXPECT_STREQ(part, "");
    // Position 6 equals the length and appends. Position 99 lies beyond the end, and that
    // insertion is ignored.
    text.Insert("--", 6);
    text.Insert(">", 0);
    text.Insert("no", 99);
    EXPECT_STREQ(text, ">uvwxyz--");
    text.Truncate(3, true);
    EXPECT_STREQ(text, ">uv");
    text.Append("\xC3\x84 ABC", false);
    // Affects ASCII letters alone; the two bytes of the UTF-8 letter must come through unchanged.
    text.ToLower();
    EXPECT_STREQ(text, ">uv\xC3\x84 abc");
    // Reserving less than the length must not cut the text.
    text.Reserve(1, true);
    EXPECT_STREQ(text, ">uv\xC3\x84 abc");
}

TEST(CCharString, ReplacesEveryOccurrence) {
    CCharString text("aaa");
    EXPECT_EQ(text.Replace("q", "x"), 0);
    // The search goes on behind the inserted text; otherwise the "aa" within "<aa>" would be found
    // again and again.
    EXPECT_EQ(text.Replace("aa", "<aa>"), 1);
    EXPECT_STREQ(text, "<aa>a");
    EXPECT_EQ(text.Replace("a", ""), 3);
    EXPECT_STREQ(text, "<>");
    EXPECT_EQ(text.Replace("<>", ""), 1);
    // Once the last characters are replaced by nothing, the buffer is given up as well.
    EXPECT_FALSE(HasBuffer(&text));
}

TEST(CCharString, TakesTextFromItself) {
    CCharString text("0123456789");
    // In each step here the source points into the target's own buffer, so it must be read before
    // that buffer is freed or overwritten.
    text.Append(text, true);
    EXPECT_STREQ(text, "01234567890123456789");
    // Position 18 of the 20 characters reads "89", which goes in behind the first 0.
    text.Insert(text.GetCharPointer(18), 1);
    EXPECT_STREQ(text, "0891234567890123456789");
    text = text.GetCharPointer(18);
    EXPECT_STREQ(text, "6789");
    text.SetSubString(text, 1, 2, true);
    EXPECT_STREQ(text, "78");
    text.Format("%s%s", text.GetString(), text.GetString());
    EXPECT_STREQ(text, "7878");
}

TEST(CCharString, FormatsTextsOfAnyLength) {
    CCharString text;
    text.Reserve(50, true);
    text.Format("dsp.input%d", 12);
    EXPECT_STREQ(text, "dsp.input12");
    const std::string longText(1000, 'x');
    // The 1001 characters exceed the 50 reserved above, so the buffer has to grow.
    text.Format("%s!", longText.c_str());
    EXPECT_EQ(text.GetString(), longText + "!");
}

TEST(CCharString, SearchesFromEitherEnd) {
    const CCharString text("a/b/c");
    // Searches backwards, from the end for -1, otherwise from the given position: from 2 the slash
    // at 1 is found.
    EXPECT_EQ(text.ReverseFindChar('/', -1), 3);
    EXPECT_EQ(text.ReverseFindChar('/', 2), 1);
    EXPECT_EQ(text.ReverseFindChar('/', 0), -1);
    EXPECT_EQ(StringReverseFindChar(text, '/', 0), 3);
    // The terminator can be found, too, at the position that equals the length.
    EXPECT_EQ(text.FindChar('\0'), 5);
    EXPECT_EQ(text.FindChar('/', 6), -1);
    EXPECT_EQ(text.Find("/", 2), 3);
    EXPECT_EQ(text.Find("", 5), -1);
    // Occurrences do not overlap: "aaaa" holds two, not three.
    EXPECT_EQ(CCharString("aaaa").CountOccurrences("aa"), 2);
    // The result counts from the start position: the semicolon at 2 is 1 away from 1.
    EXPECT_EQ(StringFindFirstOf("ab;c", ";,", 1), 1);
    EXPECT_EQ(StringFindFirstOf("ab", ";", 2), -1);
}

TEST(CCharString, MatchesWildcards) {
    // The terminator ends the text early, so "xyz;uvw" is matched as "xyz". For "abcbcd" the star
    // must try again: the "bc" at 1 is not followed by "d", the one at 3 is.
    struct {
        const char* text;
        const char* pattern;
        bool caseSensitive;
        char terminator;
        bool matches;
    } const cases[] = {
        {"Hello.XML", "*.xml", false, '\0', true},
        {"Hello.XML", "*.xml", true, '\0', false},
        {"xyz;uvw", "x*z", true, ';', true},
        {"*b", "*", true, '\0', false},
        {"", "*", true, '\0', true},
        {"abcbcd", "a*bcd", true, '\0', true},
        {"abc", "a*b", true, '\0', false},
        {"abc", "abc**", true, '\0', true},
        {"abc", "ab", true, '\0', false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MatchWildcard(c.text, c.pattern, c.caseSensitive, c.terminator), c.matches)
            << c.text << " against " << c.pattern;
}

TEST(CCharStringTokenizer, WalksBothWays) {
    const auto walk = [](const char* text, bool forward) {
        const CCharString source(text);
        CCharStringTokenizer tokenizer(source, ',');
        std::vector<std::string> tokens;
        for (forward ? tokenizer.First() : tokenizer.Last(); !tokenizer.IsEnd();
             forward ? tokenizer.Next() : tokenizer.Previous())
            tokens.push_back(tokenizer.GetToken().GetString());
        return tokens;
    };
    // An empty text has no tokens, whereas a lone comma has two empty ones. A comma at either end
    // adds an empty token there.
    const std::vector<std::vector<std::string>> cases = {{},       {"a"},     {"a", "", "b"},
                                                         {"", ""}, {"a", ""}, {"", "a"}};
    // Taken by value, since the tokens are reversed below for the backward walk.
    for (auto tokens : cases) {
        std::string text;
        for (const auto& token : tokens)
            text += (&token == &tokens.front() ? "" : ",") + token;
        EXPECT_EQ(walk(text.c_str(), true), tokens) << text;
        std::reverse(tokens.begin(), tokens.end());
        EXPECT_EQ(walk(text.c_str(), false), tokens) << text;
    }

    const CCharString source("a,b,c");
    CCharStringTokenizer tokenizer(source, ',');
    tokenizer.First();
    tokenizer.Next();
    tokenizer.Next();
    // Changes direction in the middle of a walk: back from "c" to "b", then on to "c" again.
    tokenizer.Previous();
    EXPECT_STREQ(tokenizer.GetToken(), "b");
    tokenizer.Next();
    EXPECT_STREQ(tokenizer.GetToken(), "c");
}

} // namespace
} // namespace Vantor::Core
