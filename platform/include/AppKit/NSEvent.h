/*
 * Gives the numbers that tell events apart, the masks for choosing among them, and the modifier
 * bits and special characters of key events.
 */
#pragma once

#include <Foundation/NSGeometry.h>

enum NSEventType : NSUInteger {
    NSLeftMouseDown = 1,
    NSLeftMouseUp = 2,
    NSRightMouseDown = 3,
    NSRightMouseUp = 4,
    NSMouseMoved = 5,
    NSLeftMouseDragged = 6,
    NSRightMouseDragged = 7,
    NSMouseEntered = 8,
    NSMouseExited = 9,
    NSKeyDown = 10,
    NSKeyUp = 11,
    NSFlagsChanged = 12,
    NSCursorUpdate = 17,
    NSScrollWheel = 22,
    NSOtherMouseDown = 25,
    NSOtherMouseUp = 26,
    NSOtherMouseDragged = 27,
};

// The type's number is the position of its bit: NSKeyDown (10) gives 1 << 10 = 0x400. Masks of
// several types are joined with |.
constexpr NSUInteger NSEventMaskFromType(NSEventType type) {
    return NSUInteger(1) << type;
}
inline constexpr NSUInteger NSAnyEventMask = ~NSUInteger(0);

// Bits of an event's modifierFlags.
inline constexpr NSUInteger NSShiftKeyMask = 1 << 17;
inline constexpr NSUInteger NSControlKeyMask = 1 << 18;
inline constexpr NSUInteger NSAlternateKeyMask = 1 << 19;
inline constexpr NSUInteger NSCommandKeyMask = 1 << 20;
inline constexpr NSUInteger NSFunctionKeyMask = 1 << 23;
// Keeps bits 16 to 31, which hold the modifier masks above (bits 17 to 23), and clears the rest.
inline constexpr NSUInteger NSDeviceIndependentModifierFlagsMask = 0xFFFF0000;

// What the keys without a character give as one.
enum : char16_t {
    // These values lie in Unicode's private use area, so they do not clash with assigned
    // characters.
    NSUpArrowFunctionKey = 0xF700,
    NSDownArrowFunctionKey = 0xF701,
    NSLeftArrowFunctionKey = 0xF702,
    NSRightArrowFunctionKey = 0xF703,
    NSF1FunctionKey = 0xF704,
    NSInsertFunctionKey = 0xF727,
    NSDeleteFunctionKey = 0xF728,
    NSHomeFunctionKey = 0xF729,
    NSEndFunctionKey = 0xF72B,
    NSPageUpFunctionKey = 0xF72C,
    NSPageDownFunctionKey = 0xF72D,
};
