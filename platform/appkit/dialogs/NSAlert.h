#pragma once

#include "platform/appkit/dialogs/DialogPanel.h"

#include <AppKit/NSAlert.h>

// A message that the user has to answer.
struct NSAlert : platform::Object {
    static constexpr const char* ClassName = "NSAlert";
    using Super = platform::Object;
    static platform::MethodList Methods();

    void setMessageText(NSString* text) { message_ = text; } // the headline
    void setInformativeText(NSString* text) { informative_ = text; }
    void setAlertStyle(NSUInteger style) { style_ = style; }
    // The first one is at the right and the one that Return presses. An alert without any gets one.
    NSButton* addButtonWithTitle(NSString* title);

    // The code of the button that was pressed, or with which somebody else ended the run.
    NSInteger runModal();
    NSWindow* window() const { return panel_; }

private:
    void Arrange();
    void ButtonPressed(id button);

    const platform::Ref<platform::appkit::DialogPanel> panel_ =
        platform::Ref<platform::appkit::DialogPanel>::Adopt(
            platform::Create<platform::appkit::DialogPanel>());
    platform::Ref<NSString> message_;
    platform::Ref<NSString> informative_;
    NSUInteger style_ = NSWarningAlertStyle;
};
