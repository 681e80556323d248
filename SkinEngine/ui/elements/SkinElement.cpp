/*
 * Opens the root element of a skin: it passes the settings and the right click action to the
 * window, chooses a background and its size, and answers the layout cell that holds the rest. A
 * picture proposes the size and the given width and height then override it, so the background is
 * read first. In light mode the background becomes a light widget inside one wrapping view;
 * otherwise the window draws it itself. PreParseSkin belongs to an earlier pass and requests the
 * right click action that OpenSkin then links.
 */
#include "SkinEngine/ui/elements/SkinElement.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/attributes/ImageAttributes.h"
#include "SkinEngine/ui/attributes/ReadKeyword.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/Links.h"
#include "SkinEngine/ui/window/ISkinWindow.h"
#include "gui/light/SimpleLightWidgets.h"

namespace Vantor::AppEngine {

using namespace DataModel;
using Graphics::EImageDrawMode;

namespace {

constexpr const char* kEngineVersion = "1.9.2";
constexpr const char* kRightClickAction = "right_click_action";
constexpr const char* kWindowOpacity = "window.opacity";

struct CBackground {
    std::unique_ptr<Graphics::I2DGraphics> drawer;
    // Follows the content in both directions unless a picture or the attributes fix a side.
    CPlacement placement{.hasAutoWidth = true, .hasAutoHeight = true};
};

void ReadSettings(const CElement& element, ISkinWindow& window) {
    window.SetShowInfo(element.Is("show_info", "true"));
    // The defaults are opposite: infos are off unless "true", warnings are on unless "false".
    window.SetShowWarnings(!element.Is("show_warnings", "false"));
    window.SetName(element.GetText("name"));
    window.SetAuthor(element.GetText("author"));
    window.SetComment(element.GetText("comment"));
    window.SetEngineVersion(kEngineVersion);
    window.SetLanguageVersion(element.GetText("language_version"));
    // Without the attribute the window keeps the priority that it has. The default None in the
    // call below matters only when the attribute is there but names neither keyword.
    if (!element.Has("refresh_priority")) return;
    window.SetRefreshPriority(
        ReadKeyword(element.GetAttributes(), "refresh_priority", ERefreshPriority::None,
                    {{"normal", ERefreshPriority::Normal}, {"high", ERefreshPriority::High}}));
}

/// An empty identifier keeps the window's owner from showing its own menu.
void ReadRightClickAction(CElement& element, ISkinWindow& window) {
    // Tells three cases apart: a filled id is linked to its action, an empty one sets the missing
    // action, and an absent one sets null. Merging the last two would lose the way to suppress the
    // owner's menu.
    const char* id = element.GetText(kRightClickAction);
    if (id && *id)
        LinkAction(element, id, std::bind_front(&ISkinWindow::SetRightClickAction, &window));
    else
        window.SetRightClickAction(id ? &element.GetModel().GetMissingAction() : nullptr);
}

/// A picture that is not repeated gives the skin its size; anything else follows the content.
CBackground ReadBackground(CElement& element) {
    auto picture = std::make_unique<Graphics::CImageGraphics>();
    // Without a loaded picture the background is a plain colour, and its placement keeps both
    // automatic sides.
    if (!LoadImage(element, "background_image", *picture)) {
        const Graphics::CColor color = ReadColor(element.GetAttributes(), "background_color", {});
        return {std::make_unique<Graphics::CColorDrawer>(color, true)};
    }
    const bool isRepeated = element.Is("repeat", "true");
    if (isRepeated) picture->SetDrawMode(EImageDrawMode::Tile);
    // Set after Tile, so with both attributes the picture is stretched, while the size still
    // follows the content because of the repeat test below.
    if (element.Is("stretch", "true")) picture->SetDrawMode(EImageDrawMode::Stretch);
    if (isRepeated) return {std::move(picture)};
    // The size is read before the picture is moved into the result, when the pointer would be
    // empty.
    const CPlacement placement{.size = picture->GetImageSize()};
    return {std::move(picture), placement};
}

// Works side by side. With a colour background and width="400" alone, the width is fixed at 400,
// the height stays automatic and the window's current height fills the other half of the size.
void ReadSkinSize(const CElement& element, const Core::C2DSize& current, CPlacement& placement) {
    const bool hasWidth = element.GetGivenInt("width").has_value();
    const bool hasHeight = element.GetGivenInt("height").has_value();
    if (!hasWidth && !hasHeight) return;
    placement.size = ReadSize(element, current);
    // The &= can only switch the automatic side off. A side that a picture has fixed does not
    // become automatic again.
    placement.hasAutoWidth &= !hasWidth;
    placement.hasAutoHeight &= !hasHeight;
}

/// The window only wraps one view, in which the background is the top of the light widgets.
Layout::ILayoutCell& AddLightRoot(CElement& element, ISkinWindow& window, CBackground background) {
    // The drawer goes into a light widget here, so the window must not keep a background of its
    // own.
    window.SetBackgroundGraphics(nullptr);
    // The wrapping view gets an element without attributes. Those of the skin, and the size found
    // for it, go to the background widget instead.
    const Containers::CNamedAttributes none;
    CElement frame(element.GetHandler(), none, element.GetState());
    Layout::ILayoutCell& root =
        AddRootWidget(frame, window, {.hasAutoWidth = true, .hasAutoHeight = true});
    using GUI::LightWidgets::CGraphicsLightWidget;
    // The widget takes a plain pointer, so the unique_ptr has to give the drawer up.
    AddWidget(element, std::make_unique<CGraphicsLightWidget>(background.drawer.release(), true),
              background.placement);
    // This is the cell of the wrapping view, not that of the background inside it.
    return root;
}

Layout::ILayoutCell& AddNativeRoot(CElement& element, ISkinWindow& window, CBackground background) {
    // Moves the drawer alone, so the placement can still be used on the next line.
    window.SetBackgroundGraphics(std::move(background.drawer));
    return AddRootWidget(element, window, background.placement);
}

void ExposeWindow(CElement& element, ISkinWindow& window) {
    const float opacity = ReadOpacity(element, kWindowOpacity, 1);
    // Applied only if the attribute is given. Otherwise the window keeps its own opacity, and 1
    // serves just for the info below.
    if (element.Has(kWindowOpacity)) window.SetWindowOpacity(opacity);
    element.ExposeAs(kWindowOpacity, "Window Opacity", [&] {
        return WrapParam(WithFormat(MakeFloatInfo(0, 1, opacity), "%.2f"), window,
                         &ISkinWindow::GetWindowOpacity, &ISkinWindow::SetWindowOpacity);
    });
    // Read-only: it follows the window through its event and has no setter.
    element.ExposeAs("window.loaded", "Window Loaded", [&] {
        return WrapConstParam(MakeBooleanInfo("Not loaded;Loaded"), window, &ISkinWindow::IsLoaded,
                              window.GetLoadedChangedEvent());
    });
}

} // namespace

void PreParseSkin(CElement& element) {
    // Uses the same attribute name as ReadRightClickAction, through the shared constant.
    element.GetModelFactory().RequestObjectAttribute(element.GetAttributes(), kRightClickAction);
}

Layout::ILayoutCell& OpenSkin(CElement& element, ISkinWindow& window) {
    element.Require(element.GetModelFactory().OnModelOpen(element.GetAttributes()));
    ReadSettings(element, window);
    ReadRightClickAction(element, window);
    CBackground background = ReadBackground(element);
    // Narrows the placement that ReadBackground proposed, so the order of the two cannot be
    // swapped.
    ReadSkinSize(element, window.GetSize(), background.placement);

    // Set before the root is built, because AddLightRoot passes this state on to the wrapping
    // view.
    element.GetState().isLightMode = !element.Is("light_mode", "false");
    // "system_widget" makes only the root native. The state still says light mode for the elements
    // inside.
    const bool isLight = element.GetState().isLightMode && !element.Is("system_widget", "true");
    Layout::ILayoutCell& root =
        (isLight ? AddLightRoot : AddNativeRoot)(element, window, std::move(background));
    ExposeWindow(element, window);
    return root;
}

} // namespace Vantor::AppEngine
