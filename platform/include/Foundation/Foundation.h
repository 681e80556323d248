#pragma once

#include <CoreFoundation/CoreFoundation.h>
#include <Foundation/NSGeometry.h>
#include <Foundation/NSPathUtilities.h>
#include <objc/runtime.h>
