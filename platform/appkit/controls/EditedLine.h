#pragma once

#include <cstddef>
#include <string>

namespace platform::appkit {

// A line of text while somebody edits it: where the caret stands and what is selected. All places
// are counted in bytes and lie between characters.
class EditedLine {
public:
    const std::string& Text() const { return text_; }
    // Keeps the caret where it is, as far as the text reaches.
    void SetText(const std::string& text);

    // The end of the character that starts there, or the start of the one that ends there.
    size_t Beside(size_t place, int direction) const;

    size_t Caret() const { return caret_; }
    size_t SelectionStart() const { return caret_ < anchor_ ? caret_ : anchor_; }
    size_t SelectionEnd() const { return caret_ < anchor_ ? anchor_ : caret_; }
    std::string Selected() const;

    // Extending moves only the caret's end of the selection.
    void MoveTo(size_t place, bool extend);
    void Move(int direction, bool extend); // by a character: -1 to the left, 1 to the right
    void SelectAll();
    void SelectWordAt(size_t place);

    // Puts the text in the place of what is selected. Control characters, such as the line ends of
    // what was copied elsewhere, are left out. False when nothing changed.
    bool Insert(const std::string& text);
    // What is selected or, without a selection, the character to the left or to the right.
    bool Delete(int direction);

private:
    std::string text_;
    size_t caret_ = 0;
    size_t anchor_ = 0;
};

} // namespace platform::appkit
