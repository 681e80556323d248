#pragma once

#include "graphics/CColor.h"

#include <OpenGL/gl.h>

namespace Vantor::GUI::OpenGL {

/// The colour of the vertices that follow.
inline void SetDrawingColor(const Graphics::CColor& color, float opacity) {
    constexpr float kPerByte = 1.0f / 255;
    glColor4f(color.red * kPerByte, color.green * kPerByte, color.blue * kPerByte, opacity);
}

} // namespace Vantor::GUI::OpenGL
