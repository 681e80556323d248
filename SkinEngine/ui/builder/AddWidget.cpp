/*
 * Finishes a widget element: reads the common attributes, builds the layout cell, exposes
 * properties and passes the widget on to the UI. AddSizedWidget and AddAreaWidget work out a
 * placement for AddWidget, which either puts the widget into the light parent or wraps it in an
 * adapter and takes the native path. Both paths meet in CreateLayoutCell. They share the element's
 * CHandlerstate, from which they first read the surrounding parents and which they then change for
 * the elements inside, so steps that need the old parents must stay ahead of those that replace
 * them.
 */
#include "SkinEngine/ui/builder/AddWidget.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/ui/attributes/CellAttributes.h"
#include "SkinEngine/ui/attributes/ReadKeyword.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/CSkinUIElementsHandler.h"
#include "SkinEngine/widgets/DrawPart.h"
#include "gui/Layout/WidgetLayoutCells.h"
#include "gui/light/CLightWidgetAdapter.h"

#include <algorithm>
#include <cstring>

namespace Vantor::AppEngine {

using namespace DataModel;
using namespace GUI;

namespace {

// A length of -1 counts as not given and yields the default; max keeps any other negative length
// from getting through.
int ReadSide(const CElement& element, const char* name, int defaultLength) {
    const std::optional<int> length = element.GetGivenInt(name);
    return length ? std::max(GUIWidgets::LimitPixels(*length), 0) : defaultLength;
}

void ReadWidgetAttributes(CElement& element, IWidgetBase& widget) {
    if (const auto cursor =
            ReadCursor(element.GetAttributes(), element.GetParser(), element.GetLog()))
        widget.SetCursor(cursor.get());
    // The widget keeps its own setting when the attribute is missing. If it is there, anything but
    // "false" counts as true.
    if (element.Has("visible")) widget.SetVisible(!element.Is("visible", "false"));
    if (element.Has("auto_focus")) widget.SetFocusOnMouseOver(!element.Is("auto_focus", "false"));
    element.Require(element.GetModelFactory().SetupEnabledParam(widget, element.GetAttributes()));
    widget.SetOpacity(ReadOpacity(element, "opacity", widget.GetOpacity()));

    element.Expose("mouse_over", [&] {
        return WrapConstParam(MakeBooleanInfo(), widget, &IWidgetBase::IsMouseOver,
                              widget.GetMouseOverEvent());
    });
    element.Expose("focus", [&] {
        return WrapParam(MakeBooleanInfo(), widget, &IObject::HasFocus, &IObject::SetFocus,
                         widget.GetFocusEvent());
    });
    // Comes after SetOpacity, so that the description is made with the opacity that the element
    // asked for.
    element.Expose("opacity", [&] {
        return WrapParam(MakeFloatInfo(0, 1, widget.GetOpacity()), widget, &IObject::GetOpacity,
                         &IObject::SetOpacity, widget.GetOpacityChangedEvent());
    });
}

void ReadLightWidgetAttributes(CElement& element, ILightWidget& widget) {
    ReadWidgetAttributes(element, widget);
    // "buffered" wins when both are given: buffered="false" with anti_flicker="true" does not turn
    // on caching.
    if (element.Is(element.Has("buffered") ? "buffered" : "anti_flicker", "true"))
        widget.SetCached(true);
}

void ReadNativeWidgetAttributes(CElement& element, IWidget& widget) {
    ReadWidgetAttributes(element, widget);
    auto offscreenType =
        ReadKeyword(element.GetAttributes(), "offscreen_type", EOffscreenType::Bitmap,
                    {{"card", EOffscreenType::Card}, {"none", EOffscreenType::None}});
    // Either attribute overrides "offscreen_type" when it is present and not "true": "card"
    // together with buffered="false" ends as None.
    for (const char* name : {"anti_flicker", "buffered"})
        if (element.Has(name) && !element.Is(name, "true")) offscreenType = EOffscreenType::None;
    widget.SetOffscreenType(offscreenType);
    widget.SetDelayedRedraw(element.GetUI().GetRefreshPriority() == ERefreshPriority::High);
}

// The two overloads let CreateLayoutCell treat both kinds of cell alike: a light cell is itself
// the group for its content, a native one has an inner group for it.
Layout::CGroupLayoutCell& GetContent(CLightWidgetLayoutCell& cell) {
    return cell;
}

Layout::CGroupLayoutCell& GetContent(CWidgetLayoutCell& cell) {
    return cell.GetInnerGroup();
}

template <class Cell, class Widget>
Cell& CreateLayoutCell(CElement& element, Widget& widget, const CPlacement& placement) {
    const auto [hMargin, vMargin, spacing] = ReadCellSpacing(element);
    auto owned =
        std::make_unique<Cell>(&widget, hMargin, vMargin, spacing, ReadLayoutType(element));
    Cell& cell = *owned;
    cell.SetAutoWidth(placement.hasAutoWidth);
    cell.SetAutoHeight(placement.hasAutoHeight);
    if (placement.usesSize) cell.SetPreferredSize(placement.size);
    if (placement.measure) {
        // Runs after this call has ended, so it captures the cell, a copy of the function and a
        // token for the widgets, but not the element. The token has to be tested first: once it
        // has expired, the cell must not be touched.
        element.GetHandler().GetSkinUI().AddMeasurement(
            [&cell, measure = placement.measure, life = element.GetUI().WatchWidgets()] {
                if (!life.expired() && cell.IsSized()) cell.SetPreferredSize(measure());
            });
    }
    ReadGroupCellAttributes(element, cell, GetContent(cell));
    PlaceLayoutCell(element, std::move(owned));
    element.Expose("visible", [&] {
        return WrapParam(MakeBooleanInfo("Hide;Show", cell.IsWidgetVisible()), cell,
                         &Cell::IsWidgetVisible, &Cell::SetWidgetVisible);
    });
    return cell;
}

CWidgetLayoutCell& PlaceNativeWidget(CElement& element, IWidget& widget,
                                     const CPlacement& placement) {
    ReadNativeWidgetAttributes(element, widget);
    auto& cell = CreateLayoutCell<CWidgetLayoutCell>(element, widget, placement);
    CHandlerState& state = element.GetState();
    // This is still the light widget around the new one. It has to be read before the lines below
    // set it to null.
    cell.SetWidget(state.lightParent);
    state.nativeParent = &widget;
    state.lightParent = nullptr;
    state.previousView = nullptr;
    return cell;
}

} // namespace

Core::C2DSize ReadSize(const CElement& element, const Core::C2DSize& defaultSize) {
    return {ReadSide(element, "width", defaultSize.GetWidth()),
            ReadSide(element, "height", defaultSize.GetHeight())};
}

CPlacement ReadAreaPlacement(const CElement& element, bool takesMouse) {
    return {.size = ReadSize(element, Core::C2DSize()),
            .hasAutoWidth = !element.GetGivenInt("width"),
            .hasAutoHeight = !element.GetGivenInt("height"),
            .takesMouse = takesMouse};
}

void AddWidget(CElement& element, std::unique_ptr<ILightWidget> owned,
               const CPlacement& placement) {
    ILightWidget& widget = *owned;
    CHandlerState& state = element.GetState();
    if (state.lightParent && state.isLightMode && !element.Is("system_widget", "true")) {
        ReadLightWidgetAttributes(element, widget);
        CreateLayoutCell<CLightWidgetLayoutCell>(element, widget, placement);
        state.lightParent->AddChild(&widget, false);
        element.GetUI().AddLightWidget(std::move(owned));
    } else {
        AddNativeWidget(element, std::make_unique<CLightWidgetAdapter>(owned.release(), true),
                        placement);
    }
    // Has to follow both branches: the first still needs the old light parent, and the second sets
    // it to null on its way.
    state.lightParent = &widget;
    widget.SetMouseEnabled(placement.takesMouse ? !element.Is("mouse_sensitive", "false")
                                                : element.Is("mouse_sensitive", "true"));
}

void AddSizedWidget(CElement& element, std::unique_ptr<ILightWidget> widget, bool takesMouse) {
    // Reads the size before the widget is moved. Written as arguments of one call, the two would
    // have no fixed order.
    const CPlacement placement{.size = widget->GetSize(), .takesMouse = takesMouse};
    AddWidget(element, std::move(widget), placement);
}

void AddAreaWidget(CElement& element, std::unique_ptr<ILightWidget> widget, bool takesMouse) {
    const CPlacement placement = ReadAreaPlacement(element, takesMouse);
    widget->SetSize(placement.size);
    AddWidget(element, std::move(widget), placement);
}

void AddNativeWidget(CElement& element, std::unique_ptr<ICreatableWidget> widget,
                     const CPlacement& placement) {
    // Has to come before PlaceNativeWidget, which changes the same state and makes this widget the
    // native parent; the opener needs the parent around it.
    element.GetHandler().RegisterOpener(*widget, element.GetState(), widget.get());
    PlaceNativeWidget(element, *widget, placement);
    element.GetUI().AddNativeWidget(std::move(widget));
}

Layout::ILayoutCell& AddRootWidget(CElement& element, IWidget& widget,
                                   const CPlacement& placement) {
    return PlaceNativeWidget(element, widget, placement);
}

// "50%" gives 0.5, "1.5" gives 1 and "-1" gives 0. A text that holds no number counts as 1, not as
// the default, and the default itself is returned without being limited.
float ReadOpacity(const CElement& element, const char* name, float defaultValue) {
    const char* text = element.GetText(name);
    if (!text || !*text) return defaultValue;
    const float opacity =
        std::strchr(text, '%') ? element.GetFloat(name, 100) / 100 : element.GetFloat(name, 1);
    return opacity > 0 ? std::min(opacity, 1.0f) : 0;
}

} // namespace Vantor::AppEngine
