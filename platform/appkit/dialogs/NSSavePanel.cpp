#include "platform/appkit/dialogs/NSSavePanel.h"

#include "platform/appkit/controls/NSScrollView.h"
#include "platform/appkit/dialogs/NSAlert.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/corefoundation/PluginFiles.h"

#include <Foundation/NSPathUtilities.h>

#include <algorithm>
#include <cstdlib>

namespace fs = std::filesystem;

using platform::MakeString;
using platform::Ref;
using platform::TextOf;
using platform::appkit::FileEntry;
using platform::appkit::FileList;
using platform::appkit::InLowerCase;
using platform::appkit::Label;

namespace {

const platform::Registered<NSSavePanel> registeredSavePanel;
const platform::Registered<NSOpenPanel> registeredOpenPanel;

constexpr NSSize kSize{480, 400};

fs::path lastFolder;

bool IsFolder(const fs::path& path) {
    std::error_code unknown;
    return fs::is_directory(path, unknown);
}

fs::path Home() {
    const char* home = std::getenv("HOME");
    return home && *home == '/' ? home : "/";
}

fs::path Documents() {
    const NSArray* found =
        NSSearchPathForDirectoriesInDomains(NSDocumentDirectory, NSUserDomainMask, YES);
    return found->count() > 0 ? fs::path(TextOf(platform::Cast<NSString>(found->objectAtIndex(0))))
                              : Home();
}

// Without dots and without a slash at its end.
fs::path Normal(const fs::path& path) {
    const fs::path normal = path.lexically_normal();
    return normal.has_filename() ? normal : normal.parent_path();
}

// The innermost folder on the path that is there.
fs::path Existing(fs::path folder) {
    folder = Normal(folder);
    while (!IsFolder(folder) && folder.has_relative_path())
        folder = folder.parent_path();
    return IsFolder(folder) ? folder : "/";
}

Ref<NSAlert> MakeAlert(const std::string& message, const std::string& text) {
    auto alert = Ref<NSAlert>::Adopt(platform::Create<NSAlert>());
    alert->setMessageText(MakeString(message));
    alert->setInformativeText(MakeString(text));
    return alert;
}

std::string Quoted(const fs::path& path) {
    return "“" + path.filename().string() + "”";
}

} // namespace

platform::MethodList NSSavePanel::Methods() {
    using platform::Method;
    return {
        Method<&NSSavePanel::setTreatsFilePackagesAsDirectories>(
            "setTreatsFilePackagesAsDirectories:"),
        Method<&NSSavePanel::setAllowedFileTypes>("setAllowedFileTypes:"),
        Method<&NSSavePanel::runModalForDirectory>("runModalForDirectory:file:"),
        Method<&NSSavePanel::filename>("filename"),
        Method<&NSSavePanel::FolderChosen>("folderChosen:"),
        Method<&NSSavePanel::Confirm>("ok:"),
        Method<&NSSavePanel::Cancel>("cancel:"),
    };
}

void NSSavePanel::setAllowedFileTypes(NSArray* types) {
    types_.clear();
    for (const auto& type : types ? types->All() : NSArray::Elements())
        types_.push_back(InLowerCase(TextOf(platform::Cast<NSString>(type))));
}

NSString* NSSavePanel::filename() const {
    return chosen_.empty() ? nullptr : MakeString(chosen_.string());
}

NSInteger NSSavePanel::runModalForDirectory(NSString* folder, NSString* file) {
    if (!folders_) BuildContent();
    fs::path start = platform::ToLocalPluginPath(TextOf(folder));
    startedInPluginsFolder_ = start != TextOf(folder);
    if (start.empty()) start = lastFolder;
    ShowFolder(Existing(start.empty() ? Documents() : start));
    std::error_code unknown;
    const bool isThere = fs::exists(platform::FindPluginFile(folder_ / TextOf(file)), unknown);
    name_->setStringValue(purpose_ == Purpose::SaveFile || isThere ? file : nullptr);
    name_->selectText(nullptr);
    return Run() == NSOKButton ? NSOKButton : NSCancelButton;
}

