/*
 * Option bits for a tracking area, joined with |: what it reports, when, and over which rectangle.
 */
#pragma once

#include <Foundation/NSGeometry.h>

inline constexpr NSUInteger NSTrackingMouseEnteredAndExited = 0x01;
inline constexpr NSUInteger NSTrackingMouseMoved = 0x02;
inline constexpr NSUInteger NSTrackingActiveInActiveApp = 0x40;
inline constexpr NSUInteger NSTrackingInVisibleRect = 0x200;
inline constexpr NSUInteger NSTrackingEnabledDuringMouseDrag = 0x400;
