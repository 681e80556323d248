#include "platform/appkit/views/NSWindow.h"

#include "platform/appkit/controls/NSScrollView.h"
#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/views/FrameView.h"
#include "platform/appkit/views/KeyViews.h"
#include "platform/appkit/views/MouseTracking.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/corefoundation/NotificationCenter.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace messages = platform::appkit::messages;

using platform::appkit::FrameView;
using platform::appkit::TrackMouse;
using platform::appkit::WindowKind;
using platform::appkit::WindowServer;

namespace {

using ViewRef = platform::Ref<NSView>;
using WindowRef = platform::Ref<NSWindow>;

const platform::Registered<NSWindow> registeredWindow;
const platform::Registered<NSPanel> registeredPanel;

constexpr const char* kWillClose = "NSWindowWillCloseNotification";

void Notify(const char* name, NSWindow* window) {
    NSNotificationCenter::defaultCenter()->postNotificationName(platform::MakeString(name), window);
}

CGFloat TitleHeight(NSUInteger style) {
    return style & NSTitledWindowMask ? NSWindow::kTitleHeight : 0;
}

NSApplication& Application() {
    return *NSApplication::sharedApplication();
}

void MoveOntoMonitor(NSWindow& window, const NSRect& anchor, NSPoint origin) {
    const NSSize size = window.frame().size;
    const NSRect place = platform::appkit::PlaceOnMonitor(anchor, {origin, size});
    origin = {place.origin.x, CGRectGetMaxY(place) - size.height};
    if (origin != window.frame().origin) window.setFrameOrigin(origin);
}

} // namespace

platform::MethodList NSWindow::Methods() {
    using platform::Method;
    return {
        Method<&NSWindow::initWithContentRect>("initWithContentRect:styleMask:backing:defer:"),
        platform::ClassMethod<&NSWindow::ContentRectForStyle>("contentRectForFrameRect:styleMask:"),
        Method<&NSWindow::contentRectForFrameRect>("contentRectForFrameRect:"),
        Method<&NSWindow::frame>("frame"),
        Method<&NSWindow::setFrameDisplay>("setFrame:display:"),
        Method<&NSWindow::setFrameOrigin>("setFrameOrigin:"),
        Method<&NSWindow::setFrameTopLeftPoint>("setFrameTopLeftPoint:"),
        Method<&NSWindow::setContentSize>("setContentSize:"),
        Method<&NSWindow::center>("center"),
        Method<&NSWindow::convertBaseToScreen>("convertBaseToScreen:"),
        Method<&NSWindow::convertScreenToBase>("convertScreenToBase:"),
        Method<&NSWindow::contentView>("contentView"),
        Method<&NSWindow::setContentView>("setContentView:"),
        Method<&NSWindow::standardWindowButton>("standardWindowButton:"),
        Method<&NSWindow::styleMask>("styleMask"),
        Method<&NSWindow::title>("title"),
        Method<&NSWindow::setTitle>("setTitle:"),
        Method<&NSWindow::alphaValue>("alphaValue"),
        Method<&NSWindow::setAlphaValue>("setAlphaValue:"),
        Method<&NSWindow::level>("level"),
        Method<&NSWindow::setLevel>("setLevel:"),
        Method<&NSWindow::isVisible>("isVisible"),
        Method<&NSWindow::orderFront>("orderFront:"),
        Method<&NSWindow::orderOut>("orderOut:"),
        Method<&NSWindow::makeKeyAndOrderFront>("makeKeyAndOrderFront:"),
        Method<&NSWindow::makeKeyWindow>("makeKeyWindow"),
        Method<&NSWindow::isKeyWindow>("isKeyWindow"),
        Method<&NSWindow::canBecomeKeyWindow>("canBecomeKeyWindow"),
        Method<&NSWindow::becomeKeyWindow>("becomeKeyWindow"),
        Method<&NSWindow::resignKeyWindow>("resignKeyWindow"),
        Method<&NSWindow::parentWindow>("parentWindow"),
        Method<&NSWindow::addChildWindow>("addChildWindow:ordered:"),
        Method<&NSWindow::removeChildWindow>("removeChildWindow:"),
        Method<&NSWindow::close>("close"),
        Method<&NSWindow::performClose>("performClose:"),
        Method<&NSWindow::setReleasedWhenClosed>("setReleasedWhenClosed:"),
        Method<&NSWindow::firstResponder>("firstResponder"),
        Method<&NSWindow::makeFirstResponder>("makeFirstResponder:"),
        Method<&NSWindow::setAutorecalculatesKeyViewLoop>("setAutorecalculatesKeyViewLoop:"),
        Method<&NSWindow::recalculateKeyViewLoop>("recalculateKeyViewLoop"),
        Method<&NSWindow::defaultButtonCell>("defaultButtonCell"),
        Method<&NSWindow::setDefaultButtonCell>("setDefaultButtonCell:"),
        Method<&NSWindow::keyDown>("keyDown:"),
        Method<&NSWindow::performKeyEquivalent>("performKeyEquivalent:"),
        Method<&NSWindow::acceptsFirstResponder>("acceptsFirstResponder"),
        Method<&NSWindow::sendEvent>("sendEvent:"),
        Method<&NSWindow::displayIfNeeded>("displayIfNeeded"),
    };
}

