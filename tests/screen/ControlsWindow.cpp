// A window with one control of each kind, which writes where they are and what is done to them.
// It reads the user's part from its input as well: see Commands.h and controls.sh.

#include "datamodel/CCaptureText.h"
#include "datamodel/Objects/captured/CAction.h"
#include "gui/controls/COpenGLWidget.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/controls/Buttons.h"
#include "gui/osx/controls/CDropDownListWidgetBase.h"
#include "gui/osx/controls/CScrollablePane.h"
#include "gui/osx/controls/CTabWidget.h"
#include "gui/osx/controls/CTextEditBoxBase.h"
#include "gui/osx/dialogs/FileDialogs.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/windows/CWindow.h"
#include "gui/system/SystemServices.h"
#include "gui/widgets/CCustomWidget.h"
#include "platform/appkit/controls/NSTabView.h"
#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/testing/Testing.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/screen/Commands.h"

#include <iostream>
#include <list>

namespace {

using namespace Vantor;
using namespace Vantor::GUI;
using namespace Vantor::GUI::Widgets;

// std::endl flushes each line, so whoever reads the output through a pipe gets it at once.
void Say(const auto&... words) {
    (std::cout << ... << words) << std::endl;
}

// Lets a lambda serve where a command is expected: for the events that On connects and for the
// menu's actions.
struct CReaction : Core::ICommand {
    explicit CReaction(std::function<void()> react) : react(std::move(react)) {}
    void Execute() override { react(); }
    std::function<void()> react;
};

// A check box that is its own events handler. It keeps only the pointer to its name, so the name
// must outlive it, as a string literal does.
struct CCheckBox : CCheckBoxBase, IButtonEventsHandler {
    explicit CCheckBox(const char* name) : name(name) {}
    IButtonEventsHandler& GetEventsHandler() override { return *this; }
    void OnClick() override { Say(name, ' ', IsChecked()); }
    const char* name;
};

// Its own handler as well; of the three notices only the change of selection is written.
struct CList : CDropDownListWidgetBase, IDropDownListEventsHandler {
    IDropDownListEventsHandler& GetEventsHandler() override { return *this; }
    void OnSelectionBegin() override {}
    void OnSelectionChanged(int index) override { Say("list ", index); }
    void OnSelectionEnd() override {}
};

/// Follows drags and has a menu.
struct CPad : CCustomWidget, CMouseTarget {
    IMouseTarget& GetMouseTarget() override { return *this; }
    void OnLeftButtonDown(const IMouseEvent& event) override { start = event.GetPosition().GetY(); }
    void OnMouseDrag(const IMouseEvent& event) override {
        // Measured from the press and not from the previous event, so way covers the whole drag:
        // pressed at y 60 and now at y 45 gives 15.
        way = start - event.GetPosition().GetY();
    }
    void OnLeftButtonUp(const IMouseEvent&) override { Say("dragged ", way); }

    void OnRightClick(const IMouseEvent&) override {
        CMenu presets("Presets");
        for (int number = 1; number <= 60; ++number) {
            const std::string name = "Preset " + std::to_string(number);
            auto* const action = new DataModel::Objects::CAction(
                new CReaction([name] { Say("menu ", name); }), true);
            action->GetInfo().SetName(name.c_str());
            presets.AddAction(action, true);
        }
        // Declared after presets, which it is given by address, and therefore destroyed before it.
        CPopupMenu menu;
        menu.SetItemEnabled(menu.AddItem("Undo"), false);
        menu.AddItem("Redo");
        menu.AddSeparator();
        menu.SetItemChecked(menu.AddItem("Show Values"), true);
        menu.AddSubMenu(&presets, false);
        menu.Show(this, GetMouseScreenPosition());
    }

    int start = 0;
    int way = 0;
};

// Builds the window and its controls in the constructor and then only reports. Events, places_ and
// box_ hold addresses of members, so the object has to stay where it was made.
class CControlsWindow {
public:
    CControlsWindow() {
        window_.SetTitle("Controls");
        // Parents come first: the window, then the content in it, then the controls that Place
        // creates in the content.
        window_.Create(nullptr);
        content_.SetSize({640, 400});
        content_.CreateInWindow(&window_);
        AddControls();
        AddDialogButtons();
        AddPages();
        On(window_.GetClosedEvent(), [] {
            Say("closed");
            // Ends the run in main, just as the end of the input does in Commands.
            NSApplication::sharedApplication()->stop(nullptr);
        });
        // The window comes to the front only when it has all its controls.
        window_.Center();
        window_.BringToFront();
    }

