#include "gui/osx/opengl/COpenGLWidgetBase.h"

#include "foundation/Core/CCharString.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"

#include <AppKit/NSOpenGL.h>
#include <OpenGL/gl.h>

#include <algorithm>

namespace Vantor::GUI::OpenGL {

namespace {

constexpr TBackPointer<COpenGLWidgetBase> kWidget("m_COpenGLWidgetBaseMember");

/// What a context takes before it has pixels.
constexpr std::size_t kContextBytes = 8 << 20;
/// Colour and depth of four samples, and the copies of a finished frame.
constexpr std::size_t kBytesPerPixel = 48;

/// With that many samples a pixel; 0 asks for the least.
CNativeRef CreatePixelFormat(NSOpenGLPixelFormatAttribute samples) {
    std::vector<NSOpenGLPixelFormatAttribute> attributes = {
        NSOpenGLPFAAccelerated, NSOpenGLPFADoubleBuffer, NSOpenGLPFADepthSize, 32};
    if (samples > 0) {
        attributes.insert(attributes.end(), {NSOpenGLPFANoRecovery, NSOpenGLPFASampleBuffers, 1,
                                             NSOpenGLPFASamples, samples});
    }
    attributes.push_back(0);
    return CNativeRef::Adopt(
        SendMessage<id>(SendClassMessage("NSOpenGLPixelFormat", "alloc"),
                        "initWithAttributes:", std::as_const(attributes).data()));
}

CNativeRef CreateContext() {
    for (const NSOpenGLPixelFormatAttribute samples : {4, 2, 0}) {
        const CNativeRef format = CreatePixelFormat(samples);
        if (!format) continue;
        return CNativeRef::Adopt(SendMessage<id>(SendClassMessage("NSOpenGLContext", "alloc"),
                                                 "initWithFormat:shareContext:", format.Get(),
                                                 id(nil)));
    }
    return {};
}

const char* ReadString(GLenum name) {
    return Core::OrEmpty(reinterpret_cast<const char*>(glGetString(name)));
}

} // namespace

COpenGLWidgetBase::~COpenGLWidgetBase() {
    ReleaseContext();
}

bool COpenGLWidgetBase::MakeCurrent() {
    SendMessage(context_.Get(), "makeCurrentContext");
    return static_cast<bool>(context_);
}

void COpenGLWidgetBase::DoneCurrent() {
    SendClassMessage<void>("NSOpenGLContext", "clearCurrentContext");
}

bool COpenGLWidgetBase::CreateNativeInWidget(IWidget* parent) {
    if (!CreateNativeControl(parent, "NSView", "COpenGLWidgetBase")) return false;
    kWidget.Set(GetNativeHandle(), this);
    return true;
}

Class COpenGLWidgetBase::CreateObjCClass(Class superclass, const char* name) {
    const Class cls = CWidget::CreateObjCClass(superclass, name);
    AddMethod(cls, "lockFocus", LockFocus);
    kWidget.AddTo(cls);
    return cls;
}

bool COpenGLWidgetBase::OnNativeCreate(const IWindowCreateEvent& event) {
    if (allowance_.Resize(kContextBytes)) context_ = CreateContext();
    SendMessage(context_.Get(), "clearDrawable");
    if (MakeCurrent()) {
        vendor_ = ReadString(GL_VENDOR);
        renderer_ = ReadString(GL_RENDERER);
        version_ = ReadString(GL_VERSION);
        DoneCurrent();
    }
    return CWidget::OnNativeCreate(event);
}

void COpenGLWidgetBase::DetachView() {
    ReleaseContext();
    CWidget::DetachView();
}

void COpenGLWidgetBase::ReleaseContext() {
    kWidget.Set(GetNativeHandle(), nullptr);
    SendMessage(context_.Get(), "clearDrawable");
    context_ = {};
    allowance_.Resize(0);
}

// When that fails the context must keep the size that it has.
bool COpenGLWidgetBase::ReservePixels() {
    const Core::C2DSize size = GetSize();
    const auto limit = [](int side) { return std::clamp<std::size_t>(side, 1, 1 << 20); };
    const std::size_t pixels = limit(size.GetWidth()) * limit(size.GetHeight());
    return context_ && allowance_.Resize(kContextBytes + pixels * kBytesPerPixel);
}

void COpenGLWidgetBase::UpdateContext() {
    if (ReservePixels()) SendMessage(context_.Get(), "update");
}

void COpenGLWidgetBase::LockFocus(id view, SEL selector) {
    Private::COSXNativeEvent(view, selector).CallDefault(objc_getClass("NSView"));
    if (COpenGLWidgetBase* const widget = kWidget.Get(view)) widget->OnLockFocus();
}

// Not before its first drawing is a view fit to have a context attached.
void COpenGLWidgetBase::OnLockFocus() {
    if (!ReservePixels()) return;
    if (SendMessage<id>(context_.Get(), "view") != GetNativeHandle()) {
        SendMessage(context_.Get(), "setView:", GetNativeHandle());
        RunInitGL();
    }
    SendMessage(context_.Get(), "update");
}

void COpenGLWidgetBase::RunInitGL() {
    if (!MakeCurrent()) return;
    InitGL();
    DoneCurrent();
}

void COpenGLWidgetBase::OnNativeFrameChanged() {
    const id view = GetNativeHandle();
    CWidget::OnNativeFrameChanged();
    if (!HasWidget(view)) return;
    UpdateContext();
    RunInitGL();
}

void COpenGLWidgetBase::NotifyNativeEvent(const INativeEvent& event) {
    CWidget::NotifyNativeEvent(event);
    UpdateContext();
}

void COpenGLWidgetBase::Paint(const Private::COSXNativeDrawEvent&) {
    if (!ReservePixels() || !MakeCurrent()) return;
    DrawGL();
    SendMessage(context_.Get(), "flushBuffer");
    DoneCurrent();
}

} // namespace Vantor::GUI::OpenGL
