/*
 * Shared parts for tests of controls: a target that records who sent it "act:", and a fixture that
 * puts controls wired to that target into a window.
 */
#pragma once

#include "platform/appkit/controls/NSControl.h"
#include "tests/platform/appkit/TestView.h"

#include <gtest/gtest.h>

// The target of controls and menu items: answers "act:".
struct TestTarget : platform::Object {
    static constexpr const char* ClassName = "TestTarget";
    using Super = platform::Object;
    static platform::MethodList Methods() { return {platform::Method<&TestTarget::Act>("act:")}; }

    void Act(id sender) {
        // Recorded before the callback runs, which may take the sender away. The pointer holds no
        // reference, so compare it but don't follow it.
        senders.push_back(sender);
        if (onAction) onAction();
    }

    std::vector<id> senders;
    std::function<void()> onAction;
};

// A window with a control and its target.
template <class Control>
struct ControlTest : ::testing::Test {
    platform::Ref<Control> Make(NSRect frame) {
        auto control = platform::Ref<Control>::Adopt(platform::Create<Control>());
        control->initWithFrame(frame);
        control->setTarget(target);
        control->setAction(sel_registerName("act:"));
        window->contentView()->addSubview(control);
        return control;
    }

    // Declared before the window, so it is destroyed after it.
    const platform::Ref<TestTarget> target =
        platform::Ref<TestTarget>::Adopt(platform::Create<TestTarget>());
    const platform::Ref<NSWindow> window = MakeTestWindow({400, 300});
};
