#include "platform/quartz/WindowContext.h"

#include "platform/quartz/Context.h"

namespace platform::quartz {

CGContextRef CreateWindowContext(void* pixels, int width, int height, size_t bytesPerRow) {
    const PixelBuffer buffer{static_cast<uint8_t*>(pixels), width, height, bytesPerRow,
                             PixelFormat::ARGB8888};
    return buffer.IsValid() ? Create<CGContext>(ContextType::Window, buffer) : nullptr;
}

bool WritePNG(CGContextRef context, const char* path) {
    if (!context) return false;
    cairo_surface_t* surface = context->pixels.CreateSurface();
    const cairo_status_t status = cairo_surface_write_to_png(surface, path);
    cairo_surface_destroy(surface);
    return status == CAIRO_STATUS_SUCCESS;
}

} // namespace platform::quartz
