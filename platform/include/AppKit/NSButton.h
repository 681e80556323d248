/*
 * Names the numbers passed and returned for buttons: their kind, their bezel and whether they are
 * on.
 */
#pragma once

#include <Foundation/NSGeometry.h>

enum NSButtonType : NSUInteger {
    NSMomentaryLightButton = 0, // a push button
    NSPushOnPushOffButton = 1,
    NSSwitchButton = 3, // a check box
};

inline constexpr NSUInteger NSRoundedBezelStyle = 1;

inline constexpr NSInteger NSOffState = 0;
inline constexpr NSInteger NSOnState = 1;
