#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/native/NativeStringWidgets.h"
#include "datamodel/Objects/descriptions/IStringInfo.h"
#include "gui/input/TOwnEventsTarget.h"
#include "gui/osx/windows/CWindow.h"

namespace Vantor::DataModel::GUIWidgets {

/// A small window with nothing but an edit box, in which the user types an exact value. It closes
/// with Return, with a click elsewhere, and with Escape, which drops what has not been written yet.
/// The time it has the focus is one gesture on what it edits. It belongs to the opener that a
/// widget keeps for it (FineEditOpeners.h); user-interface thread only.
class CFineEditDialog : public GUI::TOwnEventsTarget<GUI::CWindow> {
public:
    ~CFineEditDialog() override;

    /// Creates and shows the window, with its title around that point of the widget.
    void OpenAt(GUI::ILightWidget& widget, Core::C2DPoint point);

protected:
    /// Both must outlive the dialog.
    CFineEditDialog(GUI::Widgets::CTextEditBoxBase& field, Core::ICapture& edited);

    virtual const IConstObjectInfo& GetEditedInfo() const = 0;

private:
    bool CreateNative(GUI::NativeHandle owner) override { return CreateNativePanel(owner); }
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent&) override { EndEditing(); }
    void OnNativeKeyEvent(const GUI::Private::COSXNativeNSEvent& event) override;
    void OnFocusChanged();
    void Close() { DestroyNative(); }
    void EndEditing();

    GUI::Widgets::CTextEditBoxBase& field_;
    CGesture gesture_;
    Core::CLifeGuard life_;
    Core::TCommand<CFineEditDialog> closeCommand_{this, &CFineEditDialog::Close};
    Core::TListener<CFineEditDialog> returnListener_{this, &CFineEditDialog::Close};
    Core::TListener<CFineEditDialog> fieldFocusListener_{this, &CFineEditDialog::OnFocusChanged};
    Core::TListener<CFineEditDialog> windowFocusListener_{this, &CFineEditDialog::OnFocusChanged};
};

/// Edits whichever parameter the control is bound to.
class CGUISysParamFineEditDialog : private Core::THolder<CGUISysParamTextEditBox>,
                                   public CFineEditDialog {
public:
    explicit CGUISysParamFineEditDialog(Controls::IParamControl& control);

private:
    const IConstObjectInfo& GetEditedInfo() const override { return *control_.GetParamInfo(); }
    void Rebind();

    Controls::IParamControl& control_;
    Core::TListener<CGUISysParamFineEditDialog> infoListener_{this,
                                                              &CGUISysParamFineEditDialog::Rebind};
};

/// Writes the string with every key.
class CGUISysStringFineEditDialog : private Core::THolder<CGUISysStringEditBox>,
                                    public CFineEditDialog {
public:
    explicit CGUISysStringFineEditDialog(Objects::ICaptureString& string)
        : THolder(string), CFineEditDialog(held_, string), string_(string) {}

private:
    const IConstObjectInfo& GetEditedInfo() const override { return string_.GetInfo(); }

    const Objects::ICaptureString& string_;
};

} // namespace Vantor::DataModel::GUIWidgets
