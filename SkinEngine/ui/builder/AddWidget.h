#pragma once

#include "gui/light/ILightWidget.h"
#include "gui/widgets/IWidget.h"

#include <functional>
#include <memory>

namespace Vantor::Layout {
class ILayoutCell;
}

namespace Vantor::AppEngine {

class CElement;

/// How a widget takes its place.
struct CPlacement {
    /// For the sides that are not automatic.
    Core::C2DSize size = {};
    /// An automatic side is as long as the elements inside need, or as the layout makes it.
    bool hasAutoWidth = false;
    bool hasAutoHeight = false;
    /// When false, `size` is ignored for the size that the widget has once the model is linked.
    bool usesSize = true;
    /// If given, has the last word on the size, once the links have run and the state is back.
    std::function<Core::C2DSize()> measure = {};
    /// Of a light widget, unless "mouse_sensitive" says otherwise.
    bool takesMouse = false;
};

inline constexpr bool kTakesMouse = true;
inline constexpr bool kIgnoresMouse = false;

/// The size with "width" and "height" in place of its sides where they are given.
Core::C2DSize ReadSize(const CElement& element, const Core::C2DSize& defaultSize);
/// For a widget without a size of its own: a side that is not given follows the layout.
CPlacement ReadAreaPlacement(const CElement& element, bool takesMouse);

// The last step of every widget element:
//
//     void OpenDial(CElement& element) {
//         auto dial = std::make_unique<CDial>(element.GetModel().GetMissingParam());
//         LinkParam(element, dial->GetControl());
//         dial->SetRange(element.GetInt("range", 60));
//         AddSizedWidget(element, std::move(dial), kTakesMouse);
//     }
//
// They read the attributes that all widgets and cells have and expose their properties, hand the
// widget to the UI, and make it the parent of the elements inside.

/// Gets a view of its own where the skin or the element asks for that.
void AddWidget(CElement& element, std::unique_ptr<GUI::ILightWidget> widget,
               const CPlacement& placement);
/// For one that keeps the size that it has now.
void AddSizedWidget(CElement& element, std::unique_ptr<GUI::ILightWidget> widget, bool takesMouse);
/// For one that is as large as "width" and "height" say, or else as the layout makes it.
void AddAreaWidget(CElement& element, std::unique_ptr<GUI::ILightWidget> widget, bool takesMouse);
/// Its view is created once the whole skin is laid out.
void AddNativeWidget(CElement& element, std::unique_ptr<GUI::ICreatableWidget> widget,
                     const CPlacement& placement);

/// For the skin's window, which has its view and its owner already.
Layout::ILayoutCell& AddRootWidget(CElement& element, GUI::IWidget& widget,
                                   const CPlacement& placement);

/// From 0 to 1, also when it is written in percent. The default is for one that is absent or empty.
float ReadOpacity(const CElement& element, const char* name, float defaultValue);

} // namespace Vantor::AppEngine