NSWindow::NSWindow() : frameView_(ViewRef::Adopt(platform::Create<FrameView>())) {
    frameView_->SetWindow(this);
    frameView_->setNextResponder(this);
    Application().AddWindow(this);
}

NSWindow::~NSWindow() {
    Application().RemoveWindow(this);
    if (parent_) parent_->removeChildWindow(this);
    for (NSWindow* child : children_)
        child->parent_ = nullptr;
    frameView_->setNextResponder(nullptr);
    frameView_->SetWindow(nullptr);
}

NSWindow* NSWindow::initWithContentRect(NSRect content, NSUInteger style, NSUInteger, bool) {
    style_ = style;
    content.size.height += TitleHeight(style);
    ApplyFrame(content);
    setContentView(ViewRef::Adopt(platform::Create<NSView>()));
    return this;
}

platform::Ref<NSWindow> NSWindow::OpenPopUp(NSRect frame, NSView* content) {
    const auto window = WindowRef::Adopt(platform::Create<NSWindow>());
    window->SetKind(WindowKind::PopUp);
    window->setReleasedWhenClosed(false);
    window->initWithContentRect(frame, NSBorderlessWindowMask, NSBackingStoreBuffered, true);
    window->setContentView(content);
    window->setLevel(NSPopUpMenuWindowLevel);
    window->orderFront(nullptr);
    return window;
}

void NSWindow::SetKind(WindowKind kind, unsigned long foreignWindow) {
    kind_ = kind;
    foreignWindow_ = foreignWindow;
}

// Its parent, or else the window that it closes with, for whose end it listens.
const NSWindow* NSWindow::Owner() const {
    if (parent_) return parent_;
    NSNotificationCenter& center = *NSNotificationCenter::defaultCenter();
    for (const NSWindow* other : Application().Windows()) {
        if (other != this && center.IsObserved(this, kWillClose, other)) return other;
    }
    return nullptr;
}

unsigned long NSWindow::OwnersForeignWindow() const {
    const NSWindow* const owner = Owner();
    return owner ? owner->OwnersForeignWindow() : foreignWindow_;
}

// Alerts and file panels are told of no owner: they belong to the editor that was opened or used
// last.
unsigned long NSWindow::ForeignWindow() const {
    unsigned long found = OwnersForeignWindow();
    for (const NSWindow* other : Application().Windows()) {
        if (found == 0 && other->visible_) found = other->OwnersForeignWindow();
    }
    return found;
}

// Geometry

NSRect NSWindow::ContentRectForStyle(NSRect frame, NSUInteger style) {
    frame.size.height = std::max(frame.size.height - TitleHeight(style), 0.0);
    return frame;
}

void NSWindow::setFrameDisplay(NSRect frame, bool) {
    if (kind_ == WindowKind::Embedded) return; // its editor decides
    if (server_) server_->SetFrame(platform::appkit::ToScreenPixels(frame));
    FrameChanged(frame);
}

