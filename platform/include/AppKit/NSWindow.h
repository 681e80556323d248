/*
 * Numbers for making windows: style bits, backing store, order, title bar buttons and levels.
 */
#pragma once

#include <Foundation/NSGeometry.h>

// Bits of a window's style.
inline constexpr NSUInteger NSBorderlessWindowMask = 0;
inline constexpr NSUInteger NSTitledWindowMask = 1;
inline constexpr NSUInteger NSClosableWindowMask = 2;
inline constexpr NSUInteger NSUtilityWindowMask = 16;

inline constexpr NSUInteger NSBackingStoreBuffered = 2;

enum NSWindowOrderingMode : NSInteger { NSWindowBelow = -1, NSWindowOut = 0, NSWindowAbove = 1 };

enum NSWindowButton : NSUInteger {
    NSWindowCloseButton = 0,
    NSWindowMiniaturizeButton = 1,
    NSWindowZoomButton = 2,
};

// A higher level lies in front: a menu at 101 covers a modal panel at 8, which covers ordinary
// windows at 0.
inline constexpr NSInteger NSNormalWindowLevel = 0;
inline constexpr NSInteger NSModalPanelWindowLevel = 8;
inline constexpr NSInteger NSPopUpMenuWindowLevel = 101;
