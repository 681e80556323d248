#pragma once

#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSView.h"

#include <functional>

struct NSControl;

// Stands for a control where others want to keep it without keeping its view.
struct NSCell : platform::Object {
    static constexpr const char* ClassName = "NSCell";
    using Super = platform::Object;
    static platform::MethodList Methods();

    void performClick(id sender);
    void setScrollable(bool) {} // text that is too long always scrolls

    NSControl* control = nullptr; // not retained; null once that is gone
};

// A view with which the user does something. It then sends its action to its target, and may be
// gone when that returns.
struct NSControl : NSView {
    static constexpr const char* ClassName = "NSControl";
    using Super = NSView;
    static platform::MethodList Methods();

    ~NSControl();

    NSCell* cell();
    // Not retained. Null stands for whoever answers the action, from the first responder upwards.
    void setTarget(id target) { target_ = target; }
    void setAction(SEL action) { action_ = action; }
    void SendAction();

    void setEnabled(bool enabled);
    bool isEnabled() const { return enabled_; }
    void setFont(CTFontRef font);
    CTFontRef font() const { return font_ ? font_.Get() : platform::appkit::look::SystemFont(); }

    bool acceptsFirstResponder() { return enabled_; }
    bool becomeFirstResponder();
    bool resignFirstResponder();

protected:
    void UseCell(platform::Ref<NSCell> cell);
    const platform::appkit::look::Color& TextColor() const;

    // Follows the mouse from its press to its release and says each time whether it is over the
    // control. True when it was released there, false also when the control went meanwhile.
    bool TrackPress(const std::function<void(bool inside)>& show);

private:
    platform::Ref<NSCell> cell_;
    id target_ = nullptr;
    SEL action_ = nullptr;
    platform::Ref<CTFont> font_;
    bool enabled_ = true;
};
