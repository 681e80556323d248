/*
 * Shows one page at a time below a row of tabs. Clicks, arrow keys and the removal of the selected
 * item all lead to selectTabViewItem, which records the choice, has ShowPage exchange the view in
 * the page area, asks for a redraw and tells the delegate last. The places of the tabs are not
 * stored: RectOfTab works them out from the labels for drawing and for the mouse alike, so the two
 * agree.
 */
#include "platform/appkit/controls/NSTabView.h"

#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSEvent.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>

namespace look = platform::appkit::look;
namespace messages = platform::appkit::messages;

using platform::Ref;

namespace {

const platform::Registered<NSTabViewItem> registeredItem;
const platform::Registered<NSTabView> registeredView;

constexpr CGFloat kTabHeight = 24;
constexpr CGFloat kMargin = 5; // left and right of the page and below it
constexpr CGFloat kTabPadding = 14;

// Its origin is at the top, so that a page stays there when it is resized.
struct PageArea : NSView {
    static constexpr const char* ClassName = "NSTabPageArea";
    using Super = NSView;
    static platform::MethodList Methods() {
        using platform::Method;
        return {Method<&PageArea::isFlipped>("isFlipped"),
                Method<&PageArea::resizeSubviewsWithOldSize>("resizeSubviewsWithOldSize:")};
    }

    bool isFlipped() { return true; }
    void resizeSubviewsWithOldSize(NSSize) {
        // Goes through a copy, so that a page may change the list of subviews while its frame is
        // set.
        for (const Ref<NSView>& page : std::vector(Subviews().begin(), Subviews().end()))
            page->setFrame(bounds());
    }
};

} // namespace

platform::MethodList NSTabViewItem::Methods() {
    using platform::Method;
    return {
        Method<&NSTabViewItem::initWithIdentifier>("initWithIdentifier:"),
        Method<&NSTabViewItem::setLabel>("setLabel:"),
        Method<&NSTabViewItem::setView>("setView:"),
    };
}

platform::MethodList NSTabView::Methods() {
    using platform::Method;
    return {
        Method<&NSTabView::setDelegate>("setDelegate:"),
        Method<&NSTabView::addTabViewItem>("addTabViewItem:"),
        Method<&NSTabView::removeTabViewItem>("removeTabViewItem:"),
        Method<&NSTabView::numberOfTabViewItems>("numberOfTabViewItems"),
        Method<&NSTabView::tabViewItemAtIndex>("tabViewItemAtIndex:"),
        Method<&NSTabView::indexOfTabViewItem>("indexOfTabViewItem:"),
        Method<&NSTabView::selectTabViewItem>("selectTabViewItem:"),
        Method<&NSTabView::selectTabViewItemAtIndex>("selectTabViewItemAtIndex:"),
        Method<&NSTabView::selectedTabViewItem>("selectedTabViewItem"),
        Method<&NSTabView::isFlipped>("isFlipped"),
        Method<&NSTabView::acceptsFirstResponder>("acceptsFirstResponder"),
        Method<&NSTabView::becomeFirstResponder>("becomeFirstResponder"),
        Method<&NSTabView::resignFirstResponder>("resignFirstResponder"),
        Method<&NSTabView::resizeSubviewsWithOldSize>("resizeSubviewsWithOldSize:"),
        Method<&NSTabView::mouseDown>("mouseDown:"),
        Method<&NSTabView::keyDown>("keyDown:"),
        Method<&NSTabView::drawRect>("drawRect:"),
    };
}

NSTabView::NSTabView() : page_(Ref<NSView>::Adopt(platform::Create<PageArea>())) {
    addSubview(page_);
}

// Items

void NSTabView::addTabViewItem(NSTabViewItem* item) {
    // Null and an item that is already here are ignored, so each item has one index.
    if (!item || indexOfTabViewItem(item) != NSNotFound) return;
    items_.emplace_back(item);
    setNeedsDisplay(true);
}

// Removing an item that is not selected changes only the row of tabs. Removing the selected one
// passes the selection to a neighbour.
void NSTabView::removeTabViewItem(NSTabViewItem* item) {
    const NSInteger index = indexOfTabViewItem(item);
    if (index == NSNotFound) return;
    // Both are held to the end: erasing may drop the last reference to the item, and the delegate,
    // told of the new selection, may let go of the view.
    const Ref<NSTabView> self(this);
    const Ref<NSTabViewItem> removed(item);
    items_.erase(items_.begin() + index);
    setNeedsDisplay(true);
    if (removed != selected_) return;
    // After the erasure the index is that of the item to the right. Of three items, removing the
    // one at 2 leaves two, and min(2, 1) selects the one at 1. Removing the last item of all gives
    // -1, hence null, which clears the selection and empties the page area.
    selectTabViewItem(tabViewItemAtIndex(std::min(index, numberOfTabViewItems() - 1)));
}

NSTabViewItem* NSTabView::tabViewItemAtIndex(NSInteger index) const {
    return index >= 0 && index < numberOfTabViewItems() ? items_[index].Get() : nullptr;
}

