/*
 * Turns lines of text from descriptor 0 into pointer and keyboard events for this process's own
 * windows, one per turn of the run loop. HasWork reports a buffered line or unread input; Work
 * then either hands one line from waiting_ to Perform or reads more bytes into waiting_. Perform
 * splits off the first word and calls the matching helper. The pointer's place is kept in the
 * window server, where mousemove notes it, so the button and colour commands act wherever the last
 * move left it.
 */
#include "tests/screen/Commands.h"

#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/testing/Testing.h"
#include "platform/appkit/views/NSApplication.h"

#include <poll.h>
#include <unistd.h>

#include <iostream>
#include <map>
#include <sstream>

using platform::appkit::MouseButton;
using platform::appkit::WindowServer;

namespace {

NSApplication& Application() {
    return *NSApplication::sharedApplication();
}

NSWindow* WindowUnderPointer() {
    const NSPoint pointer = NSEvent::mouseLocation();
    for (NSWindow* window : Application().Windows()) {
        // With overlapping windows the order of Windows() decides, as the first match wins.
        if (window->isVisible() && CGRectContainsPoint(window->frame(), pointer)) return window;
    }
    return nullptr;
}

void MovePointer(const std::string& place) {
    platform::appkit::PixelPoint pointer;
    std::istringstream(place) >> pointer.x >> pointer.y;
    // Noted before the lookup, because the window and the point below both come from
    // NSEvent::mouseLocation.
    WindowServer::Get().NotePointer(pointer);
    NSWindow* const window = WindowUnderPointer();
    if (!window) return;
    platform::testing::Move(window, window->convertScreenToBase(NSEvent::mouseLocation()));
}

void WriteColor() {
    NSWindow* const window = WindowUnderPointer();
    const NSPoint point = window->convertScreenToBase(NSEvent::mouseLocation());
    std::cout << "color " << std::hex << platform::testing::PixelAt(window, point) << std::endl;
}

// The character of a key that has a name; other keys are called what they write.
std::string KeyNamed(const std::string& name) {
    static const std::map<std::string, std::string> kKeys = {
        {"Return", "\r"},   {"Escape", "\x1B"},  {"Tab", "\t"},
        {"space", " "},     {"Up", "\uF700"},    {"Down", "\uF701"},
        {"Left", "\uF702"}, {"Right", "\uF703"}, {"BackSpace", "\x7F"}};
    const auto key = kKeys.find(name);
    return key != kKeys.end() ? key->second : name;
}

void Type(const std::string& characters) {
    if (NSWindow* window = Application().keyWindow()) platform::testing::Type(window, characters);
}

void UseButton(int number, bool press, bool release) {
    NSWindow* const window = WindowUnderPointer();
    if (!window) return;
    // X's numbering: 1 is left, 3 is right, and 2 becomes Other.
    const MouseButton button = number == 1   ? MouseButton::Left
                               : number == 3 ? MouseButton::Right
                                             : MouseButton::Other;
    const NSPoint point = window->convertScreenToBase(NSEvent::mouseLocation());
    // The wheel counts as two buttons.
    if (number == 4) return platform::testing::Scroll(window, point, 1);
    if (number == 5) return platform::testing::Scroll(window, point, -1);
    if (press) platform::testing::Press(window, point, button);
    if (release) platform::testing::Release(window, point, button);
}

} // namespace

Commands::Commands() {
    CFRunLoopGetCurrent()->AddSource(this);
}

Commands::~Commands() {
    // CFRunLoopGetCurrent is the calling thread's loop, so the object must end on the thread that
    // made it.
    CFRunLoopGetCurrent()->RemoveSource(this);
}

bool Commands::HasWork() {
    pollfd input{0, POLLIN, 0};
    // One read can bring several lines, and poll knows nothing of those already taken, hence the
    // look into waiting_. The timeout of 0 keeps the loop from blocking here.
    return waiting_.find('\n') != std::string::npos || poll(&input, 1, 0) > 0;
}

// One command at a time: the next may need what this one causes.
void Commands::Work() {
    if (const size_t end = waiting_.find('\n'); end != std::string::npos) {
        const std::string line = waiting_.substr(0, end);
        // With "key a\nkey b\n" waiting, "key a" is performed now and "key b\n" stays for the next
        // call.
        waiting_.erase(0, end + 1);
        return Perform(line);
    }
    char buffer[4096];
    const ssize_t length = read(0, buffer, sizeof buffer);
    if (length <= 0) return Application().stop(nullptr);
    // A line may arrive in pieces; they gather here until its newline comes.
    waiting_.append(buffer, static_cast<size_t>(length));
}

void Commands::Perform(const std::string& line) {
    std::istringstream words(line);
    std::string command, argument;
    words >> command >> std::ws;
    // Takes the rest of the line whole, so "type Slow Jet" keeps its inner space.
    std::getline(words, argument);
    if (command == "mousemove") return MovePointer(argument);
    if (command == "key") return Type(KeyNamed(argument));
    if (command == "color") return WriteColor();
    if (command == "type") {
        // The key window is looked up for each letter, so the text follows a change of focus.
        for (const char letter : argument)
            Type(std::string(1, letter));
    } else if (command == "picture") {
        platform::testing::WriteScreenPng(argument);
    } else {
        // mousedown only presses, mouseup only releases, and click does both.
        UseButton(std::stoi(argument), command != "mouseup", command != "mousedown");
    }
}
