#include "gui/osx/dialogs/FileDialogs.h"

#include "foundation/Core/CCharStringTokenizer.h"
#include "foundation/System/files/CFilePath.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"

#include <AppKit/NSSavePanel.h>

namespace Vantor::GUI::Dialogs {

namespace {

CNativeRef CreatePanel(const char* className) {
    const CNSAutoreleasePool pool;
    return CNativeRef::Adopt(CreateNativeObject(className));
}

std::string Normalized(const char* text) {
    System::CFilePath path(text);
    path.Normalize();
    return path.GetString();
}

CNativeRef CreateStringOrNil(const std::string& text) {
    return text.empty() ? CNativeRef() : CreateNSString(text.c_str());
}

CNativeRef CreateArrayOrNil(const std::vector<std::string>& texts) {
    if (texts.empty()) return {};
    CNativeRef array = CNativeRef::Adopt(CreateNativeObject("NSMutableArray"));
    for (const std::string& text : texts)
        SendMessage(array.Get(), "addObject:", CreateNSString(text.c_str()).Get());
    return array;
}

bool RunOpenPanel(id panel, id folder, id file, id types) {
    return SendMessage<NSInteger>(panel, "runModalForDirectory:file:types:", folder, file, types) ==
           NSOKButton;
}

// The platform has no text for a path that is not UTF-8.
std::optional<std::string> GetChosenPath(id panel) {
    const std::string path = GetTextOfNSString(SendMessage<id>(panel, "filename"));
    return path.empty() ? std::nullopt : std::optional(path);
}

bool HasExtension(const std::string& path) {
    return System::CFilePath(path.c_str()).GetFileName().find('.') != std::string::npos;
}

} // namespace

CFileDialog::CFileDialog(const char* panelClass) : panel_(CreatePanel(panelClass)) {}

void CFileDialog::SetTitle(const char* title) {
    const CNSAutoreleasePool pool;
    SendMessage(panel_.Get(), "setTitle:", CreateNSString(title).Get());
}

void CFileDialog::SetInitialFolder(const char* path) {
    initialFolder_ = Normalized(path);
}

void CFileDialog::SetInitialFile(const char* path) {
    initialFile_ = Normalized(path);
}

void CFileDialog::SetDefaultExtension(const char* extension) {
    defaultExtension_ = Core::OrEmpty(extension);
}

void CFileDialog::AddFilter(const char*, const char* patterns) {
    const Core::CCharString list(patterns);
    Core::CCharStringTokenizer tokens(list, ';');
    for (tokens.First(); !tokens.IsEnd(); tokens.Next()) {
        Core::CCharString extension = tokens.GetToken();
        extension.Replace("*.", "");
        if (extension.IsEmpty() || extension == "*") return extensions_.clear();
        extensions_.emplace_back(extension.GetString());
    }
}

std::optional<std::string> CFileDialog::Run(NativeHandle) {
    const CNSAutoreleasePool pool;
    const System::CFilePath initialPath(initialFile_.c_str());
    const bool isWholePath = initialFolder_.empty();
    const CNativeRef folder =
        CreateStringOrNil(isWholePath ? initialPath.GetFolder() : initialFolder_);
    const CNativeRef file =
        CreateStringOrNil(isWholePath ? initialPath.GetFileName() : initialFile_);

    SendMessage(panel_.Get(), "setTreatsFilePackagesAsDirectories:", BOOL(arePackagesFolders_));
    if (!RunPanel(panel_.Get(), folder.Get(), file.Get(), CreateArrayOrNil(extensions_).Get()))
        return std::nullopt;

    const std::optional<std::string> path = GetChosenPath(panel_.Get());
    if (!path || defaultExtension_.empty() || HasExtension(*path)) return path;
    return *path + '.' + defaultExtension_;
}

bool CFileOpenDialog::RunPanel(id panel, id folder, id file, id types) {
    return RunOpenPanel(panel, folder, file, types);
}

bool CFileSaveDialog::RunPanel(id panel, id folder, id file, id types) {
    SendMessage(panel, "setAllowedFileTypes:", types);
    return SendMessage<NSInteger>(panel, "runModalForDirectory:file:", folder, file) == NSOKButton;
}

CFolderSelectDialog::CFolderSelectDialog() : panel_(CreatePanel("NSOpenPanel")) {}

void CFolderSelectDialog::SetInitialFolder(const char* path) {
    initialFolder_ = Normalized(path);
}

std::optional<std::string> CFolderSelectDialog::Run(NativeHandle) {
    const CNSAutoreleasePool pool;
    SendMessage(panel_.Get(), "setCanChooseDirectories:", YES);
    SendMessage(panel_.Get(), "setCanChooseFiles:", NO);
    if (!RunOpenPanel(panel_.Get(), CreateStringOrNil(initialFolder_).Get(), nil, nil))
        return std::nullopt;
    return GetChosenPath(panel_.Get());
}

} // namespace Vantor::GUI::Dialogs
