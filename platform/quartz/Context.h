#pragma once

#include "platform/objc/Object.h"
#include "platform/quartz/Color.h"
#include "platform/quartz/PixelBuffer.h"

#include <CoreGraphics/CGBitmapContext.h>
#include <cairo.h>

#include <memory>
#include <vector>

namespace platform::quartz {

// CGContextGetType's answers.
enum class ContextType { Window = 3, Bitmap = 4 };

// What saving and restoring keeps; the clip lies in cairo's own state.
struct GraphicsState {
    CGAffineTransform transform;
    RGBA strokeColor;
    RGBA fillColor;
    double alpha = 1;
    double lineWidth = 1;
    bool antialias = true;
    bool startsLayer = false;
    double layerPixels = 0; // of all open layers
};

class Drawing;

} // namespace platform::quartz

// Draws with cairo into somebody else's pixels, which their owner writes to as well: between two
// operations nothing of them is remembered here. Layouts that cairo lacks are drawn as 32-bit
// pixels and converted back. One that is longer than a tile holds a film strip: it takes
// pictures only, and has no clip. For one thread at a time.
struct CGContext : platform::Object {
    static constexpr const char* ClassName = "CGContext";
    using Super = platform::Object;

    CGContext(platform::quartz::ContextType type, const platform::quartz::PixelBuffer& pixels);
    ~CGContext();

    void Save();
    void Restore();
    void BeginLayer();
    void EndLayer();

    // From user space to pixels, which count from the top.
    cairo_matrix_t DeviceMatrix() const;
    // The clip's bounds in pixels.
    CGRect DeviceClip() const;

    const platform::quartz::ContextType type;
    const platform::quartz::PixelBuffer pixels;
    platform::quartz::GraphicsState state;
    CGAffineTransform textMatrix; // its translation is the text position; neither is ever saved

private:
    friend class platform::quartz::Drawing;

    std::vector<platform::quartz::GraphicsState> saved_;
    std::unique_ptr<uint32_t[]> converted_; // null when cairo draws into the pixels themselves
    cairo_surface_t* surface_;
    cairo_t* cairo_;
    int openLayers_ = 0;
};