void NSSavePanel::BuildContent() {
    const bool saves = purpose_ == Purpose::SaveFile;
    AddButton(saves ? "Save" : "Open", this, sel_registerName("ok:"));
    AddButton("Cancel", this, sel_registerName("cancel:"));
    Arrange(kSize);

    constexpr CGFloat kFieldHeight = 24;
    const CGFloat width = kSize.width - 2 * kMargin;
    CGFloat top = kSize.height - kMargin;
    folders_ = Ref<NSPopUpButton>::Adopt(platform::Create<NSPopUpButton>());
    folders_->setTarget(this);
    folders_->setAction(sel_registerName("folderChosen:"));
    Add(folders_, NSMakeRect(kMargin, top -= kFieldHeight, width, kFieldHeight));

    const auto label = Label::Make({saves                           ? "Name:"
                                    : purpose_ == Purpose::OpenFile ? "File:"
                                                                    : "Folder:"});
    const NSSize labelSize = label->NeededSize();
    const CGFloat left = kMargin + labelSize.width + kSpacing;
    Add(label, {{kMargin, kContentBottom + 4}, labelSize});
    name_ = Ref<NSTextField>::Adopt(platform::Create<NSTextField>());
    Add(name_, NSMakeRect(left, kContentBottom, kSize.width - kMargin - left, kFieldHeight));

    files_ = Ref<FileList>::Adopt(platform::Create<FileList>());
    files_->setFrameSize({width - 2, 0});
    files_->onSelect = [this](const FileEntry& entry) {
        // A folder in which to save is no name to save under.
        if (!entry.isFolder || purpose_ != Purpose::SaveFile) {
            name_->setStringValue(MakeString(entry.name));
        }
    };
    files_->onOpen = [this](const FileEntry& entry) {
        IsFile(entry) ? Confirm(files_) : ShowFolder(folder_ / entry.name);
    };
    const auto pane = Ref<NSScrollView>::Adopt(platform::Create<NSScrollView>());
    pane->setAutohidesScrollers(true);
    pane->setHasVerticalScroller(true);
    pane->SetBordered(true);
    pane->setDocumentView(files_);
    const CGFloat bottom = kContentBottom + kFieldHeight + kSpacing;
    Add(pane, NSMakeRect(kMargin, bottom, width, top - kSpacing - bottom));
}

void NSSavePanel::ShowFolder(const fs::path& folder) {
    folder_ = folder;
    if (purpose_ != Purpose::SaveFile) name_->setStringValue(nullptr);
    auto entries = platform::appkit::ReadFolder(folder_, [this](const FileEntry& entry) {
        if (!IsFile(entry)) return true;
        return purpose_ != Purpose::OpenFolder &&
               (IsAllowed(entry.name) || IsBarePlugin(entry.name));
    });
    for (FileEntry& entry : entries) {
        if (!entry.isFolder && IsBarePlugin(entry.name))
            entry.name = platform::AsBundle(entry.name);
    }
    files_->Show(std::move(entries));

    folders_->removeAllItems();
    places_.clear();
    NSMenu* const menu = folders_->menu();
    const auto add = [&](const std::string& title, const fs::path& path) {
        menu->addItemWithTitle(MakeString(title), nullptr, nullptr);
        places_.push_back(path);
    };
    for (fs::path around = folder_; around.has_relative_path(); around = around.parent_path())
        add(around.filename().string(), around);
    add("/", "/");
    menu->addItem(NSMenuItem::separatorItem());
    places_.emplace_back();
    add("Home", Home());
    add("Documents", Documents());
    folders_->selectItemAtIndex(0);
}

void NSSavePanel::FolderChosen(id) {
    const fs::path place = places_.at(folders_->indexOfSelectedItem());
    ShowFolder(Existing(place));
}

bool NSSavePanel::IsFile(const FileEntry& entry) const {
    return !entry.isFolder || (!entersPackages_ && !types_.empty() && IsAllowed(entry.name));
}

