/*
 * Paints OpenGL frames into offscreen buffers through EGL and hands them to Quartz as images. A
 * pixel format checks the attributes and keeps the sample count for initWithFormat.
 * makeCurrentContext borrows the thread from the host's own OpenGL context and has MakeFrame build
 * the buffers; flushBuffer reads the frame back and draws it during painting, or else asks the
 * view to be painted; clearCurrentContext returns the thread. OpenGL calls act on whatever context
 * is current, so MakeFrame and ReadFrame run only while this one is.
 */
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
    // Display and drawables are copied into the function returned, since they cannot be asked for
    // once the context has been released.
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
    // A function that does nothing, rather than an empty one: giveBack has to test as filled while
    // the thread is borrowed, even when there was nothing to put aside.
    return [] {};
}

// Never terminated: others in the process may have been given the same one.
EGLDisplay OurDisplay() {
    // Worked out once. The display that needs no window system is tried first, then the default
    // one; if neither starts, that result stays too and initWithFormat answers null.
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

// Walks a list that ends with 0. Values are stepped over together with their attribute, so that a
// value of 0 is not taken for the end. The list NSOpenGLPFASampleBuffers, 1, NSOpenGLPFASamples,
// 4, 0 sets samples_ to 4.
NSOpenGLPixelFormat*
NSOpenGLPixelFormat::initWithAttributes(const NSOpenGLPixelFormatAttribute* attributes) {
    bool known = attributes;
    for (; known && *attributes; ++attributes) {
        switch (*attributes) {
        case NSOpenGLPFAAccelerated: // by whatever the machine has
        case NSOpenGLPFANoRecovery:
        case NSOpenGLPFADoubleBuffer: // a frame is only seen when it is finished
            break;
        case NSOpenGLPFADepthSize: // each frame has the 24 bits that are the most on many machines
        case NSOpenGLPFASampleBuffers:
            ++attributes;
            break;
        case NSOpenGLPFASamples:
            samples_ = static_cast<int>(*++attributes);
            break;
        default:
            known = false;
        }
    }
    if (known) return this;
    // A null list ends here too. The receiver is released, so the caller must go on with the
    // answer and not with the pointer it allocated.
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
        samples_ = format->Samples();
        // Others on this thread may have chosen another interface.
        const EGLenum interface = eglQueryAPI();
        eglBindAPI(EGL_OPENGL_API);
        // With a share context, objects such as textures are common to both.
        context_ = eglCreateContext(OurDisplay(), EGL_NO_CONFIG_KHR,
                                    share ? share->context_ : EGL_NO_CONTEXT, nullptr);
        eglBindAPI(interface);
    }
    if (context_) return this;
    platform::Release(this);
    return nullptr;
}

NSOpenGLContext::~NSOpenGLContext() {
    // Otherwise current would point to a destroyed object and the host would not get its context
    // back.
    if (current == this) clearCurrentContext();
    if (context_) eglDestroyContext(OurDisplay(), context_);
}

void NSOpenGLContext::setView(NSView* view) {
    view_ = view;
    update();
}

void NSOpenGLContext::update() {
    if (!view_) return;
    // Keeps a side between 1 and 8192: 0 becomes 1, as a buffer without area cannot be painted
    // into, 300.6 becomes 301 and 10000 becomes 8192.
    const auto pixels = [](CGFloat side) {
        constexpr CGFloat kLongest = 8192;
        return static_cast<int>(std::clamp(std::round(side), 1.0, kLongest));
    };
    const NSSize size = view_->frame().size;
    const int width = pixels(size.width), height = pixels(size.height);
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    pixels_ = std::vector<uint32_t>(); // a smaller frame gives the room back
    // Empty pixels_ marks the buffers as out of date. While this context is not current they
    // cannot be rebuilt, so makeCurrentContext does it later.
    if (current == this) MakeFrame();
}

