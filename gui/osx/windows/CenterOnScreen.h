#pragma once

namespace Vantor::GUI {

class CWindow;

/// For a window that is used beside its owner. CWindow::Center is for dialogs, which may come to
/// lie over theirs.
void CenterOnScreen(CWindow& window);

} // namespace Vantor::GUI
