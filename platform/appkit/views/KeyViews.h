#pragma once

#include <vector>

struct NSView;

namespace platform::appkit {

// The views that Tab can reach, in its order: those in one view row by row, before it goes on
// beside that view. Null has none.
std::vector<NSView*> FindKeyViews(NSView* root);

} // namespace platform::appkit
