#include "platform/appkit/controls/NSButton.h"
#include "platform/appkit/menus/MenuView.h"
#include "platform/appkit/testing/Testing.h"
#include "platform/appkit/views/NSApplication.h"

#include <algorithm>
#include <stdexcept>

namespace platform::testing {
namespace {

constexpr char kReturn[] = "\r";
constexpr char kEscape[] = "\x1B";

NSWindow* KeyWindow() {
    NSWindow* const window = NSApplication::sharedApplication()->keyWindow();
    if (!window) throw std::logic_error("no window has the keyboard");
    return window;
}

NSButton* FindButton(NSView* view, const std::string& title) {
    auto* const button = Cast<NSButton>(view);
    if (button && TextOf(button->title()) == title) return button;
    for (const Ref<NSView>& child : view->Subviews()) {
        if (NSButton* found = FindButton(child, title)) return found;
    }
    return nullptr;
}

appkit::MenuView* OpenMenu() {
    for (NSWindow* window : NSApplication::sharedApplication()->Windows()) {
        auto* const view = Cast<appkit::MenuView>(window->contentView());
        if (view && window->isVisible()) return view;
    }
    throw std::logic_error("no menu is open");
}

// Goes to each item with the arrow keys, as a user would.
void Choose(const appkit::MenuView* view, const std::vector<std::string>& titles) {
    NSWindow* const window = view->window();
    const std::string up = "\uF700", down = "\uF701", right = "\uF703";
    const NSMenu* menu = view->Menu();
    // Without any, the first key highlights the first item, as opening a submenu does.
    NSInteger highlighted = view->Highlighted();
    if (highlighted < 0) Type(window, down);
    for (const std::string& title : titles) {
        const auto& items = menu->Items();
        const auto item = std::find_if(items.begin(), items.end(), [&](const auto& other) {
            return other->CanBeChosen() && TextOf(other->title()) == title;
        });
        if (item == items.end()) throw std::logic_error("nobody can choose " + title);
        const auto first = std::find_if(items.begin(), items.end(),
                                        [](const auto& other) { return other->CanBeChosen(); });
        const NSInteger start = highlighted < 0 ? first - items.begin() : highlighted;
        const NSInteger end = item - items.begin();
        for (NSInteger place = std::min(start, end); place < std::max(start, end); ++place) {
            if (items[place]->CanBeChosen()) Type(window, start < end ? down : up);
        }
        menu = (*item)->submenu();
        highlighted = -1;
        Type(window, menu ? right : kReturn);
    }
}

} // namespace

void AnswerNextAlert(const std::string& button) {
    AnswerNextModalRun([button] {
        NSWindow* const window = KeyWindow();
        NSButton* const found = FindButton(window->RootView(), button);
        if (!found) throw std::logic_error("nobody can press " + button);
        const NSRect rect = found->ConvertToWindow(found->bounds());
        Click(window, {rect.origin.x + rect.size.width / 2, rect.origin.y + rect.size.height / 2});
    });
}

void AnswerNextPanel(const std::string& path) {
    AnswerNextModalRun([path] {
        if (!path.empty()) Type(KeyWindow(), path);
        Type(KeyWindow(), path.empty() ? kEscape : kReturn);
    });
}

void AnswerNextMenu(std::vector<std::string> titles) {
    AnswerNextModalRun([titles = std::move(titles)] {
        if (titles.empty()) return Type(OpenMenu()->window(), kEscape);
        Choose(OpenMenu(), titles);
    });
}

} // namespace platform::testing
