#include "platform/appkit/menus/NSPopUpButton.h"

#include "platform/appkit/menus/MenuTracker.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/corefoundation/Number.h"

namespace look = platform::appkit::look;
namespace messages = platform::appkit::messages;

using platform::Ref;
using platform::appkit::MenuTracker;

namespace {

const platform::Registered<NSPopUpButtonCell> registeredCell;
const platform::Registered<NSPopUpButton> registeredButton;

constexpr CGFloat kArrowWidth = 20;

} // namespace

// The cell

platform::MethodList NSPopUpButtonCell::Methods() {
    using platform::Method;
    return {
        Method<&NSPopUpButtonCell::initTextCell>("initTextCell:pullsDown:"),
        Method<&NSPopUpButtonCell::setMenu>("setMenu:"),
        Method<&NSPopUpButtonCell::setAutoenablesItems>("setAutoenablesItems:"),
        Method<&NSPopUpButtonCell::setAltersStateOfSelectedItem>("setAltersStateOfSelectedItem:"),
        Method<&NSPopUpButtonCell::selectItemAtIndex>("selectItemAtIndex:"),
        Method<&NSPopUpButtonCell::performClickWithFrame>("performClickWithFrame:inView:"),
    };
}

void NSPopUpButtonCell::setMenu(NSMenu* menu) {
    if (menu) menu_ = menu;
}

void NSPopUpButtonCell::selectItemAtIndex(NSInteger index) {
    const Ref<NSMenuItem> item(menu_->itemAtIndex(index));
    if (marks_ && selected_) selected_->setState(NSOffState);
    if (marks_ && item) item->setState(NSOnState);
    selected_ = item;
}

void NSPopUpButtonCell::performClickWithFrame(NSRect frame, NSView* view) {
    const CGFloat top = messages::isFlipped(view) ? frame.origin.y : CGRectGetMaxY(frame);
    PopUp({{frame.origin.x, top}, {}}, view);
}

void NSPopUpButtonCell::PopUp(NSRect frame, NSView* view) {
    if (!view || !view->window() || menu_->numberOfItems() == 0) return;
    const Ref<NSPopUpButtonCell> self(this);
    const Ref<NSView> heldView(view);
    const Ref<NSWindow> window(view->window());
    const NSRect anchor = view->ConvertToWindow(frame);
    const Ref<NSMenuItem> chosen =
        MenuTracker(menu_, {window->convertBaseToScreen(anchor.origin), anchor.size},
                    marks_ ? indexOfSelectedItem() : -1)
            .Run();
    window->Input().ForgetPress();
    // With the view, the targets of the menu's items may be gone as well.
    if (!chosen || view->window() != window) return;
    if (const NSInteger index = menu_->indexOfItem(chosen); index >= 0) selectItemAtIndex(index);
    view->setNeedsDisplay(true);
    if (chosen->action()) return chosen->SendAction();
    if (control) control->SendAction();
}

// The button

platform::MethodList NSPopUpButton::Methods() {
    using platform::Method;
    return {
        Method<&NSPopUpButton::setPullsDown>("setPullsDown:"),
        Method<&NSPopUpButton::setAutoenablesItems>("setAutoenablesItems:"),
        Method<&NSPopUpButton::menu>("menu"),
        Method<&NSPopUpButton::addItemWithTitle>("addItemWithTitle:"),
        Method<&NSPopUpButton::itemAtIndex>("itemAtIndex:"),
        Method<&NSPopUpButton::numberOfItems>("numberOfItems"),
        Method<&NSPopUpButton::indexOfSelectedItem>("indexOfSelectedItem"),
        Method<&NSPopUpButton::selectItemAtIndex>("selectItemAtIndex:"),
        Method<&NSPopUpButton::setObjectValue>("setObjectValue:"),
        Method<&NSPopUpButton::synchronizeTitleAndSelectedItem>("synchronizeTitleAndSelectedItem"),
        Method<&NSPopUpButton::performClick>("performClick:"),
        Method<&NSPopUpButton::mouseDown>("mouseDown:"),
        Method<&NSPopUpButton::keyDown>("keyDown:"),
        Method<&NSPopUpButton::drawRect>("drawRect:"),
    };
}

NSPopUpButton::NSPopUpButton()
    : cell_(Ref<NSPopUpButtonCell>::Adopt(platform::Create<NSPopUpButtonCell>())) {
    UseCell(Ref<NSCell>(cell_.Get()));
}

void NSPopUpButton::addItemWithTitle(NSString* title) {
    const std::string text = platform::TextOf(title);
    for (NSInteger index = numberOfItems(); index-- > 0;) {
        if (platform::TextOf(itemAtIndex(index)->title()) == text) menu()->removeItemAtIndex(index);
    }
    menu()->addItemWithTitle(title, nullptr, nullptr);
    if (indexOfSelectedItem() < 0) selectItemAtIndex(0);
}

void NSPopUpButton::removeAllItems() {
    menu()->removeAllItems();
    selectItemAtIndex(-1);
}

void NSPopUpButton::selectItemAtIndex(NSInteger index) {
    Cell().selectItemAtIndex(index);
    setNeedsDisplay(true);
}

void NSPopUpButton::setObjectValue(id value) {
    if (const auto* index = platform::Cast<CFNumber>(value)) selectItemAtIndex(index->intValue());
}

void NSPopUpButton::performClick(id) {
    const Ref<NSPopUpButton> self(this);
    if (!isEnabled()) return;
    ShowPressed(true);
    Cell().PopUp(bounds(), this);
    ShowPressed(false);
}

void NSPopUpButton::mouseDown(NSEvent*) {
    messages::performClick(this, this);
}

void NSPopUpButton::keyDown(NSEvent* event) {
    const UniChar key = event->Key();
    if (key != NSDownArrowFunctionKey && key != NSUpArrowFunctionKey) {
        return NSButton::keyDown(event);
    }
    messages::performClick(this, this);
}

void NSPopUpButton::drawRect(NSRect) {
    const CGContextRef context = NSGraphicsContext::Current();
    look::Bezel(context, bounds(), IsPressed() ? look::kPressed : look::kFace, HasFocus());
    const NSSize size = bounds().size;
    const NSRect arrow = NSMakeRect(size.width - kArrowWidth, 0, kArrowWidth, size.height);
    look::Arrow(context, arrow, look::Direction::Down, TextColor());
    const NSMenuItem* selected = Cell().SelectedItem();
    look::DrawText(context, selected ? platform::TextOf(selected->title()) : "",
                   NSMakeRect(8, 0, arrow.origin.x - 8, size.height), look::Align::Left,
                   TextColor(), font());
}
