/*
 * Builds a window of controls and reports each use of them as a line on the standard output, so
 * that a program outside can click and read what happened. Most controls send "perform:" to a
 * DemoAction that holds a lambda; the text field, the tabs and the window report through messages
 * of their own, and the dial through callbacks. Place puts a view into the window and notes it
 * under a name, and WritePlaces later turns these notes into points on the screen. Closing the
 * window stops the application's loop.
 */
#include "tools/appkitdemo/DemoWindow.h"

#include "platform/appkit/controls/NSScrollView.h"
#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/dialogs/NSAlert.h"
#include "platform/appkit/dialogs/NSSavePanel.h"
#include "platform/appkit/views/NSApplication.h"
#include "tools/appkitdemo/Pyramid.h"

#include <iostream>

using platform::MakeString;
using platform::Ref;
using platform::TextOf;
using platform::appkit::Label;

namespace {

// std::endl flushes, so a reader at the other end of a pipe gets each line at once.
void Say(const std::string& what) {
    std::cout << what << std::endl;
}

// Tells of its editing as others do: by overriding the messages.
struct SpeakingField : NSTextField {
    static constexpr const char* ClassName = "DemoTextField";
    using Super = NSTextField;
    static platform::MethodList Methods() {
        return {platform::Method<&SpeakingField::textDidEndEditing>("textDidEndEditing:")};
    }
    void textDidEndEditing(NSNotification*) { Say("text " + TextOf(stringValue())); }
};

// Tells the index of the chosen page, not its label: 0 is the scrolling page and 1 the OpenGL one.
struct TabDelegate : platform::Object {
    static constexpr const char* ClassName = "DemoTabDelegate";
    using Super = platform::Object;
    static platform::MethodList Methods() {
        return {platform::Method<&TabDelegate::Selected>("tabView:didSelectTabViewItem:")};
    }
    void Selected(NSTabView* tabs, NSTabViewItem* item) {
        Say("tab " + std::to_string(tabs->indexOfTabViewItem(item)));
    }
};

struct ClosingWindow : NSWindow {
    static constexpr const char* ClassName = "DemoWindow";
    using Super = NSWindow;
    static platform::MethodList Methods() {
        return {platform::Method<&ClosingWindow::windowShouldClose>("windowShouldClose:")};
    }
    // Stopping the application lets its run() return to the caller; the answer true lets the
    // window close.
    bool windowShouldClose(NSWindow*) {
        Say("closed");
        NSApplication::sharedApplication()->stop(nullptr);
        return true;
    }
};

} // namespace

DemoWindow::DemoWindow()
    : window_(Ref<NSWindow>::Adopt(platform::Create<ClosingWindow>())),
      delegate_(Ref<TabDelegate>::Adopt(platform::Create<TabDelegate>())) {
    // window_ owns a reference of its own. A window that released itself on closing would leave
    // that reference dangling.
    window_->setReleasedWhenClosed(false);
    window_->initWithContentRect({{0, 0}, {640, 400}}, NSTitledWindowMask | NSClosableWindowMask,
                                 NSBackingStoreBuffered, true);
    window_->setTitle(MakeString("Controls"));
    AddControls();
    AddPages();
    window_->center();
    window_->makeKeyAndOrderFront(nullptr);
}

// Takes each rectangle from the view to its window, then to the screen and to pixels, and writes
// the centre as the point to click. A place that begins at 100 and is 70 wide gives 135.
void DemoWindow::WritePlaces() const {
    const auto write = [this](const char* name, NSView* view, NSRect part) {
        const NSRect rect = view->ConvertToWindow(part);
        const auto place = platform::appkit::ToScreenPixels(
            {window_->convertBaseToScreen(rect.origin), rect.size});
        Say(std::string("place ") + name + " " +
            std::to_string(place.origin.x + place.size.width / 2) + " " +
            std::to_string(place.origin.y + place.size.height / 2));
    };
    for (const auto& [name, view] : places_)
        write(name, view, view->bounds());
    // The header of a tab is no view in places_, so its rectangle comes from the tab view, in that
    // view's coordinates. Index 1 is the page added second.
    write("opengl", tabs_, tabs_->RectOfTab(1));
    // The window makes this button itself, so it never went through Place.
    NSView* const closeButton = window_->standardWindowButton(NSWindowCloseButton);
    write("close", closeButton, closeButton->bounds());
    // Comes last, so that a reader knows the list of places is complete.
    Say("ready");
}

