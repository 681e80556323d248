#pragma once

#include <Foundation/NSGeometry.h>
#include <objc/objc.h>

typedef struct NSArray NSArray;

enum NSSearchPathDirectory {
    NSApplicationDirectory = 1,
    NSLibraryDirectory = 5,
    NSDocumentDirectory = 9,
};

enum NSSearchPathDomainMask { NSUserDomainMask = 1, NSLocalDomainMask = 2 };

// The desktop's folders for this kind of file below the user's home, as absolute paths. Empty for
// other kinds and for a user without a home.
NSArray* NSSearchPathForDirectoriesInDomains(NSSearchPathDirectory directory,
                                             NSSearchPathDomainMask domains, BOOL expandTilde);
