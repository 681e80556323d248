#pragma once

#include "graphics/images/CPixelAllowance.h"
#include "gui/osx/views/CWidget.h"

#include <string>

namespace Vantor::GUI::OpenGL {

/// A native widget that draws with OpenGL, in a context of its own that comes and goes with its
/// view. The context is current only while the widget works with it, so that neither other widgets
/// nor the host are disturbed. On a machine without OpenGL, and without room for its pixels, the
/// widget is there but draws nothing.
class COpenGLWidgetBase : public CWidget {
public:
    ~COpenGLWidgetBase() override;

    // What the renderer says of itself; empty before the creation and without OpenGL.
    const char* GetVendor() const { return vendor_.c_str(); }
    const char* GetRenderer() const { return renderer_.c_str(); }
    const char* GetVersion() const { return version_.c_str(); }

protected:
    /// Sets the state for the widget's present size. The context is current.
    virtual void InitGL() = 0;
    /// Draws one frame. The context is current.
    virtual void DrawGL() = 0;

    /// For work outside those two, which DoneCurrent ends. False when there is no context.
    [[nodiscard]] bool MakeCurrent();
    static void DoneCurrent();

    bool CreateNativeInWidget(IWidget* parent) override;
    Class CreateObjCClass(Class superclass, const char* name) override;
    bool OnNativeCreate(const IWindowCreateEvent& event) override;
    void OnNativeFrameChanged() override;
    void NotifyNativeEvent(const INativeEvent& event) override;
    void Paint(const Private::COSXNativeDrawEvent& event) override;
    void DetachView() override;

private:
    static void LockFocus(id view, SEL selector);
    void OnLockFocus();
    bool ReservePixels();
    void UpdateContext();
    void RunInitGL();
    void ReleaseContext();

    CNativeRef context_;
    Graphics::CPixelAllowance allowance_;
    std::string vendor_;
    std::string renderer_;
    std::string version_;
};

} // namespace Vantor::GUI::OpenGL
