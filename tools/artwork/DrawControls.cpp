// Knobs and switches. A knob's cap is one small picture for each state; what moves lies over it as
// one film strip for all states, which keeps the editor quick to open.

#include "tools/artwork/Look.h"

#include <cmath>
#include <functional>
#include <numbers>

namespace Artwork {

namespace {

using std::filesystem::path;

constexpr int kSize = 68;
// One below the middle. The widest stroke on the arc, 6, reaches 29.5 + 3 = 32.5 from here, which
// leaves 35 - 32.5 = 2.5 free at the top of a frame.
constexpr CPoint kCentre = {kSize / 2.0, kSize / 2.0 + 1};
constexpr double kCapRadius = 22.5;
constexpr double kArcRadius = 29.5;
constexpr double kArcWidth = 3;
constexpr double kEndAngle = 135;
constexpr int kKnobFrames = 101; // odd, so that one points straight up

constexpr EState kStates[] = {EState::kNormal, EState::kHover, EState::kPushed};

void SaveStrip(const path& file, int frames, const std::function<void(CCanvas&, int)>& draw) {
    CCanvas canvas(kSize, kSize * frames);
    for (int frame = 0; frame < frames; ++frame) {
        canvas.SetOrigin({0, static_cast<double>(frame * kSize)});
        draw(canvas, frame);
    }
    canvas.Save(file);
}

/// Something that stands out from the card, with its shadow.
void DrawCap(CCanvas& canvas, CBox box, double cornerRadius, EState state) {
    constexpr int kShadowSteps = 6;
    const CBox below = {box.x, box.y + 2, box.width, box.height};
    // Each box is one larger on every side than the last, so the middle gets six layers, about 1 -
    // 0.925^6 = 37 % dark, and the outermost rim one, 7.5 %.
    for (int step = 0; step < kShadowSteps; ++step)
        canvas.Box(below.Inset(1 - step), cornerRadius + step - 1).Fill(kShade.WithAlpha(0.075));

    canvas.Box(box.Inset(-1), cornerRadius + 1).Fill(kWell);
    const bool isLit = state != EState::kNormal;
    canvas.Box(box, cornerRadius)
        .Fill({isLit ? 0x4A5361u : 0x3D4552u}, {isLit ? 0x303742u : 0x272D36u});
    canvas.Box(box.Inset(0.5), cornerRadius - 0.5);
    if (state == EState::kPushed)
        canvas.Stroke(kAccent.WithAlpha(0.7), kAccent.WithAlpha(0.4), 1);
    else
        canvas.Stroke(kLight.WithAlpha(0.2), kLight.WithAlpha(0.02), 1);
}

void DrawKnobCap(CCanvas& canvas, EState state) {
    canvas.Clear(kCard);
    const CBox cap = {kCentre.x - kCapRadius, kCentre.y - kCapRadius, 2 * kCapRadius,
                      2 * kCapRadius};
    DrawCap(canvas, cap, kCapRadius, state);
    canvas.Arc(kCentre, kArcRadius, -kEndAngle, kEndAngle).Stroke({0x343B47}, kArcWidth);
}

void DrawKnobValue(CCanvas& canvas, int frame, double originAngle) {
    // Frame 0 gives 135 * (0 - 1) = -135, frame 50 gives 0 and frame 100 gives 135. With an origin
    // of 0 the frames below 50 thus pass Arc an end that lies before its start.
    const double angle = kEndAngle * (2.0 * frame / (kKnobFrames - 1) - 1);
    canvas.Arc(kCentre, kArcRadius, originAngle, angle)
        .Stroke(kAccent.WithAlpha(0.1), kArcWidth + 3);
    canvas.Arc(kCentre, kArcRadius, originAngle, angle).Stroke(kAccent, kArcWidth);
    canvas.Lines({OnCircle(kCentre, 9, angle), OnCircle(kCentre, kCapRadius - 4.5, angle)})
        .Stroke(kBright, 2.5);
}

void DrawKey(CCanvas& canvas, EState state) {
    canvas.Box({0, 0, kSize, kSize}).Fill(kCard);
    // It spans 13 to 55 down the frame, so the middle of the key is at 34, one above kCentre;
    // DrawShape takes off that 1 to centre its wave.
    DrawCap(canvas, {kCentre.x - 27, kCentre.y - 22, 54, 42}, 9, state);
}

void DrawShape(CCanvas& canvas, bool isTriangle) {
    constexpr int kSteps = 48;
    constexpr double kWidth = 32;
    constexpr double kHeight = 9;
    for (int step = 0; step <= kSteps; ++step) {
        const double phase = static_cast<double>(step) / kSteps;
        const double sine = std::sin(2 * std::numbers::pi * phase);
        // asin turns the sine into straight slopes: at phase 1/8 the sine is 0.707, its asin pi /
        // 4 and the result 0.5. As 48 is a multiple of 4, steps 12 and 36 hit the tips exactly.
        const double wave = isTriangle ? std::asin(sine) * 2 / std::numbers::pi : sine;
        canvas.LineTo({kCentre.x + kWidth * (phase - 0.5), kCentre.y - 1 - kHeight * wave});
    }
    canvas.Stroke(kAccent, 2.2);
}

void DrawPower(CCanvas& canvas, bool isOn) {
    // Angle 0 is up, so the arc leaves 38 degrees open on either side of the top, where the short
    // line stands. The glow is stroked first, to lie beneath.
    const auto shape = [&]() -> CCanvas& {
        return canvas.Arc(kCentre, 9, 38, 322)
            .Lines({{kCentre.x, kCentre.y - 11}, {kCentre.x, kCentre.y - 2}});
    };
    if (isOn) shape().Stroke(kAccent.WithAlpha(0.14), 7);
    shape().Stroke(isOn ? kAccent : kIcon, 2);
}

/// Two frames: nothing, and a light.
void SaveLamp(const path& file) {
    constexpr int kLampSize = 12;
    CCanvas canvas(kLampSize, 2 * kLampSize);
    const CPoint centre = {kLampSize * 0.5, kLampSize * 1.5};
    canvas.Circle(centre, 5).Fill(kAccent.WithAlpha(0.16));
    canvas.Circle(centre, 2.8).Fill(kAccent);
    canvas.Save(file);
}

} // namespace

void DrawControls(const path& folder) {
    for (const EState state : kStates) {
        SaveStrip(folder / GetFileName("knob", state), 1,
                  [=](CCanvas& canvas, int) { DrawKnobCap(canvas, state); });
        // The first pair fixes the type of both, so the two functions need the same signature.
        // Frame 1 is the triangle or the power sign lit.
        for (const auto& [name, draw] : {std::pair("shape", &DrawShape), {"bypass", &DrawPower}})
            SaveStrip(folder / GetFileName(name, state), 2,
                      [=, draw = draw](CCanvas& canvas, int frame) {
                          DrawKey(canvas, state);
                          draw(canvas, frame == 1);
                      });
    }
    // The origin decides where the arc grows from: the left end of the track, or the top for
    // values that go both ways.
    for (const auto& [name, origin] : {std::pair("arc", -kEndAngle), {"arc_signed", 0.0}})
        SaveStrip(folder / GetFileName(name), kKnobFrames,
                  [origin = origin](CCanvas& canvas, int frame) {
                      DrawKnobValue(canvas, frame, origin);
                  });
    SaveLamp(folder / GetFileName("lamp"));
}

} // namespace Artwork
