#pragma once

#include "platform/appkit/views/NSWindow.h"

#include <functional>
#include <string>
#include <vector>

// What tests do in place of a user. Input goes the same way as that of a real screen: it is queued,
// and handled by the next turn of the loop. Points are in the window's coordinates.
namespace platform::testing {

using appkit::MouseButton;

// Windows are shown nowhere, though there may be a screen. Before the first window.
void UseNoScreen();

void Move(NSWindow* window, NSPoint point, NSUInteger modifierFlags = 0);
void Press(NSWindow* window, NSPoint point, MouseButton button = MouseButton::Left,
           NSUInteger modifierFlags = 0);
void Release(NSWindow* window, NSPoint point, MouseButton button = MouseButton::Left,
             NSUInteger modifierFlags = 0);
// Press and release in one go: a control that follows the mouse until the release waits for it.
void Click(NSWindow* window, NSPoint point, MouseButton button = MouseButton::Left,
           NSUInteger modifierFlags = 0);
void Scroll(NSWindow* window, NSPoint point, double lines, NSUInteger modifierFlags = 0);
void LeaveWindow(NSWindow* window);
// Presses and releases a key; characters in UTF-8.
void Type(NSWindow* window, const std::string& character, NSUInteger modifierFlags = 0);

// Handles all that waits.
void Turn();
// Lets time pass, without waiting for it: timers fire in their order. Nothing else keeps two
// clicks at one place from being a double click.
void TurnFor(CFTimeInterval seconds);

// Is called inside the next modal run or menu, which would wait for a user otherwise.
void AnswerNextModalRun(std::function<void()> answer);

// The user's answers, given with mouse and keyboard like his own. One that is not possible throws.
// Presses the button with that title in the next alert or other modal window.
void AnswerNextAlert(const std::string& button);
// Enters the path into the next file panel and confirms it; cancels without one.
void AnswerNextPanel(const std::string& path);
// Chooses from the next menu: the titles of the items that lead to submenus, and that of the last.
// Dismisses it without any.
void AnswerNextMenu(std::vector<std::string> titles);

// What the window shows, as 0xAARRGGBB.
uint32_t PixelAt(NSWindow* window, NSPoint point);
bool WritePng(NSWindow* window, const std::string& path);
// All visible windows, as they lie on the screen.
bool WriteScreenPng(const std::string& path);

} // namespace platform::testing
