#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/TListener.h"
#include "gui/widgets/IWidget.h"
#include "gui/widgets/TNativeObjectRoot.h"
#include "gui/windows/CDefaultButtonManager.h"
#include "gui/windows/IWindow.h"

#include <string>

namespace Vantor::GUI {

/// The half of every window that does not depend on the platform: it keeps each value and hands
/// changes on to the native window, if there is one. Windows derive from CWindow, not from this.
class CWindowRoot : public TNativeObjectRoot<IWindow> {
public:
    ~CWindowRoot() override;

    /// Only the flag changes: this platform disables no windows.
    void SetEnabled(bool isEnabled) override;
    void SetVisible(bool isVisible) override;
    bool IsShown() const override;
    bool IsTransparent() const override;
    void SetOpacity(float opacity) override;
    /// A window keeps the focus until another takes it.
    void SetFocus(bool hasFocus) override;
    bool HasFocus() const override;
    void BringToFront() override;
    void SetAlwaysOnTop() override;
    NativeHandle GetWindow() const override;

    void SetPosition(const Core::C2DPoint& position) override;
    void Move(const Core::C2DVector& offset) override;
    Core::C2DPoint GetPosition() const override;
    void SetSize(const Core::C2DSize& size) override;
    /// Nothing without a native window, whatever was set.
    Core::C2DSize GetSize() const override;
    Core::C2DSize GetClientSize() const override;
    Core::C2DRectangle GetClientRect() const override;

    void SetTitle(const char* title) override;
    const char* GetTitle() const override;
    Core::IEventProvider& GetClosedEvent() const override { return closedEvent_; }
    CDefaultButtonManager& GetDefaultButtonManager() override { return defaultButtonManager_; }
    void SetCloseOnEscape(bool closesOnEscape) override { closesOnEscape_ = closesOnEscape; }

protected:
    CWindowRoot() = default;

    /// Lets go of the previous content; the window does not follow the new one yet.
    void KeepContent(IWidget* widget, bool isOwned);
    void FollowContent(bool follows);
    bool ClosesOnEscape() const { return closesOnEscape_; }

    mutable std::string title_;
    mutable Core::CEventProvider closedEvent_;

private:
    void FitToContent();
    void ForgetContent();

    Core::TOwnership<IWidget> content_;
    Core::TListener<CWindowRoot> contentSizeListener_{this, &CWindowRoot::FitToContent};
    Core::TListener<CWindowRoot> contentDeleteListener_{this, &CWindowRoot::ForgetContent};
    CDefaultButtonManager defaultButtonManager_;
    bool closesOnEscape_ = false;
};

} // namespace Vantor::GUI
