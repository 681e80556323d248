#include "platform/appkit/menus/MenuView.h"

#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>
#include <cmath>

namespace platform::appkit {
namespace {

constexpr CGFloat kMargin = 4;      // above the first and below the last item
constexpr CGFloat kCheckWidth = 24; // left of the titles
constexpr CGFloat kArrowWidth = 24; // right of them
constexpr CGFloat kItemHeight = 22;
constexpr CGFloat kSeparatorHeight = 9;
constexpr CGFloat kWidest = 600;

} // namespace

MethodList MenuView::Methods() {
    return {Method<&MenuView::isFlipped>("isFlipped"), Method<&MenuView::drawRect>("drawRect:")};
}

void MenuView::ShowMenu(NSMenu* menu) {
    menu_ = menu;
    tops_ = {kMargin};
    for (const Ref<NSMenuItem>& item : menu->Items())
        tops_.push_back(tops_.back() + (item->isSeparatorItem() ? kSeparatorHeight : kItemHeight));
}

NSSize MenuView::NeededSize() const {
    CGFloat width = 0;
    for (const Ref<NSMenuItem>& item : menu_->Items())
        width = std::max(width, look::TextSize(TextOf(item->title())).width);
    return {std::min(width + kCheckWidth + kArrowWidth, kWidest), tops_.back() + kMargin};
}

void MenuView::Highlight(NSInteger index) {
    const NSMenuItem* item = menu_->itemAtIndex(index);
    if (!item || !item->CanBeChosen()) index = -1;
    if (index == highlighted_) return;
    setNeedsDisplayInRect(RectOfItem(highlighted_));
    highlighted_ = index;
    setNeedsDisplayInRect(RectOfItem(highlighted_));
}

void MenuView::HighlightNext(int step) {
    const NSInteger count = menu_->numberOfItems();
    NSInteger index = highlighted_ < 0 && step < 0 ? count : highlighted_;
    for (NSInteger tried = 0; tried < count; ++tried) {
        index = (index + step + count) % count;
        if (!menu_->itemAtIndex(index)->CanBeChosen()) continue;
        Highlight(index);
        const NSRect rect = RectOfItem(index);
        ScrollBy(std::min(rect.origin.y - kItemHeight, 0.0));
        ScrollBy(std::max(CGRectGetMaxY(rect) + kItemHeight - bounds().size.height, 0.0));
        return;
    }
}

NSInteger MenuView::ItemAt(NSPoint point) const {
    if (!CGRectContainsPoint(bounds(), point) || ScrollsAt(point)) return -1;
    const auto below = std::upper_bound(tops_.begin(), tops_.end(), point.y + scroll_);
    return below != tops_.end() ? below - tops_.begin() - 1 : -1;
}

NSRect MenuView::RectOfItem(NSInteger index) const {
    if (index < 0 || index >= menu_->numberOfItems()) return {};
    return NSMakeRect(0, tops_[index] - scroll_, bounds().size.width,
                      tops_[index + 1] - tops_[index]);
}

CGFloat MenuView::MostScroll() const {
    return std::max(tops_.back() + kMargin - bounds().size.height, 0.0);
}

void MenuView::ScrollBy(CGFloat distance) {
    const CGFloat scroll = std::clamp(scroll_ + distance, 0.0, MostScroll());
    if (scroll == scroll_) return;
    scroll_ = scroll;
    setNeedsDisplay(true);
}

int MenuView::ScrollsAt(NSPoint point) const {
    if (scroll_ > 0 && point.y < kItemHeight) return -1;
    return scroll_ < MostScroll() && point.y >= bounds().size.height - kItemHeight ? 1 : 0;
}

void MenuView::drawRect(NSRect dirty) {
    const CGContextRef context = NSGraphicsContext::Current();
    look::Fill(context, bounds(), look::kFace);
    for (NSInteger index = 0; index < menu_->numberOfItems(); ++index) {
        const NSRect rect = RectOfItem(index);
        if (!CGRectIntersectsRect(rect, dirty)) continue;
        DrawItem(context, *menu_->itemAtIndex(index), rect, index == highlighted_);
    }
    const auto drawArrow = [&](CGFloat top, look::Direction direction) {
        const NSRect rect = NSMakeRect(0, top, bounds().size.width, kItemHeight);
        look::Fill(context, rect, look::kFace);
        look::Arrow(context, rect, direction);
    };
    if (scroll_ > 0) drawArrow(0, look::Direction::Up);
    if (scroll_ < MostScroll()) {
        drawArrow(bounds().size.height - kItemHeight, look::Direction::Down);
    }
    look::Outline(context, bounds());
}

void MenuView::DrawItem(CGContextRef context, const NSMenuItem& item, const NSRect& rect,
                        bool highlighted) {
    if (item.isSeparatorItem()) {
        const CGFloat middle = std::floor(rect.origin.y + rect.size.height / 2);
        return look::Fill(context, NSMakeRect(1, middle, rect.size.width - 2, 1), look::kWindow);
    }
    if (highlighted) look::Fill(context, CGRectInset(rect, 1, 0), look::kAccent);
    const look::Color& color = highlighted        ? look::kOnAccent
                               : item.isEnabled() ? look::kText
                                                  : look::kDimText;
    const CGFloat right = rect.size.width - kArrowWidth;
    if (item.state() != NSOffState) {
        look::CheckMark(context, {rect.origin, {kCheckWidth, rect.size.height}}, color);
    }
    look::DrawText(context, TextOf(item.title()),
                   NSMakeRect(kCheckWidth, rect.origin.y, right - kCheckWidth, rect.size.height),
                   look::Align::Left, color);
    if (item.submenu()) {
        look::Arrow(context, NSMakeRect(right, rect.origin.y, kArrowWidth, rect.size.height),
                    look::Direction::Right, color);
    }
}

} // namespace platform::appkit
