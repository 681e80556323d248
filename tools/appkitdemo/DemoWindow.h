#pragma once

#include "platform/appkit/controls/NSTabView.h"
#include "platform/appkit/controls/NSTextField.h"
#include "platform/appkit/menus/NSPopUpButton.h"
#include "platform/appkit/views/NSWindow.h"
#include "tools/appkitdemo/Dial.h"

#include <functional>
#include <string>

// Calls a function when a control or a menu item sends its action.
struct DemoAction : platform::Object {
    static constexpr const char* ClassName = "DemoAction";
    using Super = platform::Object;
    static platform::MethodList Methods() {
        return {platform::Method<&DemoAction::Perform>("perform:")};
    }

    void Perform(id sender) { perform(sender); }

    std::function<void(id sender)> perform;
};

// A window with one control of each kind. Writes a line to the standard output for each thing that
// the user does with them.
class DemoWindow {
public:
    DemoWindow();

    // Writes where on the screen each control is, counted from the top left, for those who click on
    // them from outside.
    void WritePlaces() const;

private:
    void Place(const char* name, NSView* view, NSRect frame);
    DemoAction* Do(std::function<void(id)> perform);
    template <class Control>
    platform::Ref<Control> Make(const char* name, NSRect frame);

    void AddControls();
    void AddPages();
    void OpenMenu(NSPoint point);
    void AskBeforeDeleting();
    void ChooseFile();

    const platform::Ref<NSWindow> window_;
    const platform::Ref<objc_object> delegate_; // of the tabs
    std::vector<platform::Ref<DemoAction>> actions_;
    std::vector<std::pair<const char*, NSView*>> places_;
    platform::Ref<Dial> dial_;
    platform::Ref<NSTabView> tabs_;
};
