/*
 * Gives Foundation's names to the CoreGraphics geometry; as these are aliases, values pass between
 * the two without conversion.
 */
#pragma once

#include <CoreGraphics/CGGeometry.h>

#include <climits>

typedef long NSInteger;
typedef unsigned long NSUInteger;

inline constexpr NSInteger NSNotFound = LONG_MAX;

typedef CGPoint NSPoint;
typedef CGSize NSSize;
typedef CGRect NSRect;

constexpr NSPoint NSMakePoint(CGFloat x, CGFloat y) {
    return {x, y};
}

constexpr NSRect NSMakeRect(CGFloat x, CGFloat y, CGFloat width, CGFloat height) {
    return {{x, y}, {width, height}};
}
