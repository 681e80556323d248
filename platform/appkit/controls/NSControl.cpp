/*
 * Supplies what controls share: the cell that stands for them, the target and action, enabling,
 * the redraw when focus comes or goes, and following a mouse press. A click on the cell is passed
 * to the control as performClick:, and a control reports its use with SendAction. Both the action
 * and the event loop in TrackPress run other code that may release the control, so the methods
 * hold a reference to it meanwhile.
 */
#include "platform/appkit/controls/NSControl.h"

#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSWindow.h"

namespace look = platform::appkit::look;
namespace messages = platform::appkit::messages;

using platform::Ref;

namespace {

const platform::Registered<NSCell> registeredCell;
const platform::Registered<NSControl> registeredControl;

} // namespace

platform::MethodList NSCell::Methods() {
    return {
        platform::Method<&NSCell::performClick>("performClick:"),
        platform::Method<&NSCell::setScrollable>("setScrollable:"),
    };
}

void NSCell::performClick(id sender) {
    // The cell may outlive its control, in which case this is null and the click does nothing. A
    // hidden control ignores it too.
    const Ref<NSControl> held(control);
    if (held && !held->isHiddenOrHasHiddenAncestor()) messages::performClick(held, sender);
}

platform::MethodList NSControl::Methods() {
    using platform::Method;
    return {
        Method<&NSControl::cell>("cell"),
        Method<&NSControl::setTarget>("setTarget:"),
        Method<&NSControl::setAction>("setAction:"),
        Method<&NSControl::setEnabled>("setEnabled:"),
        Method<&NSControl::setFont>("setFont:"),
        Method<&NSControl::acceptsFirstResponder>("acceptsFirstResponder"),
        Method<&NSControl::becomeFirstResponder>("becomeFirstResponder"),
        Method<&NSControl::resignFirstResponder>("resignFirstResponder"),
    };
}

NSControl::~NSControl() {
    // Others may still keep the cell, and its pointer back is not retained.
    if (cell_) cell_->control = nullptr;
}

NSCell* NSControl::cell() {
    // Made only when somebody asks, unless a subclass has already set its own with UseCell.
    if (!cell_) UseCell(Ref<NSCell>::Adopt(platform::Create<NSCell>()));
    return cell_;
}

void NSControl::UseCell(Ref<NSCell> cell) {
    cell_ = std::move(cell);
    // The cell must not be null.
    cell_->control = this;
}

void NSControl::SendAction() {
    const Ref<NSControl> self(this);
    if (action_) NSApplication::sharedApplication()->sendAction(action_, target_, this);
}

void NSControl::setEnabled(bool enabled) {
    if (enabled == enabled_) return;
    const Ref<NSControl> self(this);
    enabled_ = enabled;
    setNeedsDisplay(true);
    // Comes after enabled_ is cleared, so acceptsFirstResponder already says no while the window
    // looks for another place for the focus.
    if (!enabled && window()) window()->TakeFocusFrom(this);
}

void NSControl::setFont(CTFontRef font) {
    font_ = font;
    setNeedsDisplay(true);
}

bool NSControl::becomeFirstResponder() {
    // The focus shows in how a control is drawn, so gaining it needs a redraw, as does losing it.
    setNeedsDisplay(true);
    return true;
}

bool NSControl::resignFirstResponder() {
    setNeedsDisplay(true);
    return true;
}

const look::Color& NSControl::TextColor() const {
    return enabled_ ? look::kText : look::kDimText;
}

bool NSControl::TrackPress(const std::function<void(bool)>& show) {
    constexpr NSUInteger kEvents =
        NSEventMaskFromType(NSLeftMouseUp) | NSEventMaskFromType(NSLeftMouseDragged);
    // The wait ends after a tenth of a second even without an event, so that the loop notices when
    // the window closes and no release will come.
    constexpr CFTimeInterval kPatience = 0.1;
    const Ref<NSControl> self(this);
    // The window is held as well, because it is still compared and asked for its visibility after
    // events that may have closed it.
    const Ref<NSWindow> held(window());
    if (!held) return false;
    show(true);
    for (;;) {
        const Ref<NSEvent> event =
            NSApplication::sharedApplication()->NextEvent(*held.Get(), kEvents, kPatience);
        // Its window may be gone, and the release with it.
        if (window() != held || !held->isVisible()) return false;
        if (!event) continue;
        const bool released = event->type() == NSLeftMouseUp;
        const NSPoint point = convertPointFromView(event->locationInWindow(), nullptr);
        const bool inside = CGRectContainsPoint(bounds(), point);
        // On release the control is shown as not pressed, wherever the mouse is, before the result
        // is returned.
        show(inside && !released);
        if (!released) continue;
        window()->Input().ForgetClick();
        return inside && event->clickCount() > 0; // not so one that was missed and made up for
    }
}
