#pragma once

#include "gui/osx/runtime/CNativeRef.h"

#include <optional>
#include <string>
#include <vector>

// Modal dialogs, made on the stack of the user-interface thread. Run answers the chosen path, or
// nothing when the user cancelled. The dialogs belong to the application, not to their parent. A
// null text counts as an empty one.
namespace Vantor::GUI::Dialogs {

class CFileDialog {
public:
    virtual ~CFileDialog() = default;

    void SetTitle(const char* title);
    void SetInitialFolder(const char* path);
    /// A name or, where no initial folder is given, a whole path.
    void SetInitialFile(const char* path);
    /// Without its dot. It is added to a chosen name that has none.
    void SetDefaultExtension(const char* extension);
    /// They are at first.
    void SetTreatPackagesAsFolders(bool areFolders) { arePackagesFolders_ = areFolders; }
    /// Has no meaning on this platform.
    void SetExtraFlag(bool) {}
    /// Patterns such as "*.wav;*.aif" add up; "*", "*.*" and an empty one allow every file again.
    /// The description is not shown on this platform.
    void AddFilter(const char* description, const char* patterns);

    std::optional<std::string> Run(NativeHandle parent);

protected:
    explicit CFileDialog(const char* panelClass);

    /// Null stands for no folder, no file and all types. True when the user confirmed.
    virtual bool RunPanel(NativeHandle panel, NativeHandle folder, NativeHandle file,
                          NativeHandle types) = 0;

private:
    const CNativeRef panel_;
    std::vector<std::string> extensions_;
    std::string initialFolder_;
    std::string initialFile_;
    std::string defaultExtension_;
    bool arePackagesFolders_ = true;
};

class CFileOpenDialog : public CFileDialog {
public:
    CFileOpenDialog() : CFileDialog("NSOpenPanel") {}

private:
    bool RunPanel(NativeHandle panel, NativeHandle folder, NativeHandle file,
                  NativeHandle types) override;
};

class CFileSaveDialog : public CFileDialog {
public:
    CFileSaveDialog() : CFileDialog("NSSavePanel") {}

private:
    bool RunPanel(NativeHandle panel, NativeHandle folder, NativeHandle file,
                  NativeHandle types) override;
};

class CFolderSelectDialog {
public:
    CFolderSelectDialog();

    void SetInitialFolder(const char* path);
    std::optional<std::string> Run(NativeHandle parent);

private:
    const CNativeRef panel_;
    std::string initialFolder_;
};

} // namespace Vantor::GUI::Dialogs
