#pragma once

#include "SkinEngine/ui/window/CGUISkinWindow.h"
#include "datamodel/Objects/descriptions/CProductInfo.h"
#include "gui/osx/windows/CWindow.h"

namespace Vantor::AppEngine {

/// A small modal window whose whole content is a skin. The skin finds the product's description in
/// the variables SOFTWARE_NAME, SOFTWARE_VERSION, SOFTWARE_COPYRIGHT and SOFTWARE_COMMENT, and
/// closes the window with the action "CloseWindow". Set it up, create it, which fails when the skin
/// does, and call RunModal.
class CGUISkinAboutDialog : public GUI::TOwnEventsTarget<GUI::CWindow> {
public:
    explicit CGUISkinAboutDialog(const char* skinFile);
    ~CGUISkinAboutDialog() override;

    void SetProductInfo(const DataModel::Objects::IConstProductInfo& info) {
        productInfo_.CopyFrom(info);
    }
    /// A further variable for the skin.
    void SetDefine(const char* name, const char* value);

private:
    bool CreateNative(GUI::NativeHandle owner) override { return CreateNativeClosablePanel(owner); }
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnSkinSizeChanged();
    void PostClose();
    void Close() { DestroyNative(); }

    const Core::CCharString skinFile_;
    DataModel::Objects::CProductInfo productInfo_{"", "", "", "", ""};
    std::unique_ptr<Core::ICommand> postedClose_;
    CGUISkinWindow skin_;
    Core::TListener<CGUISkinAboutDialog> sizeListener_{this,
                                                       &CGUISkinAboutDialog::OnSkinSizeChanged};
};

} // namespace Vantor::AppEngine