void NSWindow::FrameChanged(NSRect frame) {
    const bool moved = frame.origin != frame_.origin;
    const bool resized = frame.size != frame_.size;
    if (!moved && !resized) return;
    const WindowRef self(this);
    ApplyFrame(frame);
    if (resized) Notify("NSWindowDidResizeNotification", this);
    if (moved) Notify("NSWindowDidMoveNotification", this);
}

void NSWindow::ApplyFrame(NSRect frame) {
    frame_ = frame;
    surface_.Resize(frame.size);
    frameView_->setFrame({{}, frame.size});
    if (contentView_) contentView_->setFrame(ContentRectForStyle({{}, frame.size}, style_));
}

void NSWindow::setFrameTopLeftPoint(NSPoint point) {
    setFrameOrigin({point.x, point.y + 1 - frame_.size.height});
}

void NSWindow::setContentSize(NSSize size) {
    const CGFloat height = size.height + TitleHeight(style_);
    const CGFloat top = CGRectGetMaxY(frame_);
    setFrameDisplay(NSMakeRect(frame_.origin.x, top - height, size.width, height), true);
}

void NSWindow::center() {
    const NSRect area =
        platform::appkit::FromScreenPixels(WindowServer::Get().DialogArea(ForeignWindow()));
    const NSPoint origin{std::floor(area.origin.x + (area.size.width - frame_.size.width) / 2),
                         std::floor(area.origin.y + (area.size.height - frame_.size.height) / 2)};
    MoveOntoMonitor(*this, area, origin);
}

NSPoint NSWindow::convertBaseToScreen(NSPoint point) const {
    return {frame_.origin.x + point.x, frame_.origin.y + point.y};
}

NSPoint NSWindow::convertScreenToBase(NSPoint point) const {
    return {point.x - frame_.origin.x, point.y - frame_.origin.y};
}

// Views

void NSWindow::setContentView(NSView* view) {
    if (view == contentView_) return;
    const ViewRef newView(view);
    if (contentView_) contentView_->removeFromSuperview();
    if (!view) return;
    frameView_->addSubview(view);
    contentView_ = view;
    view->setFrame(ContentRectForStyle({{}, frame_.size}, style_));
}

NSView* NSWindow::standardWindowButton(NSWindowButton button) const {
    if (!(style_ & NSTitledWindowMask) || button > NSWindowZoomButton) return nullptr;
    return static_cast<FrameView*>(frameView_.Get())->Button(button);
}

// Appearance

void NSWindow::setTitle(NSString* title) {
    title_ = title;
    frameView_->setNeedsDisplay(true);
    if (server_) server_->SetTitle(platform::TextOf(title));
}

void NSWindow::setAlphaValue(CGFloat alpha) {
    alpha_ = alpha;
    if (server_) server_->SetAlpha(alpha);
}

void NSWindow::setLevel(NSInteger level) {
    level_ = level;
    if (server_) server_->SetFloating(level > NSNormalWindowLevel);
}

// Order

platform::appkit::ServerWindow& NSWindow::PutOnServer() {
    if (server_) return *server_;
    server_ =
        WindowServer::Get().CreateWindow(kind_, platform::appkit::ToScreenPixels(frame_), input_,
                                         kind_ == WindowKind::Embedded ? foreignWindow_ : 0);
    server_->SetTitle(platform::TextOf(title_));
    server_->SetAlpha(alpha_);
    server_->SetFloating(level_ > NSNormalWindowLevel);
    return *server_;
}

void NSWindow::LostOnServer() {
    const WindowRef self(this);
    if (visible_ && kind_ != WindowKind::Embedded) {
        performClose(nullptr);
        orderOut(nullptr); // whatever it answered
    }
    FocusChanged(false);
    server_ = nullptr;
    if (visible_) orderFront(nullptr);
}

void NSWindow::UpdateOwner() {
    if (kind_ != WindowKind::Normal || !visible_) return;
    const NSWindow* const dialog = Application().DialogBelow(this);
    server_->SetOwner({.foreignWindow = ForeignWindow(),
                       .dialog = dialog ? dialog->server_->Number() : 0,
                       .waits = Application().IsModal(this)});
}

