/*
 * Edits a line of text by byte offsets. The selection lies between the anchor, which stays, and
 * the caret, which moves; either may come first, and when they are equal nothing is selected.
 * Insert and Delete change the selected range and leave the caret alone at its end, and Delete
 * without a selection first makes one with Move.
 */
#include "platform/appkit/controls/EditedLine.h"

#include "platform/corefoundation/String.h"

#include <algorithm>

namespace platform::appkit {
namespace {

// Far more than anybody reads in one line; a clipboard can hold anything.
constexpr size_t kLongest = 10000;

bool IsControl(char c) {
    return static_cast<unsigned char>(c) < 0x20 || c == 0x7F;
}

// Setting bit 0x20 folds upper case into lower: 'A', 0x41, becomes 0x61. Negative values are bytes
// of characters beyond ASCII, which all count as letters.
bool BelongsToWord(char c) {
    return c < 0 || (c >= '0' && c <= '9') || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z');
}

} // namespace

void EditedLine::SetText(const std::string& text) {
    text_ = text;
    const auto limit = [&](size_t place) {
        place = std::min(place, text_.size());
        // At the end of the text this reads the string's terminating null, which stops the loop.
        while (IsInsideCharacter(text_[place]))
            --place;
        return place;
    };
    caret_ = limit(caret_);
    anchor_ = limit(anchor_);
}

std::string EditedLine::Selected() const {
    return text_.substr(SelectionStart(), SelectionEnd() - SelectionStart());
}

void EditedLine::MoveTo(size_t place, bool extend) {
    caret_ = std::min(place, text_.size());
    if (!extend) anchor_ = caret_;
}

size_t EditedLine::Beside(size_t place, int direction) const {
    if (direction < 0 ? place == 0 : place == text_.size()) return place;
    // Goes on until it is off the inner bytes: from 0, before a character of two bytes, it passes
    // 1 and stops at 2.
    do {
        place += direction;
    } while (IsInsideCharacter(text_[place]));
    return place;
}

void EditedLine::Move(int direction, bool extend) {
    if (extend || caret_ == anchor_) return MoveTo(Beside(caret_, direction), extend);
    // With a selection, a plain move only drops it and goes to its edge, not a character further.
    MoveTo(direction < 0 ? SelectionStart() : SelectionEnd(), false);
}

void EditedLine::SelectAll() {
    anchor_ = 0;
    caret_ = text_.size();
}

void EditedLine::SelectWordAt(size_t place) {
    anchor_ = caret_ = std::min(place, text_.size());
    while (anchor_ > 0 && BelongsToWord(text_[anchor_ - 1]))
        --anchor_;
    while (caret_ < text_.size() && BelongsToWord(text_[caret_]))
        ++caret_;
}

bool EditedLine::Insert(const std::string& text) {
    std::string added = text;
    std::erase_if(added, IsControl);
    if (added.empty() || text_.size() + added.size() > kLongest) return false;
    text_.replace(SelectionStart(), Selected().size(), added);
    // The replacement leaves caret and anchor untouched, so SelectionStart is still the place
    // where the new text begins.
    MoveTo(SelectionStart() + added.size(), false);
    return true;
}

bool EditedLine::Delete(int direction) {
    if (caret_ == anchor_) Move(direction, true);
    // Still nothing selected after the move means that the caret is at that end of the text.
    if (caret_ == anchor_) return false;
    const size_t start = SelectionStart();
    text_.erase(start, Selected().size());
    MoveTo(start, false);
    return true;
}

} // namespace platform::appkit
