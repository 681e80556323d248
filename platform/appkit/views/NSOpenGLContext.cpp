#include "platform/appkit/views/NSOpenGLContext.h"

#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>
#include <cmath>
#include <functional>

#define EGL_NO_X11
#define GL_GLEXT_PROTOTYPES
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GL/glx.h>
#include <OpenGL/gl.h>

using platform::Ref;

namespace {

const platform::Registered<NSOpenGLPixelFormat> registeredFormat;
const platform::Registered<NSOpenGLContext> registeredContext;

constinit thread_local const NSOpenGLContext* current = nullptr;

// Gives the thread back to whoever else paints with OpenGL on it; empty while none of ours is
// current.
thread_local std::function<void()> giveBack;

// A context of the host's that stayed current would keep ours from becoming so, and be painted
// into.
std::function<void()> BorrowThread() {
    if (const GLXContext context = glXGetCurrentContext()) {
        auto* const display = glXGetCurrentDisplay();
        const GLXDrawable drawn = glXGetCurrentDrawable();
        const GLXDrawable read = glXGetCurrentReadDrawable();
        glXMakeContextCurrent(display, 0, 0, nullptr);
        return [=] { glXMakeContextCurrent(display, drawn, read, context); };
    }
    if (const EGLContext context = eglGetCurrentContext()) {
        const EGLDisplay display = eglGetCurrentDisplay();
        const EGLSurface drawn = eglGetCurrentSurface(EGL_DRAW);
        const EGLSurface read = eglGetCurrentSurface(EGL_READ);
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        return [=] { eglMakeCurrent(display, drawn, read, context); };
    }
    return [] {};
}

// Never terminated: others in the process may have been given the same one.
EGLDisplay OurDisplay() {
    static const EGLDisplay display = [] {
        const EGLDisplay candidates[] = {
            eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr),
            eglGetDisplay(EGL_DEFAULT_DISPLAY),
        };
        const auto usable =
            std::find_if(std::begin(candidates), std::end(candidates), [](EGLDisplay candidate) {
                return candidate != EGL_NO_DISPLAY && eglInitialize(candidate, nullptr, nullptr);
            });
        return usable != std::end(candidates) ? *usable : EGL_NO_DISPLAY;
    }();
    return display;
}

} // namespace

// The format

platform::MethodList NSOpenGLPixelFormat::Methods() {
    return {platform::Method<&NSOpenGLPixelFormat::initWithAttributes>("initWithAttributes:")};
}

NSOpenGLPixelFormat*
NSOpenGLPixelFormat::initWithAttributes(const NSOpenGLPixelFormatAttribute* attributes) {
    EGLint depth = 0, sampleBuffers = 0, samples = 0;
    bool known = attributes;
    for (; known && *attributes; ++attributes) {
        switch (*attributes) {
        case NSOpenGLPFAAccelerated: // by whatever the machine has
        case NSOpenGLPFANoRecovery:
        case NSOpenGLPFADoubleBuffer: // a frame is only seen when it is finished
            break;
        case NSOpenGLPFADepthSize:
            // People ask for 32 when they mean the deepest, which is 24 on many machines.
            depth = std::min<EGLint>(*++attributes, 24);
            break;
        case NSOpenGLPFASampleBuffers:
            sampleBuffers = *++attributes;
            break;
        case NSOpenGLPFASamples:
            samples = *++attributes;
            break;
        default:
            known = false;
        }
    }
    const EGLint wanted[] = {EGL_SURFACE_TYPE,
                             EGL_PBUFFER_BIT,
                             EGL_RENDERABLE_TYPE,
                             EGL_OPENGL_BIT,
                             EGL_RED_SIZE,
                             8,
                             EGL_GREEN_SIZE,
                             8,
                             EGL_BLUE_SIZE,
                             8,
                             EGL_DEPTH_SIZE,
                             depth,
                             EGL_SAMPLE_BUFFERS,
                             sampleBuffers,
                             EGL_SAMPLES,
                             samples,
                             EGL_NONE};
    EGLint found = 0;
    if (known && eglChooseConfig(OurDisplay(), wanted, &config_, 1, &found) && found > 0)
        return this;
    platform::Release(this);
    return nullptr;
}

// The context