// places_ keeps bare pointers: the view lives on because its superview retains it, and the name
// has to outlive the window object, as a literal does.
void DemoWindow::Place(const char* name, NSView* view, NSRect frame) {
    view->setFrame(frame);
    window_->contentView()->addSubview(view);
    places_.emplace_back(name, view);
}

// A control does not retain its target, so actions_ keeps the action alive as long as the
// DemoWindow. The returned pointer stays good when the vector grows, since only the references
// move and not the objects.
DemoAction* DemoWindow::Do(std::function<void(id)> perform) {
    actions_.push_back(Ref<DemoAction>::Adopt(platform::Create<DemoAction>()));
    actions_.back()->perform = std::move(perform);
    return actions_.back();
}

// Sets the selector but no target. The caller adds the target with Do, except for the text field,
// which reports through its override.
template <class Control>
Ref<Control> DemoWindow::Make(const char* name, NSRect frame) {
    const auto control = Ref<Control>::Adopt(platform::Create<Control>());
    control->setAction(sel_registerName("perform:"));
    Place(name, control, frame);
    return control;
}

void DemoWindow::AddControls() {
    dial_ = Ref<Dial>::Adopt(platform::Create<Dial>());
    // Reads the dial's value at the time of the call; the callback itself carries none.
    dial_->onTurned = [this] { Say("dial " + std::to_string(dial_->percent)); };
    dial_->onMenu = [this](NSPoint point) { OpenMenu(point); };
    Place("dial", dial_, NSMakeRect(20, 310, 70, 70));

    const auto bypass = Make<NSButton>("bypass", NSMakeRect(110, 334, 110, 22));
    bypass->setButtonType(NSSwitchButton);
    bypass->setTitle(MakeString("Bypass"));
    bypass->setTarget(Do([](id sender) {
        // The button has already changed its state when it sends the action, so this is the new
        // state.
        Say("bypass " + std::to_string(static_cast<NSButton*>(sender)->state()));
    }));

    const auto field = Make<SpeakingField>("text", NSMakeRect(20, 265, 200, 24));
    field->setStringValue(MakeString("Slow Jet"));

    const auto list = Make<NSPopUpButton>("list", NSMakeRect(20, 225, 200, 25));
    for (const char* title : {"Sine", "Triangle", "Saw up", "Saw down", "Random"})
        list->addItemWithTitle(MakeString(title));
    list->setTarget(Do([](id sender) {
        const auto* list = static_cast<NSPopUpButton*>(sender);
        Say("list " + std::to_string(list->indexOfSelectedItem()));
    }));

    const auto learn = Make<NSButton>("learn", NSMakeRect(20, 185, 95, 25));
    // This type stays down after one click and comes up after the next, so its state is worth
    // reporting as with the switch.
    learn->setButtonType(NSPushOnPushOffButton);
    learn->setTitle(MakeString("Learn"));
    learn->setTarget(Do([](id sender) {
        Say("learn " + std::to_string(static_cast<NSButton*>(sender)->state()));
    }));
    const auto disabled = Make<NSButton>("disabled", NSMakeRect(125, 185, 95, 25));
    disabled->setTitle(MakeString("Disabled"));
    // The action is there to be missed: a line "disabled" would show that a click got through to a
    // disabled button.
    disabled->setTarget(Do([](id) { Say("disabled"); }));
    disabled->setEnabled(false);

    const auto file = Make<NSButton>("file", NSMakeRect(20, 20, 95, 25));
    file->setTitle(MakeString("Save As…"));
    file->setTarget(Do([this](id) { ChooseFile(); }));
    const auto erase = Make<NSButton>("delete", NSMakeRect(125, 20, 95, 25));
    erase->setTitle(MakeString("Delete…"));
    erase->setTarget(Do([this](id) { AskBeforeDeleting(); }));
    // The default button also answers the Return key, so Return opens the question about deleting.
    window_->setDefaultButtonCell(erase->cell());
}

