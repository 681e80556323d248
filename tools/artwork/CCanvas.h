#pragma once

#include <cairo.h>

#include <filesystem>
#include <initializer_list>
#include <memory>

namespace Artwork {

struct CColor {
    constexpr CColor WithAlpha(double newAlpha) const { return {rgb, newAlpha}; }

    unsigned rgb;
    double alpha = 1;
};

struct CPoint {
    double x;
    double y;
};

struct CBox {
    constexpr CBox Inset(double by) const {
        return {x + by, y + by, width - 2 * by, height - 2 * by};
    }

    double x;
    double y;
    double width;
    double height;
};

/// A picture in the making, transparent at first. Shapes are collected until they are filled or
/// stroked. Angles are in degrees, clockwise from the top.
class CCanvas {
public:
    CCanvas(int width, int height);

    /// Coordinates count from this point of the picture.
    void SetOrigin(CPoint origin);

    CCanvas& Circle(CPoint centre, double radius);
    CCanvas& Arc(CPoint centre, double radius, double from, double to);
    CCanvas& Box(CBox box, double cornerRadius = 0);
    CCanvas& Lines(std::initializer_list<CPoint> points);
    /// Goes on from where the shape ends, or begins one.
    CCanvas& LineTo(CPoint point);

    void Clear(CColor color);
    void Fill(CColor color);
    void Stroke(CColor color, double width);
    // With colours that change from the top of the shape to its bottom.
    void Fill(CColor top, CColor bottom);
    void Stroke(CColor top, CColor bottom, double width);

    /// Throws when the file cannot be written.
    void Save(const std::filesystem::path& path) const;

private:
    void UseColors(CColor top, CColor bottom);

    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface_;
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context_;
};

CPoint OnCircle(CPoint centre, double radius, double angle);

} // namespace Artwork
