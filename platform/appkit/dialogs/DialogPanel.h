#pragma once

#include "platform/appkit/controls/NSButton.h"
#include "platform/appkit/views/NSWindow.h"

namespace platform::appkit {

// What alerts and file panels have in common: a window on top of all others with a row of buttons.
// Return presses the one that has the focus or else the first, Escape the one that cancels.
struct DialogPanel : NSPanel {
    static constexpr const char* ClassName = "NSDialogPanel";
    using Super = NSPanel;
    static MethodList Methods();

    static constexpr CGFloat kMargin = 16;
    static constexpr CGFloat kSpacing = 8;
    static constexpr NSSize kButtonSize{80, 25};
    // Where the content may start, above the buttons.
    static constexpr CGFloat kContentBottom = kMargin + kButtonSize.height + kMargin;

    DialogPanel();

    NSButton* AddButton(const std::string& title, id target, SEL action);
    const std::vector<Ref<NSButton>>& Buttons() const { return buttons_; }
    NSButton* CancelButton() const;

    // Empties the window, gives its content this size and puts the buttons into it, from the right
    // to the left; makes it wider for them when it must.
    void Arrange(NSSize size);
    void Add(NSView* view, NSRect frame);

    // In the middle of the screen, until a button's action ends the modal run with its code.
    NSInteger Run();

    void keyDown(NSEvent* event);

private:
    std::vector<Ref<NSButton>> buttons_;
};

// Lines of text that only stand there.
struct Label : NSView {
    static constexpr const char* ClassName = "NSLabel";
    using Super = NSView;
    static MethodList Methods();

    static Ref<Label> Make(std::vector<std::string> lines, CTFontRef font = look::SystemFont());
    NSSize NeededSize() const;
    const std::vector<std::string>& Lines() const { return lines_; }

    bool isFlipped() { return true; }
    void drawRect(NSRect dirty);

private:
    std::vector<std::string> lines_;
    Ref<CTFont> font_;
};

} // namespace platform::appkit