    // Writes the middle of each target in screen pixels, the unit that the mousemove command
    // reads, so a script can pass the numbers straight back.
    void WritePlaces() const {
        for (const auto& [name, widget] : places_) {
            auto* const view = static_cast<NSView*>(widget->GetNativeHandle());
            WritePlace(name, view, view->bounds());
        }
        auto* const tabs = static_cast<NSTabView*>(tabs_.GetNativeHandle());
        // A tab and the close button are no widgets in places_, so their rectangles come from the
        // native views. Tab 1 is the second one added, "OpenGL".
        WritePlace("opengl", tabs, tabs->RectOfTab(1));
        NSView* const closeButton = tabs->window()->standardWindowButton(NSWindowCloseButton);
        WritePlace("close", closeButton, closeButton->bounds());
        // Comes last: who has read this line has all the places.
        Say("ready");
    }

private:
    static void WritePlace(const char* name, NSView* view, NSRect part) {
        const NSRect rect = view->ConvertToWindow(part);
        // The part goes from the view to its window, then to the screen, then to pixels. A pixel
        // rectangle at 100, 200 of 70 by 70 is written as 135 235.
        const auto place = platform::appkit::ToScreenPixels(
            {view->window()->convertBaseToScreen(rect.origin), rect.size});
        Say("place ", name, ' ', place.origin.x + place.size.width / 2, ' ',
            place.origin.y + place.size.height / 2);
    }

    void On(Core::IEventProvider& event, std::function<void()> react) {
        // The event gets the address of the list's element. A std::list leaves its elements in
        // place when it grows, so earlier connections stay good; a vector could move them.
        event.Connect(&reactions_.emplace_back(std::move(react)));
    }

    void Place(const char* name, ICreatableWidget& widget, const Core::C2DRectangle& frame) {
        widget.SetPosition(frame.GetOrigin());
        widget.SetSize(frame.GetSize());
        widget.CreateInWidget(&content_);
        // Both pointers are kept, so names are literals and widgets are members of this object.
        places_.emplace_back(name, &widget);
    }

    void PlaceButton(const char* name, CButtonBase& button, int x, int y) {
        Place(name, button, {x, y, 95, 25});
        // The label is also the name in the "place" line and, for the check boxes, in what a click
        // writes.
        button.SetText(name);
    }

    void AddControls() {
        Place("pad", pad_, {20, 20, 70, 70});
        PlaceButton("bypass", bypass_, 110, 44);

        Place("text", box_, {20, 110, 200, 24});
        // box_ edits text_, so the new value is read from text_ once the capture has ended.
        On(text_.GetEndCaptureEvent(), [this] { Say("text ", text_.GetValue()); });

        Place("list", list_, {20, 150, 200, 25});
        for (const char* title : {"Sine", "Triangle", "Saw up", "Saw down", "Random"})
            list_.AddItem(title);

        learn_.SetToggleButtonStyle(true);
        PlaceButton("learn", learn_, 20, 190);
        disabled_.SetEnabled(false);
        // Gets its "place" line like the others, so that a script can try to click it.
        PlaceButton("disabled", disabled_, 125, 190);
    }

    void AddDialogButtons() {
        PlaceButton("file", file_, 20, 355);
        On(file_.GetClickEvent(), [] {
            Dialogs::CFileSaveDialog dialog;
            dialog.SetTitle("Save Preset As");
            dialog.SetDefaultExtension("preset");
            // Run comes back only when the dialog is done; a dialog that yields no file is written
            // as "none".
            Say("file ", dialog.Run(nullptr).value_or("none"));
        });

        PlaceButton("delete", delete_, 125, 355);
        On(delete_.GetClickEvent(), [] {
            Say("alert ", RunMessageBox({.message = "This cannot be undone.",
                                         .title = "Delete the preset?",
                                         .buttonTitles = {"Delete", "Cancel"},
                                         .buttonCount = 2}));
        });
    }

    void AddPages() {
        Place("tabs", tabs_, {240, 20, 380, 360});
        tabs_.AddTab(&pane_, "Scrolling");
        scene_.SetTranslationX(-1.5f); // into the cube, whose back is yellow
        tabs_.AddTab(&scene_, "OpenGL");
        On(scene_.GetWindowChangedEvent(), [this] {
            // The event tells of any change of window, so the check leaves out the one where the
            // scene has lost its window.
            if (scene_.GetWindow()) Say("tab 1");
        });
    }

    // Declared first and so destroyed last: the controls and the window below, whose events point
    // to these, are gone by then.
    std::list<CReaction> reactions_;
    std::vector<std::pair<const char*, const IWidget*>> places_;
    CFrameWindow window_;
    CCustomWidget content_;
    CPad pad_;
    CCheckBox bypass_{"bypass"};
    CCheckBox learn_{"learn"};
    CCheckBox disabled_{"disabled"};
    DataModel::CCaptureText text_{"Slow Jet"};
    // Takes the address of text_, which has to be declared before it to be alive for as long as
    // the box is.
    CTextEditBoxBase box_{&text_};
    CList list_;
    CButton file_;
    CButton delete_;
    CTabWidget tabs_;
    CScrollablePane pane_;
    OpenGL::COpenGLWidget scene_;
};

} // namespace

int main(int count, char** arguments) {
    // The choice of screen is made before anything is built that could use one.
    if (count > 1 && std::string_view(arguments[1]) == "noscreen") platform::testing::UseNoScreen();
    // Declared before the window and the commands, so it outlives both.
    const CNSAutoreleasePool pool;
    const CControlsWindow window;
    Commands commands;
    // Posted, so that the places are written from within the running loop. The references stay
    // good because run() returns before the window goes.
    CFRunLoopGetCurrent()->Post([&] {
        GetMouseScreenPosition(); // the screen answers when it has shown the window
        window.WritePlaces();
    });
    NSApplication::sharedApplication()->run();
}