// Such a file passes for the bundle that was asked for.
bool NSSavePanel::IsBarePlugin(const std::string& name) const {
    return purpose_ == Purpose::OpenFile && !IsAllowed(name) && IsAllowed(platform::AsBundle(name));
}

bool NSSavePanel::IsAllowed(const std::string& name) const {
    const std::string lower = InLowerCase(name);
    return types_.empty() || std::any_of(types_.begin(), types_.end(), [&](const auto& type) {
               return lower.ends_with("." + type);
           });
}

// What the name field says; it takes whole paths, too.
fs::path NSSavePanel::Entered() const {
    const std::string name = TextOf(name_->stringValue());
    if (name.empty()) return folder_;
    if (name == "~" || name.starts_with("~/"))
        return Home() / fs::path(name.substr(1)).relative_path();
    return folder_ / name;
}

// A bare name to save under becomes a file's with its type, though a folder may have it without.
bool NSSavePanel::IsNewFileName() const {
    const std::string name = TextOf(name_->stringValue());
    return purpose_ == Purpose::SaveFile && !types_.empty() && !name.empty() && name != "~" &&
           name != "." && name != ".." && name.find('/') == std::string::npos;
}

void NSSavePanel::Confirm(id) {
    fs::path path = Normal(Entered());
    if (!IsNewFileName() && IsFolder(path) && !IsFile({path.filename().string(), true})) {
        if (purpose_ == Purpose::OpenFolder) return Finish(path);
        return ShowFolder(Existing(path));
    }
    if (purpose_ == Purpose::SaveFile) {
        if (!IsAllowed(path.filename().string())) path += "." + types_.front();
        if (MayReplace(path)) Finish(path);
        return;
    }
    if (IsBarePlugin(path.filename().string())) path = platform::AsBundle(path);
    std::error_code unknown;
    if (purpose_ == Purpose::OpenFile && fs::exists(platform::FindPluginFile(path), unknown) &&
        IsAllowed(path.filename().string())) {
        return Finish(path);
    }
    MakeAlert(Quoted(path) + " cannot be opened.", "Please choose from the list.")->runModal();
}

bool NSSavePanel::MayReplace(const fs::path& path) {
    if (!IsFolder(path.parent_path())) {
        MakeAlert("There is no folder " + Quoted(path.parent_path()) + ".",
                  "Please choose another place for the file.")
            ->runModal();
        return false;
    }
    std::error_code unknown;
    if (!fs::exists(path, unknown)) return true;
    const auto alert = MakeAlert(Quoted(path) + " already exists.",
                                 "Replacing it overwrites what it contains now.");
    alert->addButtonWithTitle(MakeString("Cancel"));
    alert->addButtonWithTitle(MakeString("Replace"));
    return alert->runModal() == NSAlertFirstButtonReturn + 1;
}

void NSSavePanel::Finish(const fs::path& path) {
    chosen_ = startedInPluginsFolder_ ? platform::ToPortablePluginPath(path) : path;
    lastFolder = folder_;
    NSApplication::sharedApplication()->endSheet(this, NSOKButton);
}

void NSSavePanel::Cancel(id) {
    NSApplication::sharedApplication()->endSheet(this, NSCancelButton);
}

// The open panel

platform::MethodList NSOpenPanel::Methods() {
    using platform::Method;
    return {
        Method<&NSOpenPanel::setCanChooseFiles>("setCanChooseFiles:"),
        Method<&NSOpenPanel::setCanChooseDirectories>("setCanChooseDirectories:"),
        Method<&NSOpenPanel::runModalForDirectoryTypes>("runModalForDirectory:file:types:"),
    };
}

void NSOpenPanel::setCanChooseFiles(bool can) {
    purpose_ = can ? Purpose::OpenFile : Purpose::OpenFolder;
}

void NSOpenPanel::setCanChooseDirectories(bool can) {
    // Together with files, folders can only be entered: nobody asks for both.
    if (!can) purpose_ = Purpose::OpenFile;
}

NSInteger NSOpenPanel::runModalForDirectoryTypes(NSString* folder, NSString* file, NSArray* types) {
    setAllowedFileTypes(types);
    return runModalForDirectory(folder, file);
}
