#include "platform/appkit/views/KeyViews.h"

#include "platform/appkit/views/NSView.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

namespace platform::appkit {
namespace {

// What stands in a row need not be of one height.
bool StandInOneRow(const NSRect& a, const NSRect& b) {
    const CGFloat apart = a.origin.y + a.size.height / 2 - b.origin.y - b.size.height / 2;
    return std::abs(apart) < std::min(a.size.height, b.size.height) / 2;
}

void CollectKeyViews(NSView* view, std::vector<NSView*>& found) {
    if (view->isHidden()) return;
    if (messages::canBecomeKeyView(view)) found.push_back(view);
    std::vector<std::pair<NSRect, NSView*>> children;
    for (const Ref<NSView>& child : view->Subviews())
        children.emplace_back(child->ConvertToWindow(child->bounds()), child);
    std::ranges::stable_sort(children, std::greater(),
                             [](const auto& child) { return CGRectGetMaxY(child.first); });
    for (auto row = children.begin(); row != children.end();) {
        const auto end = std::find_if_not(row + 1, children.end(), [&](const auto& child) {
            return StandInOneRow(child.first, row->first);
        });
        std::stable_sort(row, end, [](const auto& a, const auto& b) {
            return a.first.origin.x < b.first.origin.x;
        });
        row = end;
    }
    for (const auto& [rect, child] : children)
        CollectKeyViews(child, found);
}

} // namespace

std::vector<NSView*> FindKeyViews(NSView* root) {
    std::vector<NSView*> found;
    if (root) CollectKeyViews(root, found);
    return found;
}

} // namespace platform::appkit
