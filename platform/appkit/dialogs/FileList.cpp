#include "platform/appkit/dialogs/FileList.h"

#include "platform/appkit/controls/NSScrollView.h"
#include "platform/appkit/views/Look.h"
#include "platform/appkit/views/NSEvent.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>
#include <cstring>

namespace platform::appkit {
namespace {

constexpr CGFloat kRowHeight = 20;
constexpr CGFloat kIconWidth = 26;

void DrawFolder(CGContextRef context, const NSRect& row) {
    constexpr look::Color kFolder{0.45, 0.64, 0.86};
    const CGFloat top = row.origin.y + 5;
    look::Fill(context, NSMakeRect(6, top, 6, 2), kFolder);
    look::FillRounded(context, NSMakeRect(6, top + 1, 14, 10), kFolder, 1);
}

} // namespace

std::string InLowerCase(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return text;
}

std::vector<FileEntry> ReadFolder(const std::filesystem::path& folder,
                                  const std::function<bool(const FileEntry&)>& filter) {
    std::vector<FileEntry> entries;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        std::error_code unknown;
        const FileEntry found{entry->path().filename().string(), entry->is_directory(unknown)};
        if (!found.name.starts_with('.') && IsUtf8(found.name) && filter(found)) {
            entries.push_back(found);
        }
    }
    std::sort(entries.begin(), entries.end(), [](const FileEntry& a, const FileEntry& b) {
        if (a.isFolder != b.isFolder) return a.isFolder;
        // "Jet 10" comes after "Jet 9".
        const int order = strverscmp(InLowerCase(a.name).c_str(), InLowerCase(b.name).c_str());
        return order != 0 ? order < 0 : a.name < b.name;
    });
    return entries;
}

MethodList FileList::Methods() {
    return {
        Method<&FileList::isFlipped>("isFlipped"),
        Method<&FileList::acceptsFirstResponder>("acceptsFirstResponder"),
        Method<&FileList::mouseDown>("mouseDown:"),
        Method<&FileList::keyDown>("keyDown:"),
        Method<&FileList::drawRect>("drawRect:"),
    };
}

void FileList::Show(std::vector<FileEntry> entries) {
    entries_ = std::move(entries);
    selected_ = SIZE_MAX;
    const CGFloat room = superview() ? superview()->frame().size.height : 0;
    setFrameSize({frame().size.width, std::max(entries_.size() * kRowHeight, room)});
    NSClipView::Reveal(this, {});
    setNeedsDisplay(true);
}

NSRect FileList::RectOf(size_t index) const {
    return NSMakeRect(0, index * kRowHeight, bounds().size.width, kRowHeight);
}

void FileList::Select(size_t index) {
    if (index >= entries_.size()) return;
    setNeedsDisplayInRect(RectOf(selected_));
    selected_ = index;
    setNeedsDisplayInRect(RectOf(selected_));
    NSClipView::Reveal(this, RectOf(selected_));
    onSelect(FileEntry(entries_[selected_]));
}

void FileList::mouseDown(NSEvent* event) {
    const Ref<FileList> self(this);
    const NSPoint point = convertPointFromView(event->locationInWindow(), nullptr);
    const auto index = static_cast<size_t>(std::max(point.y, 0.0) / kRowHeight);
    if (index >= entries_.size()) return;
    Select(index);
    if (event->clickCount() == 2) onOpen(FileEntry(entries_[index]));
}

void FileList::keyDown(NSEvent* event) {
    switch (event->Key()) {
    case NSUpArrowFunctionKey:
        return Select(selected_ - 1); // does nothing on the first entry and on none
    case NSDownArrowFunctionKey:
        return Select(selected_ + 1); // from none to the first entry
    default:
        return messages::keyDown(nextResponder(), event);
    }
}

void FileList::drawRect(NSRect dirty) {
    const CGContextRef context = NSGraphicsContext::Current();
    look::Fill(context, dirty, look::kTextBackground);
    const auto first = static_cast<size_t>(std::max(dirty.origin.y, 0.0) / kRowHeight);
    for (size_t index = first; index < entries_.size(); ++index) {
        const NSRect row = RectOf(index);
        if (row.origin.y >= CGRectGetMaxY(dirty)) return;
        const bool selected = index == selected_;
        if (selected) look::Fill(context, row, look::kAccent);
        if (entries_[index].isFolder) DrawFolder(context, row);
        look::DrawText(
            context, entries_[index].name,
            NSMakeRect(kIconWidth, row.origin.y, row.size.width - kIconWidth, kRowHeight),
            look::Align::Left, selected ? look::kOnAccent : look::kText);
    }
}

} // namespace platform::appkit
