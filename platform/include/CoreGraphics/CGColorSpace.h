/*
 * Creates the colour spaces that colours and bitmaps refer to; what a Create function returns is
 * given back with CGColorSpaceRelease.
 */
#pragma once

#include <CoreFoundation/CFString.h>

typedef struct CGColorSpace* CGColorSpaceRef;

extern const CFStringRef kCGColorSpaceGenericRGB;

CGColorSpaceRef CGColorSpaceCreateDeviceGray();
CGColorSpaceRef CGColorSpaceCreateDeviceRGB();
// Null for an unknown name.
CGColorSpaceRef CGColorSpaceCreateWithName(CFStringRef name);
void CGColorSpaceRelease(CGColorSpaceRef space);
size_t CGColorSpaceGetNumberOfComponents(CGColorSpaceRef space);
