#pragma once

#include <iosfwd>
#include <string>
#include <vector>

namespace Manual {

enum class EBlock { kTitle, kHeading, kParagraph, kTerm, kCode, kPicture };

/// Texts are in the markup of Pango.
struct CBlock {
    EBlock kind;
    /// The name of the file for a picture.
    std::string text;
    /// What the text of a term explains.
    std::string term = {};
};

/// Reads the few forms of Markdown that the manual uses: "#" and "##", paragraphs, lists of
/// "- **term**: text", code indented by four blanks, "![](picture)", and **bold** and `code` words.
std::vector<CBlock> ReadManual(std::istream& source);

} // namespace Manual
