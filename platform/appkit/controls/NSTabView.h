#pragma once

#include "platform/appkit/views/NSView.h"
#include "platform/corefoundation/String.h"

// A page of a tab view, with the label of its tab.
struct NSTabViewItem : platform::Object {
    static constexpr const char* ClassName = "NSTabViewItem";
    using Super = platform::Object;
    static platform::MethodList Methods();

    NSTabViewItem* initWithIdentifier(id) { return this; }
    void setLabel(NSString* label) { label_ = label; }
    NSString* label() const { return label_; }
    void setView(NSView* view) { view_ = view; }
    NSView* view() const { return view_; }

private:
    platform::Ref<NSString> label_;
    platform::Ref<NSView> view_;
};

// Pages of which one is seen. Only that one's view is in the tree; it fills the room below the
// tabs.
struct NSTabView : NSView {
    static constexpr const char* ClassName = "NSTabView";
    using Super = NSView;
    static platform::MethodList Methods();

    NSTabView();

    // Not retained. It is told of each selection.
    void setDelegate(id delegate) { delegate_ = delegate; }

    // The first item is not selected by itself.
    void addTabViewItem(NSTabViewItem* item);
    void removeTabViewItem(NSTabViewItem* item);
    NSInteger numberOfTabViewItems() const { return static_cast<NSInteger>(items_.size()); }
    NSTabViewItem* tabViewItemAtIndex(NSInteger index) const;      // null outside
    NSInteger indexOfTabViewItem(const NSTabViewItem* item) const; // NSNotFound without it

    void selectTabViewItem(NSTabViewItem* item);
    void selectTabViewItemAtIndex(NSInteger index);
    NSTabViewItem* selectedTabViewItem() const { return selected_; }

    // Where the tab is, for the mouse.
    NSRect RectOfTab(NSInteger index) const;

    bool isFlipped() { return true; }
    bool acceptsFirstResponder() { return true; }
    bool becomeFirstResponder();
    bool resignFirstResponder();
    void resizeSubviewsWithOldSize(NSSize oldSize);
    void mouseDown(NSEvent* event);
    void keyDown(NSEvent* event);
    void drawRect(NSRect dirty);

private:
    void ShowPage();

    id delegate_ = nullptr;
    std::vector<platform::Ref<NSTabViewItem>> items_;
    platform::Ref<NSTabViewItem> selected_;
    platform::Ref<NSView> page_; // holds the selected item's view and cuts it off at the tabs
};
