#pragma once

#include "platform/appkit/server/WindowInput.h"
#include "platform/appkit/server/WindowSurface.h"
#include "platform/appkit/views/NSView.h"
#include "platform/corefoundation/String.h"

#include <AppKit/NSWindow.h>

#include <memory>

// A window: its frame, title bar included, in the screen's coordinates, its tree of views, and who
// of them has the keyboard. It appears on the screen when it is first ordered to the front.
struct NSWindow : NSResponder {
    static constexpr const char* ClassName = "NSWindow";
    using Super = NSResponder;
    static platform::MethodList Methods();

    static constexpr CGFloat kTitleHeight = 22;

    NSWindow();
    ~NSWindow();
    NSWindow* initWithContentRect(NSRect content, NSUInteger style, NSUInteger backing, bool defer);
    // Shows a menu or a tool tip, above all other windows.
    static platform::Ref<NSWindow> OpenPopUp(NSRect frame, NSView* content);
    // Before it is shown: how it stands on the screen.
    void SetKind(platform::appkit::WindowKind kind, unsigned long foreignWindow = 0);
    platform::appkit::WindowKind Kind() const { return kind_; }
    // The one around it, or around the editor that it belongs to; 0 without one. That editor may
    // open windows before the host gives it one, and move to another later.
    unsigned long ForeignWindow() const;
    // Tells the screen again what it stays above.
    void UpdateOwner();

    // Geometry
    static NSRect ContentRectForStyle(NSRect frame, NSUInteger style);
    NSRect contentRectForFrameRect(NSRect frame) const {
        return ContentRectForStyle(frame, style_);
    }
    NSRect frame() const { return frame_; }
    void setFrameDisplay(NSRect frame, bool display);
    void setFrameOrigin(NSPoint origin) { setFrameDisplay({origin, frame_.size}, true); }
    // The frame's uppermost row of pixels comes to lie at the point.
    void setFrameTopLeftPoint(NSPoint point);
    void setContentSize(NSSize size);
    void center();
    NSPoint convertBaseToScreen(NSPoint point) const;
    NSPoint convertScreenToBase(NSPoint point) const;

    // Views
    NSView* contentView() const { return contentView_; }
    NSView* RootView() const { return frameView_; }
    void setContentView(NSView* view);
    NSView* standardWindowButton(NSWindowButton button) const;

    // Appearance
    NSUInteger styleMask() const { return style_; }
    NSString* title() const { return title_; }
    void setTitle(NSString* title);
    CGFloat alphaValue() const { return alpha_; }
    void setAlphaValue(CGFloat alpha);
    NSInteger level() const { return level_; }
    void setLevel(NSInteger level);

    // Order
    bool isVisible() const { return visible_; }
    void orderFront(id sender);
    void orderOut(id sender);
    void makeKeyAndOrderFront(id sender);
    void makeKeyWindow();
    bool isKeyWindow() const;
    bool canBecomeKeyWindow() { return style_ & NSTitledWindowMask; }
    void becomeKeyWindow() { frameView_->setNeedsDisplay(true); }
    void resignKeyWindow();
    NSWindow* parentWindow() const { return parent_; }
    void addChildWindow(NSWindow* child, NSWindowOrderingMode order);
    void removeChildWindow(NSWindow* child);

    // Closing from code asks nobody; what the user does asks windowShouldClose: of the window.
    void close();
    void performClose(id sender);
    void setReleasedWhenClosed(bool released) { releasedWhenClosed_ = released; }

    // Keyboard
    NSResponder* firstResponder() const { return firstResponder_; }
    bool makeFirstResponder(NSResponder* responder);
    void setAutorecalculatesKeyViewLoop(bool) {}
    void recalculateKeyViewLoop() {} // it is worked out when somebody presses Tab
    void SelectKeyView(bool next);
    id defaultButtonCell() const { return defaultButtonCell_; }
    void setDefaultButtonCell(id cell) {
        defaultButtonCell_ = cell;
        frameView_->setNeedsDisplay(true); // buttons show it
    }
    void keyDown(NSEvent* event);
    bool performKeyEquivalent(NSEvent* event);
    bool acceptsFirstResponder() { return true; }

    void sendEvent(NSEvent* event);

    // Drawing
    void Invalidate(NSRect area) { surface_.Invalidate(area); }
    bool NeedsDisplay() const { return visible_ && surface_.IsDirty(); }
    void displayIfNeeded();
    CGContextRef Context() { return surface_.Context(); }
    const platform::appkit::WindowSurface& Surface() const { return surface_; }

    // For its views. Before one is hidden or removed: neither it nor any view in it keeps the
    // keyboard.
    void TakeFocusFrom(NSView* view);
    // When one has left the window: nothing more is sent to it.
    void Forget(NSView* view);

    // What came from the screen.
    void FrameChanged(NSRect frame);
    void FocusChanged(bool focused);
    // It is closed as if by the user; an embedded one is put there anew.
    void LostOnServer();
    platform::appkit::WindowInput& Input() { return input_; }
    // Those whose press was sent to a view, and whose release was not.
    platform::appkit::MouseButtons HeldButtons() const;
    platform::appkit::ServerWindow* OnServer() const { return server_.get(); }
    // Made now if it has never been shown.
    platform::appkit::ServerWindow& PutOnServer();

private:
    const NSWindow* Owner() const;
    unsigned long OwnersForeignWindow() const;
    void ApplyFrame(NSRect frame);
    void MouseDown(NSEvent* event, size_t button);

    NSRect frame_;
    NSUInteger style_ = 0;
    platform::Ref<NSString> title_;
    CGFloat alpha_ = 1;
    NSInteger level_ = NSNormalWindowLevel;
    bool visible_ = false;
    bool releasedWhenClosed_ = true;
    bool holdsItself_ = true; // its maker's reference, which closing releases once
    bool closing_ = false;
    bool resigning_ = false;

    platform::Ref<NSView> frameView_; // as large as the frame; has the content view in it
    NSView* contentView_ = nullptr;
    NSResponder* firstResponder_ = this;
    NSView* pressed_[3] = {}; // where each mouse button went down
    platform::Ref<objc_object> defaultButtonCell_;
    NSWindow* parent_ = nullptr;
    std::vector<NSWindow*> children_;

    platform::appkit::WindowKind kind_ = platform::appkit::WindowKind::Normal;
    unsigned long foreignWindow_ = 0; // of an embedded one
    platform::appkit::WindowInput input_{*this};
    platform::appkit::WindowSurface surface_;
    std::unique_ptr<platform::appkit::ServerWindow> server_;
};

// Like a window; only the style sets it apart.
struct NSPanel : NSWindow {
    static constexpr const char* ClassName = "NSPanel";
    using Super = NSWindow;
};
