// The buttons that run actions. All are opaque, so that their whole rectangle takes the mouse.

#include "tools/artwork/Look.h"

#include <functional>

namespace Artwork {

namespace {

using std::filesystem::path;

constexpr int kHeight = 28;
constexpr double kCornerRadius = 6;
constexpr double kIconLine = 1.6;

// Icons are drawn around the origin.

void DrawPrevious(CCanvas& canvas) {
    canvas.Lines({{2, -5}, {-3, 0}, {2, 5}});
}

void DrawNext(CCanvas& canvas) {
    canvas.Lines({{-2, -5}, {3, 0}, {-2, 5}});
}

// The outline with its cut corner, the flap below and the short line above are three separate
// shapes, stroked together by the caller.
void DrawSave(CCanvas& canvas) {
    canvas.Lines({{-6, -6}, {3, -6}, {6, -3}, {6, 6}, {-6, 6}, {-6, -6}})
        .Lines({{-3, 6}, {-3, 1}, {3, 1}, {3, 6}})
        .Lines({{-3, -3}, {1, -3}});
}

/// An arrow that turns back: to the left for the direction 1, to the right for -1.
void DrawTurn(CCanvas& canvas, double direction) {
    // The direction mirrors each x. The shaft ends at (2, -3), just where the arc around (2, 1.5)
    // with radius 4.5 begins; the arc ends at (2, 6), from where the last line goes on. For -1 it
    // runs from 0 to -180, hence anticlockwise.
    canvas.Lines({{-3 * direction, -6.5}, {-6.5 * direction, -3}, {-3 * direction, 0.5}})
        .Lines({{-6.5 * direction, -3}, {2 * direction, -3}})
        .Arc({2 * direction, 1.5}, 4.5, 0, 180 * direction)
        .LineTo({-2 * direction, 6});
}

void DrawMenu(CCanvas& canvas) {
    for (const double y : {-5, 0, 5})
        canvas.Lines({{-6, y}, {6, y}});
}

CColor GetIconColor(EState state) {
    // Indexed by the number of the state, so the order has to match that of EState.
    constexpr CColor kColors[] = {kIcon, kBright, kAccent, kIcon.WithAlpha(0.28)};
    return kColors[static_cast<int>(state)];
}

// Draws nothing for the normal and the disabled state, which keep the plain background.
void DrawHighlight(CCanvas& canvas, CBox box, double cornerRadius, EState state) {
    if (state == EState::kHover) canvas.Box(box, cornerRadius).Fill(kLight.WithAlpha(0.07));
    if (state == EState::kPushed) canvas.Box(box, cornerRadius).Fill(kShade.WithAlpha(0.3));
}

struct CButton {
    const char* name;
    int width;
    int height;
    CColor background;
    std::function<void(CCanvas&, CBox, EState)> draw;
};

void Save(const path& folder, const CButton& button) {
    for (const EState state :
         {EState::kNormal, EState::kHover, EState::kPushed, EState::kDisabled}) {
        // Each state gets a fresh canvas, because the drawing functions may move the origin and
        // leave it there.
        CCanvas canvas(button.width, button.height);
        canvas.Clear(button.background);
        // The factor turns the whole numbers into doubles, as braces allow no narrowing
        // conversion.
        button.draw(canvas, {0, 0, 1.0 * button.width, 1.0 * button.height}, state);
        canvas.Save(folder / GetFileName(button.name, state));
    }
}

CButton MakeIconButton(const char* name, std::function<void(CCanvas&)> drawIcon) {
    // Captures by copy, since the button outlives the parameters of this function.
    return {name, kHeight, kHeight, kHeader, [=](CCanvas& canvas, CBox box, EState state) {
                DrawHighlight(canvas, box, kCornerRadius, state);
                // Comes after the highlight, whose box counts from the top left, and before the
                // icon, which counts from the centre.
                canvas.SetOrigin({box.width / 2, box.height / 2});
                drawIcon(canvas);
                canvas.Stroke(GetIconColor(state), kIconLine);
            }};
}

/// A well for a text, with the mark of a menu.
void DrawPresetField(CCanvas& canvas, CBox box, EState state) {
    canvas.Box(box, kCornerRadius).Fill(kWell);
    // A line one pixel wide lies half on each side of its path, so the inset of 0.5 makes it cover
    // whole pixels. The radius shrinks by as much to stay parallel to the edge.
    canvas.Box(box.Inset(0.5), kCornerRadius - 0.5)
        .Stroke(kLight.WithAlpha(state == EState::kHover ? 0.18 : 0.06), 1);
    // The mark sits 14 pixels from the right end, at x = 202 for a width of 216.
    canvas.SetOrigin({box.width - 14, box.height / 2});
    canvas.Lines({{-3.5, -1.5}, {0, 2}, {3.5, -1.5}}).Stroke(GetIconColor(state), 1.4);
}

void DrawLabel(CCanvas& canvas, CBox box, EState state) {
    // Half the height as radius gives round ends. In the normal and the disabled state the picture
    // is the bare background.
    DrawHighlight(canvas, box, box.height / 2, state);
}

void DrawPlainButton(CCanvas& canvas, CBox box, EState state) {
    canvas.Box(box, kCornerRadius).Fill({0x343B47}, {0x2A3039});
    canvas.Box(box.Inset(0.5), kCornerRadius - 0.5)
        .Stroke(kLight.WithAlpha(0.14), kLight.WithAlpha(0.02), 1);
    // Comes last, so that it tints the face and its edge alike.
    DrawHighlight(canvas, box, kCornerRadius, state);
}

} // namespace

void DrawButtons(const path& folder) {
    const CButton buttons[] = {
        MakeIconButton("previous", DrawPrevious),
        MakeIconButton("next", DrawNext),
        MakeIconButton("save", DrawSave),
        MakeIconButton("undo", [](CCanvas& canvas) { DrawTurn(canvas, 1); }),
        MakeIconButton("redo", [](CCanvas& canvas) { DrawTurn(canvas, -1); }),
        MakeIconButton("menu", DrawMenu),
        {"preset", 216, kHeight, kHeader, DrawPresetField},
        {"label", 96, 20, kCard, DrawLabel},
        {"button", 96, kHeight, kCard, DrawPlainButton},
    };
    // Nine buttons in four states make 36 pictures; the first that cannot be written ends the run
    // with an exception.
    for (const CButton& button : buttons)
        Save(folder, button);
}

} // namespace Artwork
