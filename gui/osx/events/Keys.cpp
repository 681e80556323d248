#include "gui/osx/events/Keys.h"

#include "gui/osx/SendMessage.h"

#include <AppKit/NSEvent.h>

#include <optional>

namespace Vantor::GUI {
namespace {

constexpr char16_t kEscape = 0x1B;
constexpr char16_t kRubOut = 0x7F;
constexpr char16_t kMenuKey = 0xF735;

/// Keys such as User, Print and Undo, which few keyboards have.
bool IsIgnored(char16_t character) {
    return (character >= 0xF736 && character <= 0xF73B) ||
           (character >= 0xF73F && character <= 0xF747);
}

bool HasFlag(id event, NSUInteger mask) {
    return SendMessage<NSUInteger>(event, "modifierFlags") & mask;
}

std::optional<char16_t> GetOnlyCharacter(id event) {
    const id text = SendMessage<id>(event, "charactersIgnoringModifiers");
    if (SendMessage<NSUInteger>(text, "length") != 1) return std::nullopt;
    return SendMessage<char16_t>(text, "characterAtIndex:", NSUInteger(0));
}

EKeyCode TranslateCharacter(char16_t character, bool isFunctionKey) {
    switch (character) {
    case '\t':
        return EKeyCode::Tab;
    case '\r':
        return EKeyCode::Return;
    case kEscape:
        return EKeyCode::Escape;
    case ' ':
        return EKeyCode::Space;
    case kRubOut:
    case NSDeleteFunctionKey:
        return isFunctionKey ? EKeyCode::Delete : EKeyCode::Backspace;
    case NSUpArrowFunctionKey:
        return EKeyCode::Up;
    case NSDownArrowFunctionKey:
        return EKeyCode::Down;
    case NSLeftArrowFunctionKey:
        return EKeyCode::Left;
    case NSRightArrowFunctionKey:
        return EKeyCode::Right;
    case NSPageUpFunctionKey:
        return EKeyCode::PageUp;
    case NSPageDownFunctionKey:
        return EKeyCode::PageDown;
    case kMenuKey:
        return EKeyCode::Alt;
    default:
        return IsIgnored(character) ? EKeyCode::None : EKeyCode::Character;
    }
}

} // namespace

EKeyCode TranslateKeyEvent(NativeHandle event) {
    const auto type = SendMessage<NSUInteger>(event, "type");
    if (type == NSFlagsChanged) {
        if (HasFlag(event, NSAlternateKeyMask)) return EKeyCode::Alt;
        return HasFlag(event, NSShiftKeyMask) ? EKeyCode::Shift : EKeyCode::None;
    }
    if (type != NSKeyDown && type != NSKeyUp) return EKeyCode::None;
    const auto character = GetOnlyCharacter(event);
    if (!character) return EKeyCode::None;
    return TranslateCharacter(*character, HasFlag(event, NSFunctionKeyMask));
}

int GetCharacterOfKeyEvent(NativeHandle event) {
    const auto character = GetOnlyCharacter(event);
    return character && *character <= 0xFF ? static_cast<signed char>(*character) : -1;
}

bool IsModifierKeyDown(EModifierKey key, NativeHandle event) {
    switch (key) {
    case EModifierKey::Alt:
        return HasFlag(event, NSAlternateKeyMask);
    case EModifierKey::Shift:
        return HasFlag(event, NSShiftKeyMask);
    case EModifierKey::Control:
        return HasFlag(event, NSControlKeyMask);
    }
    return false;
}

} // namespace Vantor::GUI