void NSWindow::orderFront(id) {
    if (kind_ == WindowKind::Normal && !visible_) {
        const NSRect top =
            NSMakeRect(frame_.origin.x, CGRectGetMaxY(frame_) - 1, frame_.size.width, 1);
        MoveOntoMonitor(*this, top, frame_.origin);
    }
    PutOnServer();
    const bool appears = !std::exchange(visible_, true);
    if (appears) Application().WindowAppeared(this);
    UpdateOwner();
    frameView_->setNeedsDisplay(true);
    Application().BringToFront(this);
    server_->Show();
    if (appears && isKeyWindow()) server_->TakeFocus(); // it could not while it was hidden
}

void NSWindow::orderOut(id) {
    if (!visible_) return;
    const WindowRef self(this);
    visible_ = false;
    // The focus goes first: window managers give that of a window that disappears to the host.
    Application().WindowDisappeared(this);
    if (server_ && !visible_) server_->Hide();
}

void NSWindow::makeKeyAndOrderFront(id sender) {
    orderFront(sender);
    makeKeyWindow();
}

void NSWindow::makeKeyWindow() {
    if (isKeyWindow() || !messages::canBecomeKeyWindow(this)) return;
    if (visible_) server_->TakeFocus();
    Application().SetKeyWindow(this);
}

void NSWindow::resignKeyWindow() {
    frameView_->setNeedsDisplay(true);
    Notify("NSWindowDidResignKeyNotification", this);
}

void NSWindow::FocusChanged(bool focused) {
    if (focused == isKeyWindow()) return;
    if (!focused) return Application().SetKeyWindow(nullptr);
    if (messages::canBecomeKeyWindow(this)) Application().SetKeyWindow(this);
}

bool NSWindow::isKeyWindow() const {
    return Application().keyWindow() == this;
}

void NSWindow::addChildWindow(NSWindow* child, NSWindowOrderingMode) {
    if (!child || child == this || child->parent_ == this) return;
    if (child->parent_) child->parent_->removeChildWindow(child);
    child->parent_ = this;
    children_.push_back(child);
    if (visible_) child->orderFront(nullptr);
}

void NSWindow::removeChildWindow(NSWindow* child) {
    if (std::erase(children_, child)) child->parent_ = nullptr;
}

// Closing

void NSWindow::close() {
    if (closing_) return;
    const WindowRef self(this);
    closing_ = true;
    Notify(kWillClose, this);
    makeFirstResponder(nullptr); // ends what is being edited
    orderOut(nullptr);
    closing_ = false;
    if (releasedWhenClosed_ && std::exchange(holdsItself_, false)) platform::Release(this);
}

void NSWindow::performClose(id) {
    const WindowRef self(this);
    if (messages::windowShouldClose.IsAnsweredBy(this) &&
        !messages::windowShouldClose(this, this)) {
        return;
    }
    close();
}

// Keyboard

bool NSWindow::makeFirstResponder(NSResponder* responder) {
    if (!responder) responder = this;
    // Whoever is resigning may ask for what it is giving up already.
    if (responder == firstResponder_ || resigning_) return true;

    const WindowRef self(this);
    const platform::Ref<NSResponder> next(responder);
    const platform::Ref<NSResponder> old(firstResponder_);
    resigning_ = true;
    const bool resigned = messages::resignFirstResponder(old);
    resigning_ = false;
    if (!resigned) return false;

    firstResponder_ = this;
    if (responder == this) return true;
    const NSView* view = platform::Cast<NSView>(responder);
    if (view && view->window() != this) return false; // resigning has removed it
    firstResponder_ = responder;
    if (messages::becomeFirstResponder(responder)) return true;
    if (firstResponder_ == responder) firstResponder_ = this;
    return false;
}

void NSWindow::TakeFocusFrom(NSView* view) {
    const NSView* focused = platform::Cast<NSView>(firstResponder_);
    if (focused && focused->IsDescendantOf(view)) makeFirstResponder(this);
}

void NSWindow::Forget(NSView* view) {
    if (firstResponder_ == view) firstResponder_ = this;
    if (contentView_ == view) contentView_ = nullptr;
    std::replace(std::begin(pressed_), std::end(pressed_), view, static_cast<NSView*>(nullptr));
}

