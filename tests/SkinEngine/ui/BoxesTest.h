/*
 * Gives the layout tests a fixture whose skins are made of coloured boxes and whose appearance can
 * be compared as a short string. The fixture registers the BOX tag before a test loads a skin;
 * OpenBox then turns each such element into a CBox, links it to its parameter and adds it to the
 * layout. Look samples the drawn skin and turns the colours back into letters.
 */
#pragma once

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/CSkinUIFactory.h"
#include "SkinEngine/ui/builder/Links.h"
#include "datamodel/Controls/CParamControl.h"
#include "graphics/drawers/C2DGraphicsBase.h"
#include "gui/light/CLightWidget.h"
#include "tests/SkinEngine/ui/SkinTest.h"

namespace Vantor::AppEngine {

/// A patch of its text colour. While it is pressed it holds its parameter, at the maximum.
class CBox : public GUI::TLightWidget<Graphics::CColorDrawer>, GUI::CMouseTarget {
public:
    CBox(const Graphics::CColor& color, Objects::ICaptureParam& param)
        : TLightWidget(color, true), control(&param) {}
    GUI::IMouseTarget& GetMouseTarget() override { return *this; }

    DataModel::Controls::CParamControl control;

private:
    // The capture opens before the position is set and ends on release. Setting the position may
    // remove the very item that holds this box, so nothing else is done after it.
    void OnLeftButtonDown(const GUI::IMouseEvent&) override {
        control.BeginCapture();
        control.SetPosition(1);
    }
    void OnLeftButtonUp(const GUI::IMouseEvent&) override { control.EndCapture(); }
};

inline void OpenBox(CElement& element) {
    using DataModel::Controls::CParamControl;
    auto box =
        std::make_unique<CBox>(element.GetStyle().color, element.GetModel().GetMissingParam());
    // Without a param_id the control stays bound to the model's missing parameter. All links are
    // made before AddWidget, which takes the box over.
    if (element.Has("param_id")) LinkParam(element, box->control);
    element.GetUI().AddCaptureSource(&box->control);
    element.Expose("value", [&] {
        return DataModel::WrapConstParam(DataModel::MakeFloatInfo(0, 1, 0), box->control,
                                         &CParamControl::GetPosition,
                                         box->control.GetPositionChangedEvent());
    });
    // The default size of ten matches the grid that Look samples, so a box without a size is one
    // letter.
    const Core::C2DSize size(element.GetInt("width", 10), element.GetInt("height", 10));
    AddWidget(element, std::move(box), {.size = size, .takesMouse = true});
}

/// Skins of boxes, which can be told by their colours.
class BoxesTest : public SkinTest {
protected:
    BoxesTest() {
        const auto request = [](CElement& element) {
            element.GetModelFactory().RequestObjectAttribute(element.GetAttributes(), "param_id");
        };
        skin.GetUIFactory().RegisterCustomElement({"BOX", request, OpenBox});
    }
    // The native views are destroyed here, while the base class and the skin it holds are still
    // whole.
    ~BoxesTest() override { skin.DestroyNative(); }

    /// The colours every ten pixels, a line for each row: r, g, b, or a dot for any other.
    std::string Look() {
        std::string look;
        // Sampling starts at 5 to hit the middle of each ten-pixel square. A skin of 20 x 20 with
        // one red box in its corner reads "r./..".
        for (int y = 5; y < skin.GetSize().GetHeight(); y += 10) {
            if (y > 5) look += '/';
            for (int x = 5; x < skin.GetSize().GetWidth(); x += 10) {
                const std::uint32_t pixel = User::PixelAt(skin, {x, y});
                look += pixel == 0xFF0000 ? 'r' : pixel == 0xFF00 ? 'g' : pixel == 0xFF ? 'b' : '.';
            }
        }
        return look;
    }
};

inline const std::string kRed = R"(<BOX text_color="#FF0000"/>)";
inline const std::string kGreen = R"(<BOX text_color="#00FF00"/>)";
inline const std::string kBlue = R"(<BOX text_color="#0000FF"/>)";
// Attributes for the SKIN element, for tests that must hold in each way of showing widgets.
inline const std::string kModes[] = {"", R"(light_mode="false")", R"(system_widget="true")"};

} // namespace Vantor::AppEngine