// The pages are views inside tab items, so they are not noted in places_; only the tab view itself
// is.
void DemoWindow::AddPages() {
    tabs_ = Ref<NSTabView>::Adopt(platform::Create<NSTabView>());
    Place("tabs", tabs_, NSMakeRect(240, 20, 380, 360));
    const auto add = [this](const char* label, NSView* page) {
        const auto item = Ref<NSTabViewItem>::Adopt(platform::Create<NSTabViewItem>());
        item->setLabel(MakeString(label));
        item->setView(page);
        tabs_->addTabViewItem(item);
    };
    std::vector<std::string> lines;
    for (int number = 0; number < 128; ++number)
        lines.push_back("Controller " + std::to_string(number));
    const auto document = Label::Make(lines);
    // The document is 500 wide, more than the 380 of the tab view, and as high as its 128 lines
    // need, so there is something to scroll both ways.
    document->setFrameSize({500, document->NeededSize().height});
    const auto pane = Ref<NSScrollView>::Adopt(platform::Create<NSScrollView>());
    pane->setAutohidesScrollers(true);
    pane->setHasHorizontalScroller(true);
    pane->setHasVerticalScroller(true);
    pane->setDocumentView(document);
    add("Scrolling", pane);
    add("OpenGL", Ref<Pyramid>::Adopt(platform::Create<Pyramid>()));
    tabs_->selectTabViewItemAtIndex(0);
    // Set after the first page is selected, so that this selection is not reported as if the user
    // had made it.
    tabs_->setDelegate(delegate_);
}

// Builds the menu anew for each click. The point is in the dial's coordinates, as
// Dial::rightMouseDown converts it.
void DemoWindow::OpenMenu(NSPoint point) {
    const SEL perform = sel_registerName("perform:");
    // One action serves all items that report; it tells them apart by the title of the sender.
    DemoAction* const action =
        Do([](id sender) { Say("menu " + TextOf(static_cast<NSMenuItem*>(sender)->title())); });
    const auto menu = Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    const auto presets = Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    const auto add = [&](NSMenu* to, const std::string& title) {
        NSMenuItem* const item = to->addItemWithTitle(MakeString(title), perform, nullptr);
        item->setTarget(action);
        return item;
    };
    add(menu, "Undo")->setEnabled(false);
    add(menu, "Redo");
    menu->addItem(NSMenuItem::separatorItem());
    add(menu, "Show Values")->setState(NSOnState);
    // This item only opens the submenu, so it gets neither an action nor a target.
    menu->setSubmenu(presets, menu->addItemWithTitle(MakeString("Presets"), nullptr, nullptr));
    for (int number = 1; number <= 60; ++number)
        add(presets, "Preset " + std::to_string(number));

    // A cell without a button of its own is enough to pop up the menu at a given place.
    const auto cell = Ref<NSPopUpButtonCell>::Adopt(platform::Create<NSPopUpButtonCell>());
    // Otherwise the cell would set the check mark on the chosen item, whereas here only "Show
    // Values" is to carry one.
    cell->setAltersStateOfSelectedItem(false);
    cell->setMenu(menu);
    cell->performClickWithFrame({point, {10, 10}}, dial_);
}

void DemoWindow::AskBeforeDeleting() {
    const auto alert = Ref<NSAlert>::Adopt(platform::Create<NSAlert>());
    alert->setMessageText(MakeString("Delete “Slow Jet”?"));
    alert->setInformativeText(
        MakeString("The preset is removed from your own presets. Projects that use it keep its "
                   "settings.\n\nThis cannot be undone."));
    alert->window()->setTitle(MakeString("Question"));
    alert->addButtonWithTitle(MakeString("Delete"));
    alert->addButtonWithTitle(MakeString("Cancel"));
    // runModal returns only when the question is answered. Its number tells the button by the
    // order of adding, Delete before Cancel.
    Say("alert " + std::to_string(alert->runModal()));
}

void DemoWindow::ChooseFile() {
    const auto panel = Ref<NSSavePanel>::Adopt(platform::Create<NSSavePanel>());
    panel->setTitle(MakeString("Save Preset As"));
    panel->setAllowedFileTypes(platform::MakeArray(std::vector{MakeString("preset")}));
    // Nothing is saved here: the panel only yields a path, which is read when the answer is OK.
    // Otherwise the line says "none".
    const NSInteger answer = panel->runModalForDirectory(nullptr, MakeString("Slow Jet"));
    Say("file " + (answer == NSOKButton ? TextOf(panel->filename()) : "none"));
}
