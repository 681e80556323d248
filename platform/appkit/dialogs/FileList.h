#pragma once

#include "platform/appkit/views/NSView.h"

#include <filesystem>
#include <functional>

namespace platform::appkit {

// Of English letters: for order and extensions.
std::string InLowerCase(std::string text);

struct FileEntry {
    std::string name;
    bool isFolder;
};

// The entries of a folder that the filter lets through, folders first, without hidden ones. Empty
// when the folder cannot be read. The entries' names are valid UTF-8: others cannot be passed on.
std::vector<FileEntry> ReadFolder(const std::filesystem::path& folder,
                                  const std::function<bool(const FileEntry&)>& filter);

// Lets the user pick one of them. As high as they need, and no lower than the view around it.
struct FileList : NSView {
    static constexpr const char* ClassName = "NSFileList";
    using Super = NSView;
    static MethodList Methods();

    void Show(std::vector<FileEntry> entries);

    // The user has marked an entry, or opens it by a double click.
    std::function<void(const FileEntry&)> onSelect;
    std::function<void(const FileEntry&)> onOpen;

    bool isFlipped() { return true; }
    bool acceptsFirstResponder() { return true; }
    void mouseDown(NSEvent* event);
    void keyDown(NSEvent* event);
    void drawRect(NSRect dirty);

private:
    void Select(size_t index);
    NSRect RectOf(size_t index) const;

    std::vector<FileEntry> entries_;
    size_t selected_ = SIZE_MAX; // none: one further wraps round to the first
};

} // namespace platform::appkit