void NSWindow::SelectKeyView(bool next) {
    const std::vector<NSView*> views = platform::appkit::FindKeyViews(contentView_);
    if (views.empty()) return;
    const auto current = std::find(views.begin(), views.end(), firstResponder_);
    const size_t count = views.size();
    size_t index = next ? 0 : count - 1;
    if (current != views.end()) {
        index = (current - views.begin() + (next ? 1 : count - 1)) % count;
    }
    const ViewRef view(views[index]);
    if (makeFirstResponder(view)) NSClipView::Reveal(view, view->bounds());
}

void NSWindow::keyDown(NSEvent* event) {
    const UniChar key = event->Key();
    if (key == '\t') SelectKeyView(!(event->modifierFlags() & NSShiftKeyMask));
    if (key == '\r') {
        const platform::Ref<objc_object> cell = defaultButtonCell_;
        messages::performClick(cell, nullptr);
    }
}

bool NSWindow::performKeyEquivalent(NSEvent* event) {
    return messages::performKeyEquivalent(frameView_, event);
}

// Events

void NSWindow::sendEvent(NSEvent* event) {
    const WindowRef self(this);
    const platform::Ref<NSResponder> focused(firstResponder_);
    switch (event->type()) {
    case NSLeftMouseDown:
        return MouseDown(event, 0);
    case NSRightMouseDown:
        return MouseDown(event, 1);
    case NSOtherMouseDown:
        return MouseDown(event, 2);
    case NSLeftMouseUp:
        return messages::mouseUp(ViewRef(std::exchange(pressed_[0], nullptr)), event);
    case NSRightMouseUp:
        return messages::rightMouseUp(ViewRef(std::exchange(pressed_[1], nullptr)), event);
    case NSOtherMouseUp:
        return messages::otherMouseUp(ViewRef(std::exchange(pressed_[2], nullptr)), event);
    case NSLeftMouseDragged:
        messages::mouseDragged(ViewRef(pressed_[0]), event);
        return TrackMouse(frameView_, event);
    case NSRightMouseDragged:
        messages::rightMouseDragged(ViewRef(pressed_[1]), event);
        return TrackMouse(frameView_, event);
    case NSOtherMouseDragged:
        messages::otherMouseDragged(ViewRef(pressed_[2]), event);
        return TrackMouse(frameView_, event);
    case NSMouseMoved:
    case NSMouseExited:
        return TrackMouse(frameView_, event);
    case NSScrollWheel:
        return messages::scrollWheel(
            ViewRef(messages::hitTest(frameView_, event->locationInWindow())), event);
    case NSKeyDown:
        Application().BringToFront(this);
        return messages::keyDown(focused, event);
    case NSKeyUp:
        return messages::keyUp(focused, event);
    case NSFlagsChanged:
        return messages::flagsChanged(focused, event);
    default:
        return;
    }
}

platform::appkit::MouseButtons NSWindow::HeldButtons() const {
    platform::appkit::MouseButtons held;
    for (size_t button = 0; button < held.size(); ++button)
        held[button] = pressed_[button];
    return held;
}

void NSWindow::MouseDown(NSEvent* event, size_t button) {
    // Unlike elsewhere a click always acts, also the one that brings the window to the front: that
    // is what people are used to on this desktop.
    const ViewRef view(messages::hitTest(frameView_, event->locationInWindow()));
    pressed_[button] = view;
    Application().BringToFront(this);
    makeKeyWindow();
    if (button == 0 && view && view != firstResponder_ && messages::acceptsFirstResponder(view))
        makeFirstResponder(view);
    // The change of focus may have removed it.
    if (!view || view->window() != this) return;
    switch (button) {
    case 0:
        return messages::mouseDown(view, event);
    case 1:
        return messages::rightMouseDown(view, event);
    default:
        return messages::otherMouseDown(view, event);
    }
}

// Drawing

void NSWindow::displayIfNeeded() {
    if (!surface_.IsDirty()) return;
    const WindowRef self(this);
    surface_.Display([&](std::span<const NSRect> areas) { frameView_->Display(areas); },
                     visible_ ? server_.get() : nullptr);
}
