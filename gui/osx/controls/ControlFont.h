#pragma once

#include "graphics/text/IFont.h"
#include "gui/osx/runtime/NativeObjects.h"

namespace Vantor::GUI::Widgets {

/// Without a font the control keeps its own.
inline void SetNativeControlFont(id control, const Graphics::IFont* font) {
    if (!control || !font) return;
    const void* const nativeFont = font->GetNativeFont();
    SendMessage(control, "setFont:", CastToNSFont(static_cast<id>(const_cast<void*>(nativeFont))));
}

} // namespace Vantor::GUI::Widgets
