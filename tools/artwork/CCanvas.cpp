/*
 * Wraps a cairo image so that shapes are collected as one path and then painted with a vertical
 * gradient. The shape methods return the canvas for chaining; Fill and Stroke set the colours from
 * the extent of the path, paint it and thereby empty it. A single colour goes the same way, as a
 * gradient with two equal ends.
 */
#include "tools/artwork/CCanvas.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace Artwork {

namespace {

// Cairo counts from the right, and clockwise because y grows downwards. Taking off 90 moves the
// zero to the top: 0 becomes -90, and 90 becomes 0.
double ToRadians(double angle) {
    return (angle - 90) * std::numbers::pi / 180;
}

void AddStop(cairo_pattern_t* gradient, double place, CColor color) {
    // The shift picks one byte of the colour: 0x343B47 with 16 gives 0x34, or 52 / 255, about 0.2
    // of red.
    const auto channel = [&](int shift) { return (color.rgb >> shift & 0xFF) / 255.0; };
    cairo_pattern_add_color_stop_rgba(gradient, place, channel(16), channel(8), channel(0),
                                      color.alpha);
}

} // namespace

CPoint OnCircle(CPoint centre, double radius, double angle) {
    return {centre.x + radius * std::cos(ToRadians(angle)),
            centre.y + radius * std::sin(ToRadians(angle))};
}

CCanvas::CCanvas(int width, int height)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
               cairo_surface_destroy),
      context_(cairo_create(surface_.get()), cairo_destroy) {
    cairo_set_line_cap(context_.get(), CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(context_.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_tolerance(context_.get(), 0.01);
}

void CCanvas::SetOrigin(CPoint origin) {
    // Without the reset, a second origin would add to the first instead of replacing it.
    cairo_identity_matrix(context_.get());
    cairo_translate(context_.get(), origin.x, origin.y);
}

CCanvas& CCanvas::Circle(CPoint centre, double radius) {
    return Arc(centre, radius, 0, 360);
}

CCanvas& CCanvas::Arc(CPoint centre, double radius, double from, double to) {
    // Keeps cairo from drawing a line from the end of the previous shape to the start of this one.
    cairo_new_sub_path(context_.get());
    // cairo_arc would raise a smaller end by full turns until it passes the start, so an arc from
    // 0 to -180 needs the other function to run anticlockwise.
    const auto arc = from <= to ? cairo_arc : cairo_arc_negative;
    arc(context_.get(), centre.x, centre.y, radius, ToRadians(from), ToRadians(to));
    return *this;
}

CCanvas& CCanvas::Box(CBox box, double cornerRadius) {
    // The corners of the inner box are the centres of the four arcs, and cairo joins the arcs by
    // straight lines. For a box of 28 with radius 6 the first centre is (22, 6). With radius 0 the
    // arcs shrink to plain corners.
    const CBox inner = box.Inset(cornerRadius);
    const double right = inner.x + inner.width;
    const double bottom = inner.y + inner.height;
    cairo_new_sub_path(context_.get());
    double angle = 0;
    for (const CPoint corner :
         {CPoint{right, inner.y}, {right, bottom}, {inner.x, bottom}, {inner.x, inner.y}}) {
        cairo_arc(context_.get(), corner.x, corner.y, cornerRadius, ToRadians(angle),
                  ToRadians(angle + 90));
        angle += 90;
    }
    cairo_close_path(context_.get());
    return *this;
}

CCanvas& CCanvas::Lines(std::initializer_list<CPoint> points) {
    cairo_new_sub_path(context_.get());
    for (const CPoint point : points)
        LineTo(point);
    return *this;
}

CCanvas& CCanvas::LineTo(CPoint point) {
    cairo_line_to(context_.get(), point.x, point.y);
    return *this;
}

void CCanvas::UseColors(CColor top, CColor bottom) {
    double left, upper, right, lower;
    cairo_path_extents(context_.get(), &left, &upper, &right, &lower);
    // The added 1 keeps the gradient from having no length when the path is a level line or, as
    // for Clear, may be empty.
    cairo_pattern_t* gradient = cairo_pattern_create_linear(0, upper, 0, lower + 1);
    AddStop(gradient, 0, top);
    AddStop(gradient, 1, bottom);
    cairo_set_source(context_.get(), gradient);
    // The context holds its own reference to the gradient, so only ours is given up.
    cairo_pattern_destroy(gradient);
}

void CCanvas::Clear(CColor color) {
    UseColors(color, color);
    cairo_paint(context_.get());
}

void CCanvas::Fill(CColor color) {
    Fill(color, color);
}

void CCanvas::Fill(CColor top, CColor bottom) {
    UseColors(top, bottom);
    cairo_fill(context_.get());
}

void CCanvas::Stroke(CColor color, double width) {
    Stroke(color, color, width);
}

void CCanvas::Stroke(CColor top, CColor bottom, double width) {
    UseColors(top, bottom);
    cairo_set_line_width(context_.get(), width);
    cairo_stroke(context_.get());
}

void CCanvas::Save(const std::filesystem::path& path) const {
    if (cairo_surface_write_to_png(surface_.get(), path.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("cannot write " + path.string());
}

} // namespace Artwork
