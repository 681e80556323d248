#pragma once

#include "foundation/Core/values/IValue.h"
#include "gui/Layout/DialogLayout.h"
#include "gui/light/CLightWidgetAdapter.h"

#include <memory>
#include <vector>

namespace Vantor::Graphics {
class IFont;
}

namespace Vantor::Audio::Plugin {

/// The sheet of a settings window: shows labels and controls on a plain background, and owns them
/// and whatever they are bound to until it is cleared. The cells that the Add operations put into a
/// layout are for placing once. User-interface thread only.
class CSettingsForm {
public:
    CSettingsForm();
    ~CSettingsForm();

    /// To be created before anything is added.
    GUI::CLightWidgetAdapter& GetHost() { return host_; }

    /// Without a font, in the default one.
    void AddLabel(Layout::IGroupLayoutCell& parent, const char* text,
                  const Graphics::IFont* font = nullptr,
                  const Layout::CLayoutOptions& options = {});

    /// Makes a native or light widget of the arguments.
    template <class Control, class... Arguments>
    Control& AddControl(Layout::IGroupLayoutCell& parent, Arguments&&... arguments) {
        auto control = std::make_unique<Control>(std::forward<Arguments>(arguments)...);
        Control& added = *control;
        controls_.push_back(std::move(control));
        Show(added);
        Layout::AddWidgetCell(parent, added);
        return added;
    }

    /// A row with a check box for the value, which says that a global setting takes the place of
    /// what some controls edit.
    void AddUseGlobalSwitch(Layout::IGroupLayoutCell& parent, const char* text,
                            Core::TIValue<bool>& usesGlobal);
    /// Makes it one of those: disabled while the box is checked. Nothing without a box.
    void DisableWhileGlobal(Core::IEnable& control);

    /// Objects go after all controls, and before the objects that were kept earlier.
    template <class T>
    T& Keep(std::unique_ptr<T> object) {
        T& kept = *object;
        objects_.push_back(std::move(object));
        return kept;
    }
    template <class T, class... Arguments>
    T& Make(Arguments&&... arguments) {
        return Keep(std::make_unique<T>(std::forward<Arguments>(arguments)...));
    }

    /// A box that is being edited still writes its text.
    void Clear();

private:
    void Show(GUI::ICreatableWidget& widget) { widget.CreateInWidget(&host_); }
    void Show(GUI::ILightWidget& widget) { host_.GetLightWidget()->AddChild(&widget, false); }
    void OnUsesGlobalChanged();

    GUI::CLightWidgetAdapter host_;
    std::vector<std::unique_ptr<GUI::IWidgetBase>> controls_;
    std::vector<std::shared_ptr<void>> objects_;
    const Core::TIConstValue<bool>* usesGlobal_ = nullptr;
    std::vector<Core::IEnable*> replacedByGlobal_;
    Core::TListener<CSettingsForm> usesGlobalListener_{this, &CSettingsForm::OnUsesGlobalChanged};
};

} // namespace Vantor::Audio::Plugin
