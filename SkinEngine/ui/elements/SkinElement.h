#pragma once

namespace Vantor::Layout {
class ILayoutCell;
}

namespace Vantor::AppEngine {

class CElement;
class ISkinWindow;

// The root element of a skin.

void PreParseSkin(CElement& element);
/// Sets up the window and its background. Answers the root of the layout, which is still disabled.
Layout::ILayoutCell& OpenSkin(CElement& element, ISkinWindow& window);

} // namespace Vantor::AppEngine
