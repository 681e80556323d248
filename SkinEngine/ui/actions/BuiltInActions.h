#pragma once

namespace Vantor::Core {
class ICapture;
}

namespace Vantor::AppEngine {

class CSkinModelFactory;

/// The types of action that every skin may use: "DisplayFileOpenDialog",
/// "DisplayFolderSelectDialog", "DisplayMessageBox" and "OpenUrl". What they write is an edit like
/// those of widgets, in a gesture of the skin or the item that they belong to.
void RegisterBuiltInActions(CSkinModelFactory& factory, Core::ICapture& skin);

} // namespace Vantor::AppEngine
