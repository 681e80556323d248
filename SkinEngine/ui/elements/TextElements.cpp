/*
 * Creates the elements that show or edit text, and loads fonts. The text comes from an attribute,
 * a string or a parameter; linked widgets start on the model's missing object and are then
 * connected. Light widgets get their placement from ReadText, which either uses the given width or
 * leaves a function that measures the text later. Edit boxes are native widgets that share
 * AddEditBox and have a fixed default size. Links and options need the widget itself, so they come
 * before it is handed over.
 */
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/ui/attributes/ControlOptions.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/Links.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/native/NativeStringWidgets.h"
#include "SkinEngine/widgets/texts/CGUIParamTextControl.h"
#include "SkinEngine/widgets/texts/CGUIStringEditableViewer.h"
#include "SkinEngine/widgets/texts/TextViewers.h"
#include "gui/light/SimpleLightWidgets.h"

namespace Vantor::AppEngine {

using namespace DataModel::GUIWidgets;

namespace {

constexpr bool kTransparent = true;
// Edit boxes do not measure their text, so they need a size when the element gives none.
constexpr int kEditBoxWidth = 100;
constexpr int kEditBoxHeight = 20;

/// Sets the drawer up. The sides that the element does not give follow the text, which is not known
/// before the model runs.
CPlacement ReadText(const CElement& element, Graphics::CTextDrawer& drawer) {
    // Comes first, because the word break handled below is one of the options that it may set.
    ReadTextAttributes(drawer, element.GetAttributes(), element.GetStyle());
    const bool hasWidth = element.GetGivenInt("width").has_value();
    const bool hasHeight = element.GetGivenInt("height").has_value();
    // Breaking lines takes a width to break at. When the width follows the text there is none, so
    // the option is taken back.
    if (!hasWidth && drawer.GetTextOptions().wordBreak) {
        Graphics::CTextOptions options = drawer.GetTextOptions();
        options.wordBreak = false;
        drawer.SetTextOptions(options);
    }
    drawer.SetAutoSize(!hasWidth, !hasHeight);
    drawer.SetSize(ReadSize(element, drawer.GetSize()));
    // A given width settles the placement at once. The measuring below is for texts whose width is
    // open.
    if (hasWidth) return {.size = drawer.GetSize()};
    // For a text of 80 by 14 this answers 80 by 14, or 80 by 30 if the element gives a height of
    // 30. The height is copied now, but the drawer is held by reference, so it must live as long
    // as the placement is used; the callers pass the drawer of the very widget that they add.
    const auto measure = [&drawer, hasHeight, height = drawer.GetSize().GetHeight()] {
        const Core::C2DSize text = drawer.GetTextSize();
        return hasHeight ? Core::C2DSize(text.GetWidth(), height) : text;
    };
    return {.usesSize = false, .measure = measure};
}

void ReadValueFormat(CElement& element, DataModel::Controls::CBaseParamTextViewer& viewer) {
    element.Require(
        element.GetModelFactory().ReadValueFormat(viewer.GetConverter(), element.GetAttributes()));
}

// Widget must offer GetViewer and GetDrawer, which the plain parameter text and the text control
// both do.
template <class Widget>
CPlacement ReadParamText(CElement& element, Widget& widget) {
    LinkConstParam(element, widget.GetViewer());
    ReadValueFormat(element, widget.GetViewer());
    return ReadText(element, widget.GetDrawer());
}

void ReadStateColors(const CElement& element, CTextControlGraphics& drawer) {
    using enum PushableWidget::EStateValue;
    // Returns the colour that it has set, so that it can be the default of the next state.
    const auto read = [&](auto state, const char* name, const Graphics::CColor& defaultColor) {
        const Graphics::CColor color = ReadColor(element.GetAttributes(), name, defaultColor);
        drawer.SetStateTextColor(state, color);
        return color;
    };
    const Graphics::CColor normal = element.GetStyle().color;
    drawer.SetStateTextColor(Normal, normal);
    read(Disabled, "text_color_disabled", normal);
    // Hover, focus and pushed form a chain, each falling back on the one before. With only
    // "text_color_hover" given as red, all three are red, while the disabled and the normal text
    // keep the style's colour. The order of the calls follows from this.
    const Graphics::CColor hover = read(MouseOver, "text_color_hover", normal);
    const Graphics::CColor focus = read(Focused, "text_color_focus", hover);
    read(Pushed, "text_color_pushed", focus);
}

// Expects a box that is already linked, and takes it over.
void AddEditBox(CElement& element, std::unique_ptr<GUI::Widgets::CTextEditBoxBase> box) {
    const auto& attributes = element.GetAttributes();
    box->SetTextColor(element.GetStyle().color);
    box->SetBackgroundColor(ReadColor(attributes, "background_color", box->GetBackgroundColor()));
    // Tries "background_edit_color", then "background_color", then the colour that the box has. A
    // single "background_color" thus paints both areas.
    box->SetEditBackgroundColor(
        ReadColor(attributes, "background_edit_color",
                  ReadColor(attributes, "background_color", box->GetEditBackgroundColor())));
    box->SetBordered(!element.Is("show_edges", "false"));
    box->SetFont(element.GetStyle().font);
    // Off unless the attribute is "true", whereas the border above is on unless it is "false".
    box->SetLiveUpdate(element.Is("change_on_type", "true"));
    // Must be done while the box is still held here, as the next statement moves it away.
    element.GetUI().AddCaptureSource(box->GetTextValue());
    AddNativeWidget(element, std::move(box),
                    {.size = {element.GetInt("width", kEditBoxWidth),
                              element.GetInt("height", kEditBoxHeight)}});
}

void OpenFixedText(CElement& element) {
    auto text = std::make_unique<GUI::LightWidgets::CTextLightWidget>(kTransparent);
    // A missing "value" gives an empty text instead of a null pointer.
    text->GetTextValue().SetValue(Core::OrEmpty(element.GetText("value")));
    const CPlacement placement = ReadText(element, text->GetTextDrawer());
    AddWidget(element, std::move(text), placement);
}

} // namespace

void OpenLoadFont(CElement& element) {
    const auto path = element.GetParser().GetFileAttribute(element.GetAttributes(), "file");
    if (!path) return element.Fail("Cannot load font. \"file\" attribute missing.");
    // Unloaded first, so that a file which is already loaded is read afresh and not loaded on top
    // of itself.
    Graphics::UnloadFontFile(*path);
    const bool isLoaded = Graphics::LoadFontFile(*path);
    element.GetUI().AddFontFile(*path);
    if (!isLoaded) element.Fail(std::string("Could not load font ") + path->GetString());
}

void OpenText(CElement& element) {
    // A missing and an empty "string_id" are treated alike: the text then comes from the "value"
    // attribute.
    if (!*Core::OrEmpty(element.GetText("string_id"))) return OpenFixedText(element);
    auto text =
        std::make_unique<CGUIStringViewer>(element.GetModel().GetMissingString(), kTransparent);
    // The const link is enough, as this widget only shows the string. OpenTextField uses
    // LinkString because it also writes.
    LinkConstString(element, text->GetViewer());
    const CPlacement placement = ReadText(element, text->GetDrawer());
    AddWidget(element, std::move(text), placement);
}

void OpenTextField(CElement& element) {
    auto field = std::make_unique<CGUIStringEditableViewer>(element.GetModel().GetMissingString(),
                                                            kTransparent);
    LinkString(element, field->GetViewer());
    // The viewer itself is the capture source, since the editing takes place in it.
    element.GetUI().AddCaptureSource(&field->GetViewer());
    CPlacement placement = ReadText(element, field->GetDrawer());
    // ReadText does not set this, as it also serves texts that are only looked at. Without it the
    // field could not count on getting the clicks that start an edit.
    placement.takesMouse = true;
    AddWidget(element, std::move(field), placement);
}

void OpenParamText(CElement& element) {
    auto text = std::make_unique<CGUIParamTextWidget>(element.GetModel().GetMissingParam());
    const CPlacement placement = ReadParamText(element, *text);
    AddWidget(element, std::move(text), placement);
}

void OpenParamTextControl(CElement& element) {
    auto text =
        std::make_unique<CGUIParamTextControl>(element.GetModel().GetMissingParam(), kTransparent);
    // Links the control, which changes the parameter. ReadParamText then links the viewer, which
    // shows it, from the same element.
    LinkParam(element, text->GetControl());
    CPlacement placement = ReadParamText(element, *text);
    // Works on the same drawer as ReadParamText and adds the colours of the single states to it.
    ReadStateColors(element, text->GetDrawer());
    text->GetMouseControl().SetResetModifierKeys(ReadResetModifier(element));
    // Without the attribute the widget keeps its own range.
    if (const auto range = element.GetGivenInt("pixel_range")) text->SetPixelRange(*range);
    // Passes true for "horizontal" alone; an absent attribute or any other text gives false.
    text->SetOrientation(element.Is("orientation", "horizontal"));
    ReadParamControlOptions(element, text->GetControl());
    placement.takesMouse = true;
    AddWidget(element, std::move(text), placement);
}

void OpenTextEditBox(CElement& element) {
    auto box = std::make_unique<CGUISysStringEditBox>(element.GetModel().GetMissingString());
    // Linked through the concrete type, since AddEditBox sees only the common base and does not
    // know the control.
    LinkString(element, box->GetControl());
    AddEditBox(element, std::move(box));
}

void OpenParamTextEditBox(CElement& element) {
    auto box = std::make_unique<CGUISysParamTextEditBox>(element.GetModel().GetMissingParam());
    LinkParam(element, box->GetControl());
    // The converter needs the format here as well, so that the box writes values the way a
    // parameter text does.
    ReadValueFormat(element, box->GetControl());
    AddEditBox(element, std::move(box));
}

} // namespace Vantor::AppEngine
