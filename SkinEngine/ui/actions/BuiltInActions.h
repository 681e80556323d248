#pragma once

namespace Vantor::AppEngine {

class CSkinModelFactory;

/// The types of action that every skin may use: "DisplayFileOpenDialog",
/// "DisplayFolderSelectDialog", "DisplayMessageBox" and "OpenUrl".
void RegisterBuiltInActions(CSkinModelFactory& factory);

} // namespace Vantor::AppEngine
