#pragma once

namespace Vantor::CoreUtilities {
class CMemMessageLog;
}
namespace Vantor::GUI {
class IWidget;
}

namespace Vantor::AppEngine {

/// Tells the user in one modal box what went wrong with a skin: the errors, else the warnings, else
/// the information, the last two only when asked for. The parent may be null.
void ShowSkinParsingReport(CoreUtilities::CMemMessageLog& log, const GUI::IWidget* parent,
                           bool showsWarnings, bool showsInfo);

} // namespace Vantor::AppEngine
