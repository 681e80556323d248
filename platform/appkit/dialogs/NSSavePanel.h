#pragma once

#include "platform/appkit/controls/NSTextField.h"
#include "platform/appkit/dialogs/DialogPanel.h"
#include "platform/appkit/dialogs/FileList.h"
#include "platform/appkit/menus/NSPopUpButton.h"

#include <AppKit/NSSavePanel.h>

// Asks the user for the place and name of a file to write, and before it would replace another.
struct NSSavePanel : platform::appkit::DialogPanel {
    static constexpr const char* ClassName = "NSSavePanel";
    using Super = platform::appkit::DialogPanel;
    static platform::MethodList Methods();

    // Otherwise a folder with one of the allowed extensions counts as a file.
    void setTreatsFilePackagesAsDirectories(bool treats) { entersPackages_ = treats; }
    // Extensions without the dot; null allows every file. A name without one of them gets the
    // first.
    void setAllowedFileTypes(NSArray* types);

    // Both may be null: the panel then opens where the last one ended, and without a proposal.
    NSInteger runModalForDirectory(NSString* folder, NSString* file);
    // The chosen path; null before there is one.
    NSString* filename() const;

protected:
    enum class Purpose { SaveFile, OpenFile, OpenFolder };

    Purpose purpose_ = Purpose::SaveFile;

private:
    void BuildContent();
    void ShowFolder(const std::filesystem::path& folder);
    void FolderChosen(id sender);
    void Confirm(id sender);
    void Cancel(id sender);
    void Finish(const std::filesystem::path& path);

    bool IsFile(const platform::appkit::FileEntry& entry) const;
    bool IsBarePlugin(const std::string& name) const;
    bool IsAllowed(const std::string& name) const;
    std::filesystem::path Entered() const;
    bool IsNewFileName() const;
    bool MayReplace(const std::filesystem::path& path);

    std::vector<std::string> types_; // in lower case
    bool entersPackages_ = false;
    bool startedInPluginsFolder_ = false; // asked for by the name that it has elsewhere
    std::filesystem::path folder_;
    std::filesystem::path chosen_;
    std::vector<std::filesystem::path> places_; // what each item of the list of folders stands for
    platform::Ref<NSPopUpButton> folders_;
    platform::Ref<platform::appkit::FileList> files_;
    platform::Ref<NSTextField> name_;
};

// Asks the user for a file that is there or, as it is told, for a folder.
struct NSOpenPanel : NSSavePanel {
    static constexpr const char* ClassName = "NSOpenPanel";
    using Super = NSSavePanel;
    static platform::MethodList Methods();

    NSOpenPanel() { purpose_ = Purpose::OpenFile; }

    void setCanChooseFiles(bool can);
    void setCanChooseDirectories(bool can);
    NSInteger runModalForDirectoryTypes(NSString* folder, NSString* file, NSArray* types);
};
