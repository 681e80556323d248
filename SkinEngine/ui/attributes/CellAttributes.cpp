/*
 * Applies the attributes of an element to its layout cell and exposes the same settings as
 * properties. Attributes are applied before the properties are made, because the descriptions
 * mostly take their default from what the cell holds at that moment. PlaceLayoutCell hangs a cell
 * into the group found in the element's state and then becomes that group itself, so nested
 * elements build a tree of cells. Whether the parent or the UI owns a cell depends on whether that
 * parent lies outside the item.
 */
#include "SkinEngine/ui/attributes/CellAttributes.h"

#include "SkinEngine/ui/attributes/ReadKeyword.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "gui/Layout/CTableLayoutCell.h"

#include <limits>
#include <string_view>

namespace Vantor::AppEngine {

using namespace DataModel;
using namespace Layout;
using Core::C2DPoint;
using Core::C2DSize;
using Core::C2DVector;

namespace {

// The place of a name in the list has to match the number of its EHAlign value, since the choice
// is passed on as a plain int. The same holds for the vertical names and EVAlign.
constexpr const char* kHAlignNames = "left;center;right";
constexpr const char* kVAlignNames = "top;center;bottom";
constexpr const char* kWholeNumber = "%.0f";
/// The range of margins and spacings, to either side of 0, unless the element names another.
constexpr int kUsualGapLimit = 100;

// "center" has no pair of its own because it is the fallback.
EHAlign ReadHAlign(const CElement& element, const char* name) {
    return ReadKeyword(element.GetAttributes(), name, EHAlign::Center,
                       {{"left", EHAlign::Left}, {"right", EHAlign::Right}});
}

EVAlign ReadVAlign(const CElement& element, const char* name) {
    return ReadKeyword(element.GetAttributes(), name, EVAlign::Center,
                       {{"top", EVAlign::Top}, {"bottom", EVAlign::Bottom}});
}

Objects::CParamInfo MakePixelsInfo(int defaultValue) {
    return WithFormat(MakeIntegerInfo(0, std::numeric_limits<int>::max(), defaultValue),
                      kWholeNumber);
}

// The lambda borrows the parameters of this function by reference, so Expose has to run it before
// it returns. The wrapped parameter works on the owner itself, which therefore must live as long
// as the property.
template <class Owner, class Getter, class Setter>
void ExposeChoice(CElement& element, const char* property, const char* title, const char* names,
                  Owner& owner, Getter getter, Setter setter) {
    element.Expose(property, title, [&] {
        const auto choice = static_cast<int>(std::invoke(getter, owner));
        return WrapParam(MakeEnumerationInfo(names, choice), owner, getter, setter);
    });
}

// The element can move either limit by an attribute named after the property. For "h_margin" these
// are "min_h_margin" and "max_h_margin"; with only max_h_margin="250" given, the range is -100 to
// 250.
template <class Owner, class Getter, class Setter>
void ExposeGap(CElement& element, const std::string& property, const char* title, Owner& owner,
               Getter getter, Setter setter) {
    element.Expose(property, title, [&] {
        const auto info = MakeIntegerInfo(element.GetInt("min_" + property, -kUsualGapLimit),
                                          element.GetInt("max_" + property, kUsualGapLimit),
                                          std::invoke(getter, owner));
        return WrapParam(WithFormat(info, kWholeNumber), owner, getter, setter);
    });
}

void ExposeContent(CElement& element, IGroupLayoutCell& content) {
    using Group = IGroupLayoutCell;
    ExposeGap(element, "h_margin", "H Margin", content, &Group::GetHMargin, &Group::SetHMargin);
    ExposeGap(element, "v_margin", "V Margin", content, &Group::GetVMargin, &Group::SetVMargin);
    ExposeChoice(element, "internal_h_align", "Internal H-Align", kHAlignNames, content,
                 &Group::GetInternalHAlign, &Group::SetInternalHAlign);
    ExposeChoice(element, "internal_v_align", "Internal V-Align", kVAlignNames, content,
                 &Group::GetInternalVAlign, &Group::SetInternalVAlign);
}

// Exposes where the cell stands and how large it is. Sizes and positions come with their change
// events, because the layout can alter them without a write to the property.
void ExposeFrame(CElement& element, ILayoutCell& cell) {
    using Cell = ILayoutCell;
    // A size is read from the whole C2DSize but written through the setter of a fixed width or
    // height, so a write pins that side.
    const auto side = [&](const char* property, const char* title, auto fix, auto get, auto set) {
        element.Expose(property, title, [&] {
            return WrapMember(MakePixelsInfo((cell.GetSize().*get)()), cell, &Cell::GetSize, fix,
                              get, set, cell.GetSizeChangedEvent());
        });
    };
    // Read-only: the position is a result of the layout, and a skin moves the cell by its offset
    // instead.
    const auto position = [&](const char* property, const char* title, auto get) {
        element.Expose(property, title, [&] {
            return WrapConstMember(MakePixelsInfo((cell.GetPosition().*get)()), cell,
                                   &Cell::GetPosition, get, cell.GetPositionChangedEvent());
        });
    };
    // The default is 0, not the current offset, so an offset from the attributes is not what a
    // reset would return to.
    const auto offset = [&](const char* property, const char* title, auto get, auto set) {
        element.Expose(property, title, [&] {
            return WrapMember(MakePixelsInfo(0), cell, &Cell::GetOffset, &Cell::SetOffset, get,
                              set);
        });
    };

    element.Expose("display", "Display", [&] {
        return WrapParam(MakeBooleanInfo("false;true", cell.IsVisible()), cell, &Cell::IsVisible,
                         &Cell::SetVisible);
    });
    side("width", "Width", &Cell::SetFixedWidth, &C2DSize::GetWidth, &C2DSize::SetWidth);
    side("height", "Height", &Cell::SetFixedHeight, &C2DSize::GetHeight, &C2DSize::SetHeight);
    position("h_position", "H Position", &C2DPoint::GetX);
    position("v_position", "V Position", &C2DPoint::GetY);
    offset("h_offset", "Horizontal Offset", &C2DVector::GetX, &C2DVector::SetX);
    offset("v_offset", "Vertical Offset", &C2DVector::GetY, &C2DVector::SetY);
}

// Positions and ratios are set only when the element gives them, which leaves the options' own
// defaults in place. Alignments and flex are always written, with center and 0 for missing
// attributes.
void ReadLayoutOptions(CElement& element, ILayoutOptions& options) {
    options.SetHAlign(ReadHAlign(element, "h_align"));
    options.SetVAlign(ReadVAlign(element, "v_align"));
    if (element.Has("h_position")) options.SetHPosition(element.GetInt("h_position", 0));
    if (element.Has("v_position")) options.SetVPosition(element.GetInt("v_position", 0));
    // A width in plain pixels, such as "200", yields no ratio and is passed over here.
    if (const auto ratio = ReadRatio(element, "width")) options.SetWidthRatio(*ratio);
    if (const auto ratio = ReadRatio(element, "height")) options.SetHeightRatio(*ratio);
    options.SetFlex(element.GetFloat("flex", 0));
}

// Through the cell, which loses its options when it stands in the row of an item that goes.
template <class T>
auto WrapOption(const Objects::CParamInfo& info, CLayoutCell& cell,
                T (ILayoutOptions::*getter)() const, void (ILayoutOptions::*setter)(T)) {
    // Both lambdas copy the member pointers, because they stay in the parameter after this call.
    // The options are fetched anew at each access; without them a read gives T(), such as 0 for
    // flex.
    const auto read = [=](const CLayoutCell& from) {
        return from.GetOptions() ? (from.GetOptions()->*getter)() : T();
    };
    // A write to a cell without options is dropped.
    const auto write = [=](CLayoutCell& to, T value) {
        if (to.GetOptions()) (to.GetOptions()->*setter)(value);
    };
    return WrapParam(info, cell, read, write);
}

// The cell must already have its options, as it does right after AddChild; they are dereferenced
// here unchecked to get the defaults.
void ExposeLayoutOptions(CElement& element, CLayoutCell& cell) {
    using Options = ILayoutOptions;
    const Options& options = *cell.GetOptions();
    element.Expose("h_align", "H Align", [&] {
        return WrapOption(MakeEnumerationInfo(kHAlignNames, static_cast<int>(options.GetHAlign())),
                          cell, &Options::GetHAlign, &Options::SetHAlign);
    });
    element.Expose("v_align", "V Align", [&] {
        return WrapOption(MakeEnumerationInfo(kVAlignNames, static_cast<int>(options.GetVAlign())),
                          cell, &Options::GetVAlign, &Options::SetVAlign);
    });
    element.Expose("flex", "Flex", [&] {
        return WrapOption(WithFormat(MakeFloatInfo(0, 100, options.GetFlex()), kWholeNumber), cell,
                          &Options::GetFlex, &Options::SetFlex);
    });
}

} // namespace

// "margin" serves both directions until one has its own attribute: margin="8" with h_margin="2"
// gives 2 across and 8 down, with a spacing of 0.
CCellSpacing ReadCellSpacing(const CElement& element) {
    const int margin = element.GetInt("margin", 0);
    return {element.GetInt("h_margin", margin), element.GetInt("v_margin", margin),
            element.GetInt("spacing", 0)};
}

ELayoutType ReadLayoutType(const CElement& element) {
    return ReadKeyword(element.GetAttributes(), "layout_type", ELayoutType::Column,
                       {{"row", ELayoutType::Row}, {"layer_stack", ELayoutType::LayerStack}});
}

// The text must end in a percent sign and yield a number: "50%" becomes 0.5, while "50" gives
// nothing. OrEmpty turns a missing attribute into an empty text, which fails the same test.
std::optional<float> ReadRatio(const CElement& element, const char* name) {
    const char* text = Core::OrEmpty(element.GetText(name));
    double percent = 0;
    if (!std::string_view(text).ends_with('%') || Core::StringToDouble(text, percent) == 0)
        return std::nullopt;
    return static_cast<float>(percent * 0.01);
}

void ReadCellAttributes(CElement& element, ILayoutCell& cell, IGroupLayoutCell& content) {
    content.SetInternalAlign(ReadHAlign(element, "internal_h_align"),
                             ReadVAlign(element, "internal_v_align"));
    // Visible unless the attribute is exactly "false", so a missing one shows the cell.
    cell.SetVisible(!element.Is("display", "false"));
    cell.SetOffset({element.GetInt("h_offset", 0), element.GetInt("v_offset", 0)});
    ExposeContent(element, content);
    ExposeFrame(element, cell);
}

// Layout type and spacing are exposed but not read here, so the content should already hold them
// when this is called; otherwise the defaults of those properties miss the attributes.
void ReadGroupCellAttributes(CElement& element, ILayoutCell& cell, CGroupLayoutCell& content) {
    using Group = CGroupLayoutCell;
    ReadCellAttributes(element, cell, content);
    content.SetReflow(element.Is("reflow", "true"));
    // These names follow the numbers of ELayoutType and differ from the words that the
    // "layout_type" attribute takes.
    ExposeChoice(element, "layout_type", "Layout", "horizontal;vertical;stack", content,
                 &Group::GetLayoutType, &Group::SetLayoutType);
    ExposeGap(element, "spacing", "Spacing", content, &Group::GetSpacing, &Group::SetSpacing);
    element.Expose("reflow", "Reflow", [&] {
        return WrapParam(MakeBooleanInfo("Off;On", content.IsReflow()), content, &Group::IsReflow,
                         &Group::SetReflow);
    });
}

void PlaceLayoutCell(CElement& element, std::unique_ptr<CBaseGroupLayoutCell> cell) {
    CHandlerState& state = element.GetState();
    // Kept before the state changes below, since the new cell takes over as the current group.
    IGroupLayoutCell* parent = state.group;
    // A table takes no cell before its first row.
    if (state.table && parent == state.table && !state.table->GetCurrentRow())
        AddTableRow(element, {});

    // The UI owns the skin's root, and the cells of an item that stand in the group around it.
    const bool isOutermost = parent == element.GetStateAroundItem().group;
    state.group = cell.get();
    if (parent) {
        // AddChild's last argument tells the parent whether to own the cell, and has to agree with
        // the transfer at the end. The options are filled before they are exposed, so that the
        // properties start from the attributes.
        ReadLayoutOptions(element, *parent->AddChild(cell.get(), {}, !isOutermost));
        ExposeLayoutOptions(element, *cell);
    }
    // Exactly one side may delete the cell: the UI takes it here, or else the parent has it
    // already and the pointer is only let go.
    if (isOutermost)
        element.GetUI().AddRootLayoutCell(std::move(cell));
    else
        cell.release();
}

ITableLayoutRow* AddTableRow(CElement& element, const CTableRowOptions& options) {
    CTableLayoutCell* table = element.GetState().table;
    ITableLayoutRow* row = table->AddRow(options);
    // A row added to a table outside the item is reported to the UI, as outermost cells are; a
    // table begun inside the item keeps its rows to itself.
    if (table == element.GetStateAroundItem().table) element.GetUI().AddTableRow(row);
    return row;
}

} // namespace Vantor::AppEngine
