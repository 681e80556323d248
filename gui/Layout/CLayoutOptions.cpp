/*
 * Passes positions and numbers on to Set but drops NaN, which never equals itself and would notify
 * every time.
 */
#include "gui/Layout/CLayoutOptions.h"

#include <cmath>

namespace Vantor::Layout {

void CLayoutOptions::SetPosition(std::optional<int>& member, int position) {
    Set(member, std::optional(position));
}

void CLayoutOptions::SetNumber(float& member, float value) {
    if (!std::isnan(value)) Set(member, value);
}

} // namespace Vantor::Layout
