/*
 * Shows a skin as the content of a dialog and lets the skin close it. Creation supplies the
 * product variables and the close action, loads the skin and fits the content to its size; later
 * size changes arrive through the listener. A close request is posted, and the window is destroyed
 * when the posted command runs.
 */
#include "SkinEngine/ui/window/CGUISkinAboutDialog.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "datamodel/Objects/captured/CAction.h"
#include "foundation/System/threads/TAsyncCommand.h"

namespace Vantor::AppEngine {

CGUISkinAboutDialog::CGUISkinAboutDialog(const char* skinFile) : skinFile_(skinFile) {
    sizeListener_.ListenTo(&skin_.GetSizeChangedEvent());
}

CGUISkinAboutDialog::~CGUISkinAboutDialog() {
    // Done here, while skin_ and the other members still exist.
    DestroyNative();
}

void CGUISkinAboutDialog::SetDefine(const char* name, const char* value) {
    skin_.GetModelFactory().GetDefines().SetValue(name, value);
}

bool CGUISkinAboutDialog::OnCreate(const GUI::IWindowCreateEvent& event) {
    SetCloseOnEscape(true);
    CWidgetEventsTarget::OnCreate(event);
    SetTitle((std::string("About ") + productInfo_.GetName()).c_str());
    GUI::IWidget* const content = GetContentWidget();
    if (!content) return false;

    // The variables and the action must be in place before LoadInWidget parses the skin that uses
    // them.
    SetDefine("SOFTWARE_NAME", productInfo_.GetName());
    SetDefine("SOFTWARE_VERSION", productInfo_.GetVersion());
    SetDefine("SOFTWARE_COPYRIGHT", productInfo_.GetCopyright());
    SetDefine("SOFTWARE_COMMENT", productInfo_.GetComment());
    // A command left from an earlier showing would make PostClose return at once.
    postedClose_.reset();
    auto* const close =
        new Core::TCommand<CGUISkinAboutDialog>(this, &CGUISkinAboutDialog::PostClose);
    skin_.GetSkinModel().AddAction("CloseWindow", new Objects::CAction(close, true), true);
    if (!skin_.LoadInWidget(content, skinFile_, true)) return false;
    OnSkinSizeChanged();
    return true;
}

void CGUISkinAboutDialog::OnSkinSizeChanged() {
    if (GUI::IWidget* const content = GetContentWidget()) content->SetSize(skin_.GetSize());
}

// Not at once: the button that asks for it is still handling its click.
void CGUISkinAboutDialog::PostClose() {
    // A second request before the posted Close has run adds nothing.
    if (postedClose_) return;
    postedClose_ = std::make_unique<System::TAsyncCommand<CGUISkinAboutDialog>>(
        this, &CGUISkinAboutDialog::Close, GetThreadInvoker());
    postedClose_->Execute();
}

} // namespace Vantor::AppEngine
