#pragma once

#include "SkinEngine/ui/attributes/ControlOptions.h"
#include "SkinEngine/ui/attributes/ImageAttributes.h"
#include "SkinEngine/ui/builder/CElement.h"

// What the elements of knobs, meters and buttons share.
namespace Vantor::AppEngine {

/// To be read before the options of the control, whose "positions_count" wins over the frames.
template <class FilmStrip>
void ReadFilmStrip(const CElement& element, FilmStrip& drawer) {
    drawer.SetImagesCount(element.GetInt("images_count", FilmStrip::kDefaultImagesCount));
    drawer.SetImageOrientation(!element.Is("image_orientation", "horizontal"));
    LoadStateImages(element, {"image"}, drawer.GetCatalog());
    drawer.FitSizeToImages();
}

/// For a widget that keeps the size that it has now.
inline void AddSizedWidget(CElement& element, std::unique_ptr<GUI::ILightWidget> widget,
                           bool takesMouse) {
    const CPlacement placement{.size = widget->GetSize(), .takesMouse = takesMouse};
    AddWidget(element, std::move(widget), placement);
}

/// For one that is as large as "width" and "height" say, or else as the layout makes it.
inline void AddAreaWidget(CElement& element, std::unique_ptr<GUI::ILightWidget> widget,
                          bool takesMouse) {
    const CPlacement placement = ReadAreaPlacement(element, takesMouse);
    widget->SetSize(placement.size);
    AddWidget(element, std::move(widget), placement);
}

inline constexpr bool kTakesMouse = true;
inline constexpr bool kIgnoresMouse = false;

} // namespace Vantor::AppEngine
