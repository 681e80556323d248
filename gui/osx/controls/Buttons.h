#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "gui/controls/IButton.h"
#include "gui/osx/views/CWidget.h"

namespace Vantor::GUI::Widgets {

/// What push buttons and check boxes share: a label and a click.
class CButtonBase : public CWidget {
public:
    /// The label belongs to the native button: it is set after each creation.
    void SetText(const char* text);
    /// A listener may close the window and delete the button.
    Core::IEventProvider& GetClickEvent() const { return clickEvent_; }

protected:
    explicit CButtonBase(const Core::C2DSize& size);

    bool CreateNativeButton(IWidget* parent, const char* stem);
    virtual void OnClicked() { clickEvent_.Notify(); }

private:
    mutable Core::CEventProvider clickEvent_;
    Core::TCommand<CButtonBase> clickCommand_{this, &CButtonBase::OnClicked};
    CNativeRef actionTarget_;
};

/// The platform's push button, for dialogs. Skins draw their own.
class CButton : public CButtonBase, public virtual IButton {
public:
    CButton();

    void SetDefault(bool isDefault) override;
    void Click() override;

protected:
    bool CreateNativeInWidget(IWidget* parent) override;
};

/// The platform's check box, or a button that stays pushed. The checked state is the native
/// button's alone: a derived class brings it in line with its model in Invalidate, which runs after
/// each creation too.
class CCheckBoxBase : public CButtonBase {
public:
    void SetToggleButtonStyle(bool isToggleButton);
    void SetChecked(bool isChecked);
    bool IsChecked() const;

protected:
    CCheckBoxBase();

    /// Hears of a click before the listeners of the click event do.
    virtual IButtonEventsHandler& GetEventsHandler() = 0;

    bool CreateNativeInWidget(IWidget* parent) override;

private:
    void OnClicked() override;
    void ApplyStyle();

    bool isToggleButton_ = false;
};

} // namespace Vantor::GUI::Widgets
