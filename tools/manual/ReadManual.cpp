/*
 * Turns the lines of the manual into blocks in two passes. ReadManual first joins lines, where a
 * blank line or a new list item begins the next block, and BeginBlock tells the kind from the
 * first line. ToMarkup then runs over the joined texts, so that a pair of marks may span a line
 * break.
 */
#include "tools/manual/ReadManual.h"

#include <istream>
#include <string_view>
#include <utility>

namespace Manual {

namespace {

std::string ReplaceAll(std::string text, std::string_view mark, std::string_view odd,
                       std::string_view even) {
    bool isOdd = true;
    for (size_t at = 0; (at = text.find(mark, at)) != text.npos; isOdd = !isOdd) {
        const std::string_view replacement = isOdd ? odd : even;
        text.replace(at, mark.size(), replacement);
        // Goes on behind the replacement, or the "&" in "&amp;" would be found again without end.
        at += replacement.size();
    }
    return text;
}

std::string ToMarkup(std::string text) {
    // Comes first, or it would spoil the "&" of "&lt;"; the tags come after both, or their "<"
    // would be escaped.
    text = ReplaceAll(text, "&", "&amp;", "&amp;");
    text = ReplaceAll(text, "<", "&lt;", "&lt;");
    text = ReplaceAll(text, "**", "<b>", "</b>");
    return ReplaceAll(text, "`", "<span face='Liberation Mono' size='92%'>", "</span>");
}

CBlock BeginBlock(const std::string& line) {
    if (line.starts_with("# ")) return {EBlock::kTitle, line.substr(2)};
    if (line.starts_with("## ")) return {EBlock::kHeading, line.substr(3)};
    if (line.starts_with("    ")) return {EBlock::kCode, line.substr(4)};
    if (line.starts_with("![")) {
        const size_t start = line.rfind('(') + 1;
        return {EBlock::kPicture, line.substr(start, line.size() - start - 1)};
    }
    // In "- **Mix**: Text" end is 7, so the text begins at 11 and the term is the 3 letters from
    // 4.
    if (const size_t end = line.find("**: "); line.starts_with("- **") && end != line.npos)
        return {EBlock::kTerm, line.substr(end + 4), line.substr(4, end - 4)};
    return {EBlock::kParagraph, line};
}

} // namespace

std::vector<CBlock> ReadManual(std::istream& source) {
    std::vector<CBlock> blocks;
    bool isInBlock = false;
    for (std::string line; std::getline(source, line);) {
        const size_t indent = line.find_first_not_of(' ');
        const bool wasInBlock = std::exchange(isInBlock, indent != line.npos);
        if (!isInBlock) continue;
        // The first line with text comes in here, as wasInBlock is still false, so back() below
        // has a block.
        if (!wasInBlock || line.starts_with("- "))
            blocks.push_back(BeginBlock(line));
        else if (blocks.back().kind == EBlock::kCode)
            blocks.back().text += '\n' + BeginBlock(line).text;
        else
            blocks.back().text += ' ' + line.substr(indent);
    }
    for (CBlock& block : blocks) {
        block.text = ToMarkup(block.text);
        block.term = ToMarkup(block.term);
    }
    return blocks;
}

} // namespace Manual
