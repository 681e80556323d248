#include "SkinEngine/ui/attributes/ImageAttributes.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/buttons/CGUIImageGroupBox.h"
#include "gui/light/SimpleLightWidgets.h"

namespace Vantor::AppEngine {

namespace GUIWidgets = DataModel::GUIWidgets;
using Graphics::EImageDrawMode;

void OpenImage(CElement& element) {
    auto image = std::make_unique<GUI::LightWidgets::CBitmapLightWidget>();
    Graphics::CImageGraphics& drawer = image->GetDrawer();
    LoadImage(element, "image", drawer);
    const bool isTiled = element.Is("repeat", "true");
    if (isTiled) drawer.SetDrawMode(EImageDrawMode::Tile);
    if (element.Is("stretch", "true")) drawer.SetDrawMode(EImageDrawMode::Stretch);
    drawer.FitSizeToImage();

    CPlacement placement = isTiled ? ReadAreaPlacement(element, kIgnoresMouse) : CPlacement();
    placement.size = ReadSize(element, drawer.GetSize());
    AddWidget(element, std::move(image), placement);
}

void OpenImageGroupBox(CElement& element) {
    using Drawer = GUIWidgets::CImageGroupBoxGraphics;
    static constexpr const char* kPieces[Drawer::kPartsCount] = {
        "_top_left", "_top",         "_top_right", "_left",        "_center",
        "_right",    "_bottom_left", "_bottom",    "_bottom_right"};
    auto box = std::make_unique<GUIWidgets::CGUIImageGroupBox>();
    Drawer& drawer = box->GetDrawer();
    for (int part = 0; part < Drawer::kPartsCount; ++part)
        LoadImageAttribute(element, {"image", kPieces[part]}).GiveTo(drawer, part);
    if (element.Is("stretch", "true")) drawer.SetEdgeDrawMode(EImageDrawMode::Stretch);
    AddAreaWidget(element, std::move(box), kIgnoresMouse);
}

} // namespace Vantor::AppEngine
