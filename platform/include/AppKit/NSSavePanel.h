#pragma once

#include <Foundation/NSGeometry.h>

// What file panels answer.
inline constexpr NSInteger NSCancelButton = 0;
inline constexpr NSInteger NSOKButton = 1;
