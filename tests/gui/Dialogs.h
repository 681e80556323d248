#pragma once

#include "platform/appkit/controls/NSButton.h"
#include "platform/appkit/controls/NSTextField.h"
#include "platform/appkit/menus/NSPopUpButton.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/gui/GuiTest.h"

#include <algorithm>
#include <stdexcept>

// The user in front of the platform's controls, and of windows whose widgets a test cannot reach.
namespace Vantor::GUI::User {

inline constexpr char kReturn[] = "\r";
inline constexpr char kEscape[] = "\x1B";

inline NSWindow* KeyWindow() {
    return NSApplication::sharedApplication()->keyWindow();
}

inline long CountWindows() {
    return std::ranges::count_if(NSApplication::sharedApplication()->Windows(),
                                 [](const NSWindow* window) { return window->isVisible(); });
}

/// The views of a class that are seen inside a view, in the order of their creation.
template <class View>
std::vector<View*> FindViews(NSView* root) {
    std::vector<View*> found;
    if (View* const view = platform::Cast<View>(root)) found.push_back(view);
    for (const auto& child : root->Subviews())
        std::ranges::copy(FindViews<View>(child), std::back_inserter(found));
    return found;
}

/// Of the window in front.
template <class View>
std::vector<View*> FindViews() {
    return FindViews<View>(KeyWindow()->contentView());
}

inline std::vector<NSButton*> FindButtons(const std::string& title) {
    std::vector<NSButton*> buttons = FindViews<NSButton>();
    std::erase_if(buttons, [&](NSButton* button) {
        return platform::Cast<NSPopUpButton>(button) || platform::TextOf(button->title()) != title;
    });
    return buttons;
}

inline void Click(NSView* view) {
    const NSRect rect = view->ConvertToWindow(view->bounds());
    platform::testing::TurnFor(1); // no double click
    platform::testing::Click(view->window(), {rect.origin.x + rect.size.width / 2,
                                              rect.origin.y + rect.size.height / 2});
    platform::testing::Turn();
}

inline void Click(const IWidget& widget) {
    Click(static_cast<NSView*>(widget.GetNativeHandle()));
}

inline void Choose(NSView* list, const std::string& title) {
    platform::testing::AnswerNextMenu({title});
    Click(list);
}

/// Key by key, into the window in front.
inline void TypeText(const std::string& text) {
    for (const char letter : text) {
        platform::testing::Type(KeyWindow(), std::string(1, letter));
        platform::testing::Turn();
    }
}

/// In place of the field's text.
inline void TypeInto(NSTextField* field, const std::string& text) {
    field->selectText(nullptr);
    TypeText(text);
}

inline NSTextField* FieldOf(const IWidget& box) {
    return static_cast<NSTextField*>(box.GetNativeHandle());
}

inline std::string TextIn(const NSTextField* field) {
    return platform::TextOf(field->stringValue());
}

inline std::string TextIn(const NSPopUpButton* list) {
    return platform::TextOf(list->itemAtIndex(list->indexOfSelectedItem())->title());
}

} // namespace Vantor::GUI::User
