#pragma once

#include <CoreFoundation/CFAttributedString.h>
#include <CoreGraphics/CGContext.h>

typedef struct CTLine* CTLineRef;

// One line, whatever the text. The attributes of its first character hold for all of it.
CTLineRef CTLineCreateWithAttributedString(CFAttributedStringRef string);

// Answers the width. Each pointer may be null.
double CTLineGetTypographicBounds(CTLineRef line, CGFloat* ascent, CGFloat* descent,
                                  CGFloat* leading);
// What the line's ink covers, from the text position, y upwards.
CGRect CTLineGetImageBounds(CTLineRef line, CGContextRef context);
// Draws from the context's text position under its text matrix.
void CTLineDraw(CTLineRef line, CGContextRef context);
