// What lies behind the controls, and the product's sign.

#include "tools/artwork/Look.h"

#include <cmath>
#include <numbers>

namespace Artwork {

namespace {

using std::filesystem::path;

// Of the pictures that a skin repeats. Large ones are painted in fewer pieces.
constexpr int kTileSize = 120;

void SaveHeader(const path& file) {
    constexpr int kHeight = 52;
    CCanvas canvas(kTileSize, kHeight);
    canvas.Clear(kHeader);
    canvas.Box({0, kHeight - 1, kTileSize, 1}).Fill({0x0B0D10});
    canvas.Save(file);
}

/// The nine pieces of the frame of a group.
void SaveCard(const path& folder) {
    constexpr int kCorner = 10;
    constexpr int kWhole = 2 * kCorner + kTileSize;
    struct CSlice {
        const char* vertical;
        const char* horizontal;
        int start;
        int size;
    };
    constexpr CSlice kSlices[] = {{"_top", "_left", 0, kCorner},
                                  {"", "", kCorner, kTileSize},
                                  {"_bottom", "_right", kCorner + kTileSize, kCorner}};
    for (const CSlice& row : kSlices) {
        for (const CSlice& column : kSlices) {
            CCanvas canvas(column.size, row.size);
            canvas.Clear(kPanel);
            canvas.SetOrigin({-1.0 * column.start, -1.0 * row.start});
            constexpr CBox kBox = {0, 0, kWhole, kWhole};
            canvas.Box(kBox, 8).Fill(kCard);
            canvas.Box(kBox.Inset(0.5), 7.5).Stroke(kLight.WithAlpha(0.045), 1);
            const std::string place = std::string(row.vertical) + column.horizontal;
            canvas.Save(folder / GetFileName("card" + (place.empty() ? "_center" : place)));
        }
    }
}

/// The notches of a comb filter, as a spectrum shows them.
void SaveLogo(const path& file, int size) {
    constexpr int kSteps = 240;
    CCanvas canvas(size, size);
    const double side = size;
    canvas.Box({0, 0, side, side}, side * 0.24).Fill({0xFFBE5C}, {0xF5962B});
    for (int step = 0; step <= kSteps; ++step) {
        const double x = static_cast<double>(step) / kSteps;
        const double level = std::abs(std::sin(std::numbers::pi * 3 * (0.55 * x + 0.45 * x * x)));
        canvas.LineTo({side * (0.18 + 0.64 * x), side * (0.7 - 0.4 * std::pow(level, 0.7))});
    }
    canvas.Stroke(kPanel, side * 0.07);
    canvas.Save(file);
}

} // namespace

void DrawPanel(const path& folder) {
    SaveHeader(folder / GetFileName("header"));
    SaveCard(folder);
    SaveLogo(folder / GetFileName("logo"), 30);
    SaveLogo(folder / GetFileName("logo_large"), 64);
}

} // namespace Artwork
