#pragma once

#include <CoreFoundation/CFString.h>
#include <CoreGraphics/CGAffineTransform.h>

// AppKit's controls take it as their font, too.
typedef struct CTFont* CTFontRef;

typedef uint32_t CTFontSymbolicTraits;
inline constexpr CTFontSymbolicTraits kCTFontItalicTrait = 1;
inline constexpr CTFontSymbolicTraits kCTFontBoldTrait = 2;

enum CTFontUIFontType { kCTFontSystemFontType = 2 };

// A family's or a font's name; an unknown one gives a substitute. Size 0 is the default size.
CTFontRef CTFontCreateWithName(CFStringRef name, CGFloat size, const CGAffineTransform* matrix);
CTFontRef CTFontCreateUIFontForLanguage(CTFontUIFontType type, CGFloat size, CFStringRef language);
// The same font with the traits of the mask replaced. Size 0 keeps the size.
CTFontRef CTFontCreateCopyWithSymbolicTraits(CTFontRef font, CGFloat size,
                                             const CGAffineTransform* matrix,
                                             CTFontSymbolicTraits traits,
                                             CTFontSymbolicTraits mask);

CFStringRef CTFontCopyFamilyName(CTFontRef font);
CGFloat CTFontGetSize(CTFontRef font);
CTFontSymbolicTraits CTFontGetSymbolicTraits(CTFontRef font);
