#include "gui/osx/views/CViewCanvas.h"

#include "graphics/surfaces/CDrawSurface.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"

namespace Vantor::GUI {

CViewCanvas::CViewCanvas(NativeHandle view)
    : view_(view), context_(SendClassMessage("NSGraphicsContext", "currentContext")) {
    SendMessage(context_, "saveGraphicsState");
    const auto port = SendMessage<CGContextRef>(context_, "graphicsPort");
    if (port && !SendMessage<BOOL>(view, "isFlipped")) {
        CGContextSetTextMatrix(port, {1, 0, 0, -1, 0, 0});
        CGContextTranslateCTM(port, 0, SendMessage<NSRect>(view, "bounds").size.height);
        CGContextScaleCTM(port, 1, -1);
    }
    surface_ = Graphics::CreateDrawSurface(port);
}

CViewCanvas::~CViewCanvas() {
    if (surface_) surface_->DetachNativeContext();
    SendMessage(context_, "restoreGraphicsState");
}

Graphics::IDrawSurface* CViewCanvas::GetSurface() const {
    return surface_.get();
}

std::vector<Core::C2DRectangle> CViewCanvas::GetDirtyAreas() const {
    const NSRect* rects = nullptr;
    NSInteger count = 0;
    SendMessage(view_, "getRectsBeingDrawn:count:", &rects, &count);
    std::vector<Core::C2DRectangle> areas;
    for (NSInteger index = 0; index < count; ++index)
        areas.push_back(FromNativeViewRect(view_, rects[index]));
    return areas;
}

} // namespace Vantor::GUI