platform::MethodList NSOpenGLContext::Methods() {
    using platform::Method;
    return {
        Method<&NSOpenGLContext::initWithFormat>("initWithFormat:shareContext:"),
        Method<&NSOpenGLContext::setView>("setView:"),
        Method<&NSOpenGLContext::view>("view"),
        Method<&NSOpenGLContext::clearDrawable>("clearDrawable"),
        Method<&NSOpenGLContext::update>("update"),
        Method<&NSOpenGLContext::makeCurrentContext>("makeCurrentContext"),
        platform::ClassMethod<&NSOpenGLContext::clearCurrentContext>("clearCurrentContext"),
        Method<&NSOpenGLContext::flushBuffer>("flushBuffer"),
    };
}

NSOpenGLContext* NSOpenGLContext::initWithFormat(NSOpenGLPixelFormat* format,
                                                 NSOpenGLContext* share) {
    if (format) {
        config_ = format->Config();
        // Others on this thread may have chosen another interface.
        const EGLenum interface = eglQueryAPI();
        eglBindAPI(EGL_OPENGL_API);
        context_ = eglCreateContext(OurDisplay(), config_, share ? share->context_ : EGL_NO_CONTEXT,
                                    nullptr);
        eglBindAPI(interface);
    }
    if (context_ && UseSurface(1, 1)) return this;
    platform::Release(this);
    return nullptr;
}

NSOpenGLContext::~NSOpenGLContext() {
    if (current == this) clearCurrentContext();
    if (surface_) eglDestroySurface(OurDisplay(), surface_);
    if (context_) eglDestroyContext(OurDisplay(), context_);
}

bool NSOpenGLContext::UseSurface(int width, int height) {
    if (width == width_ && height == height_) return true;
    const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
    const EGLSurface surface = eglCreatePbufferSurface(OurDisplay(), config_, size);
    if (surface == EGL_NO_SURFACE) return false;
    width_ = width;
    height_ = height;
    pixels_ = std::vector<uint32_t>(); // a smaller frame gives the room back
    const EGLSurface old = std::exchange(surface_, surface);
    if (current == this) makeCurrentContext();
    if (old) eglDestroySurface(OurDisplay(), old);
    return true;
}

void NSOpenGLContext::setView(NSView* view) {
    view_ = view;
    update();
}

void NSOpenGLContext::update() {
    if (!view_) return;
    const auto pixels = [](CGFloat side) {
        constexpr CGFloat kLongest = 8192;
        return static_cast<int>(std::clamp(std::round(side), 1.0, kLongest));
    };
    const NSSize size = view_->frame().size;
    UseSurface(pixels(size.width), pixels(size.height));
}

void NSOpenGLContext::makeCurrentContext() {
    if (!giveBack) giveBack = BorrowThread();
    if (eglMakeCurrent(OurDisplay(), surface_, surface_, context_)) current = this;
}

void NSOpenGLContext::clearCurrentContext() {
    if (!giveBack) return;
    eglMakeCurrent(OurDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    current = nullptr;
    std::exchange(giveBack, nullptr)();
}

void NSOpenGLContext::ReadFrame() {
    // Only copying brings the several samples of each pixel together.
    if (!framebuffer_) glGenFramebuffers(1, &framebuffer_);
    if (!renderbuffer_) glGenRenderbuffers(1, &renderbuffer_);
    glBindRenderbuffer(GL_RENDERBUFFER, renderbuffer_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width_, height_);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer_);
    glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER,
                              renderbuffer_);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);

    pixels_.resize(size_t(width_) * height_);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
    glReadPixels(0, 0, width_, height_, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, pixels_.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    for (uint32_t& pixel : pixels_)
        pixel |= 0xFF000000; // nothing shines through a frame
}

void NSOpenGLContext::flushBuffer() {
    if (!view_ || current != this) return;
    const CGContextRef context = NSGraphicsContext::Current();
    if (!context) return view_->setNeedsDisplay(true);

    ReadFrame();
    const CGColorSpaceRef space = CGColorSpaceCreateDeviceRGB();
    const size_t bytesPerRow = size_t(width_) * 4;
    const auto provider = Ref<CGDataProvider>::Adopt(
        CGDataProviderCreateWithData(nullptr, pixels_.data(), bytesPerRow * height_, nullptr));
    const auto frame = Ref<CGImage>::Adopt(
        CGImageCreate(width_, height_, 8, 32, bytesPerRow, space,
                      kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little, provider,
                      nullptr, false, kCGRenderingIntentDefault));
    CFRelease(space);

    // OpenGL's first row is the lowest, an image's the topmost.
    CGContextSaveGState(context);
    if (CGContextGetCTM(context).d > 0) {
        CGContextTranslateCTM(context, 0, view_->bounds().size.height);
        CGContextScaleCTM(context, 1, -1);
    }
    CGContextDrawImage(context, view_->bounds(), frame);
    CGContextRestoreGState(context);
}