NSInteger NSTabView::indexOfTabViewItem(const NSTabViewItem* item) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const auto& other) { return other.Get() == item; });
    return found != items_.end() ? found - items_.begin() : NSNotFound;
}

// Selection

void NSTabView::selectTabViewItemAtIndex(NSInteger index) {
    // An index outside leaves the selection as it is, whereas a null item given to
    // selectTabViewItem clears it.
    if (NSTabViewItem* item = tabViewItemAtIndex(index)) selectTabViewItem(item);
}

void NSTabView::selectTabViewItem(NSTabViewItem* item) {
    // Selecting the same item again neither exchanges the page nor tells the delegate.
    if (item == selected_) return;
    const Ref<NSTabView> self(this);
    // Has to be set before ShowPage, which takes the view from it.
    selected_ = item;
    ShowPage();
    setNeedsDisplay(true);
    // Held during the message, because delegate_ does not retain it. A cleared selection is not
    // reported.
    const Ref<objc_object> delegate(delegate_);
    if (item && messages::didSelectTabViewItem.IsAnsweredBy(delegate)) {
        messages::didSelectTabViewItem(delegate, this, item);
    }
}

void NSTabView::ShowPage() {
    NSView* const view = selected_ ? selected_->view() : nullptr;
    // A copy again, since removeFromSuperview changes the list that is gone through.
    for (const Ref<NSView>& page :
         std::vector(page_->Subviews().begin(), page_->Subviews().end())) {
        if (page != view) page->removeFromSuperview();
    }
    if (!view) return;
    page_->addSubview(view);
    // The frame is set at each showing, because a view outside the tree misses the changes of size
    // that PageArea passes on.
    view->setFrame(page_->bounds());
}

bool NSTabView::becomeFirstResponder() {
    // The mark below the selected tab has another colour while the view has the keyboard.
    setNeedsDisplay(true);
    return true;
}

bool NSTabView::resignFirstResponder() {
    setNeedsDisplay(true);
    return true;
}

void NSTabView::mouseDown(NSEvent* event) {
    const NSPoint point = convertPointFromView(event->locationInWindow(), nullptr);
    for (NSInteger index = 0; index < numberOfTabViewItems(); ++index) {
        if (CGRectContainsPoint(RectOfTab(index), point)) return selectTabViewItemAtIndex(index);
    }
}

void NSTabView::keyDown(NSEvent* event) {
    const UniChar key = event->Key();
    const int step = key == NSLeftArrowFunctionKey ? -1 : key == NSRightArrowFunctionKey ? 1 : 0;
    // Other keys, and arrows while nothing is selected, go on to the next responder. An arrow at
    // either end is used up without effect, because the index it leads to is outside.
    if (step == 0 || !selected_) return messages::keyDown(nextResponder(), event);
    selectTabViewItemAtIndex(indexOfTabViewItem(selected_) + step);
}

// Looks

void NSTabView::resizeSubviewsWithOldSize(NSSize) {
    const NSSize size = frame().size;
    // A view of 200 by 100 gives a page area of 190 by 71 at (5, 24). In a view smaller than the
    // margins the size stops at zero instead of becoming negative.
    page_->setFrame(NSMakeRect(kMargin, kTabHeight, std::max(size.width - 2 * kMargin, 0.0),
                               std::max(size.height - kTabHeight - kMargin, 0.0)));
}

// Adds up the widths of the tabs before this one. With labels 30 and 40 wide, the first tab starts
// at 5 and is 58 wide, and the second starts at 63 and is 68 wide. The index must be below the
// number of items, as it is not checked here.
NSRect NSTabView::RectOfTab(NSInteger index) const {
    CGFloat left = kMargin;
    CGFloat width = 0;
    for (NSInteger i = 0; i <= index; ++i) {
        left += width;
        width = look::TextSize(platform::TextOf(items_[i]->label())).width + 2 * kTabPadding;
    }
    return NSMakeRect(left, 0, width, kTabHeight);
}

void NSTabView::drawRect(NSRect) {
    const CGContextRef context = NSGraphicsContext::Current();
    const NSSize size = frame().size;
    // The frame starts at row 23, the last one of the tabs. The mark of the selected tab fills
    // rows 21 to 23 and is drawn later, so it covers the frame there.
    look::Outline(context, NSMakeRect(0, kTabHeight - 1, size.width, size.height - kTabHeight + 1));
    for (NSInteger index = 0; index < numberOfTabViewItems(); ++index) {
        const bool selected = items_[index] == selected_;
        const NSRect tab = RectOfTab(index);
        if (selected) {
            const look::Color& mark = HasFocus() ? look::kAccent : look::kEdge;
            look::Fill(context, NSMakeRect(tab.origin.x, kTabHeight - 3, tab.size.width, 3), mark);
        }
        look::DrawText(context, platform::TextOf(items_[index]->label()), tab, look::Align::Center,
                       selected ? look::kText : look::kDimText);
    }
}