void NSOpenGLContext::makeCurrentContext() {
    // Borrowed only once: when one of our contexts follows another, giveBack still holds what the
    // host had, and asking again would record ours in its place.
    if (!giveBack) giveBack = BorrowThread();
    if (!eglMakeCurrent(OurDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, context_)) return;
    current = this;
    if (pixels_.empty()) MakeFrame();
}

void NSOpenGLContext::clearCurrentContext() {
    if (!giveBack) return;
    eglMakeCurrent(OurDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    current = nullptr;
    // Ours is released before the host's becomes current. The exchange empties giveBack, so a
    // second call returns at the top.
    std::exchange(giveBack, nullptr)();
}

void NSOpenGLContext::MakeFrame() {
    if (!painted_) {
        glGenFramebuffers(1, &painted_);
        glGenFramebuffers(1, &finished_);
        glGenRenderbuffers(3, renderbuffers_);
    }
    GLint mostSamples = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    // Asked for 8 where the machine has 4, a frame gets 4.
    const int samples = std::min(samples_, mostSamples);
    // Acts on the framebuffer bound at the time, so the calls below follow their own bind.
    // painted_ is bound last and stays so for the painting to come.
    const auto attach = [this](int index, GLenum place, GLenum format, int samplesAPixel) {
        glBindRenderbuffer(GL_RENDERBUFFER, renderbuffers_[index]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samplesAPixel, format, width_, height_);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, renderbuffers_[index]);
    };
    glBindFramebuffer(GL_FRAMEBUFFER, finished_);
    attach(0, GL_COLOR_ATTACHMENT0, GL_RGBA8, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, painted_);
    attach(1, GL_COLOR_ATTACHMENT0, GL_RGB8, samples); // nothing shines through a frame
    attach(2, GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, samples);
    pixels_.resize(size_t(width_) * height_);
}

void NSOpenGLContext::ReadFrame() {
    // Only copying brings the several samples of each pixel together.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished_);
    // Copies from the framebuffer bound for reading, which MakeFrame and the end of this method
    // leave as painted_.
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, finished_);
    // A pixel arrives as one 32-bit number with alpha on top, opaque red as 0xFFFF0000, which is
    // the layout flushBuffer names to CGImageCreate.
    glReadPixels(0, 0, width_, height_, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, pixels_.data());
    glBindFramebuffer(GL_FRAMEBUFFER, painted_);
}

void NSOpenGLContext::flushBuffer() {
    if (!view_ || current != this) return;
    const CGContextRef context = NSGraphicsContext::Current();
    // Outside of painting there is nowhere to draw, so the frame is not read; it appears when
    // flushBuffer is called during the view's painting.
    if (!context) return view_->setNeedsDisplay(true);

    ReadFrame();
    const CGColorSpaceRef space = CGColorSpaceCreateDeviceRGB();
    const size_t bytesPerRow = size_t(width_) * 4;
    // The provider points into pixels_ without copying, so the image must be drawn before pixels_
    // changes.
    const auto provider = Ref<CGDataProvider>::Adopt(
        CGDataProviderCreateWithData(nullptr, pixels_.data(), bytesPerRow * height_, nullptr));
    const auto frame = Ref<CGImage>::Adopt(
        CGImageCreate(width_, height_, 8, 32, bytesPerRow, space,
                      kCGImageAlphaPremultipliedFirst | kCGBitmapByteOrder32Little, provider,
                      nullptr, false, kCGRenderingIntentDefault));
    CFRelease(space);

    // OpenGL's first row is the lowest, an image's the topmost.
    CGContextSaveGState(context);
    // A positive d means that y grows upwards, where the frame would stand on its head; with a
    // height of 100, y 0 moves to 100 and 100 to 0. In a flipped view the two reversals cancel
    // out.
    if (CGContextGetCTM(context).d > 0) {
        CGContextTranslateCTM(context, 0, view_->bounds().size.height);
        CGContextScaleCTM(context, 1, -1);
    }
    CGContextDrawImage(context, view_->bounds(), frame);
    CGContextRestoreGState(context);
}
