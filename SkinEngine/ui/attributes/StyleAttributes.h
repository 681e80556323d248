#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "graphics/CColor.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/text/CFont.h"

#include <memory>

namespace Vantor::Core {
class IMessageLog;
}
namespace Vantor::Graphics {
class CTextDrawer;
}
namespace Vantor::GUI {
class ICursor;
}

namespace Vantor::AppEngine {

class CSkinFiles;

// The attributes of many elements that say how something looks. What can't be read counts as
// absent and is not reported.

/// The font and the text colour, which an element hands down to those inside it. Outside of all
/// elements they are the system's font, neither bold nor underlined, and black.
struct CTextStyle {
    CTextStyle();

    Graphics::CSharedFont font;
    Graphics::CColor color;
};

/// What an element makes of the style that it inherits.
CTextStyle ReadTextStyle(CTextStyle inherited, const Containers::IConstNamedAttributes& attributes);

/// Changes what the attributes name. Sizes with "%" or a sign are relative to those of the font.
void ReadFontAttributes(Graphics::IFontDescription& font,
                        const Containers::IConstNamedAttributes& attributes);

/// Gives the drawer the element's style, its fitting and alignment, and no background.
void ReadTextAttributes(Graphics::CTextDrawer& drawer,
                        const Containers::IConstNamedAttributes& attributes,
                        const CTextStyle& style);

Graphics::CColor ReadColor(const Containers::IConstNamedAttributes& attributes, const char* name,
                           const Graphics::CColor& defaultColor);

Graphics::EPenStyle ReadPenStyle(const Containers::IConstNamedAttributes& attributes,
                                 const char* name);

/// Null without a "cursor", and with a warning for one that can't be had.
std::unique_ptr<GUI::ICursor> ReadCursor(const Containers::IConstNamedAttributes& attributes,
                                         const CSkinFiles& files, Core::IMessageLog* log);

} // namespace Vantor::AppEngine
