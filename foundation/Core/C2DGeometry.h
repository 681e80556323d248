#pragma once

namespace Vantor::Core {

// Integer geometry of widgets, windows and redraw areas. Coordinates grow right and down.

class C2DVector;
class C2DRectangle;

class C2DPoint {
public:
    C2DPoint() = default;
    C2DPoint(int x, int y) : x_(x), y_(y) {}

    int GetX() const { return x_; }
    int GetY() const { return y_; }
    void SetX(int x) { x_ = x; }
    void SetY(int y) { y_ = y; }

    C2DPoint& operator+=(const C2DVector& offset);
    bool operator==(const C2DPoint&) const = default;
    bool IsInside(const C2DRectangle& rectangle) const;

private:
    int x_ = 0;
    int y_ = 0;
};

class C2DSize {
public:
    C2DSize() = default;
    C2DSize(int width, int height) : width_(width), height_(height) {}

    int GetWidth() const { return width_; }
    int GetHeight() const { return height_; }
    void SetWidth(int width) { width_ = width; }
    void SetHeight(int height) { height_ = height; }

    bool operator==(const C2DSize&) const = default;

private:
    int width_ = 0;
    int height_ = 0;
};

class C2DVector {
public:
    C2DVector() = default;
    C2DVector(int x, int y) : x_(x), y_(y) {}
    explicit C2DVector(const C2DPoint& point) : x_(point.GetX()), y_(point.GetY()) {}

    int GetX() const { return x_; }
    int GetY() const { return y_; }
    void SetX(int x) { x_ = x; }
    void SetY(int y) { y_ = y; }

    void Negate();
    bool operator==(const C2DVector&) const = default;

private:
    int x_ = 0;
    int y_ = 0;
};

/// Covers [left, left + width) and [top, top + height).
class C2DRectangle {
public:
    C2DRectangle() = default;
    C2DRectangle(const C2DPoint& origin, const C2DSize& size) : origin_(origin), size_(size) {}
    C2DRectangle(int x, int y, int width, int height) : origin_(x, y), size_(width, height) {}
    /// Both corners lie inside.
    C2DRectangle(const C2DPoint& first, const C2DPoint& last);

    const C2DPoint& GetOrigin() const { return origin_; }
    const C2DSize& GetSize() const { return size_; }
    void SetOrigin(const C2DPoint& origin) { origin_ = origin; }
    void SetSize(const C2DSize& size) { size_ = size; }

    int GetLeft() const { return origin_.GetX(); }
    int GetTop() const { return origin_.GetY(); }
    int GetWidth() const { return size_.GetWidth(); }
    int GetHeight() const { return size_.GetHeight(); }
    /// The first coordinates beyond the rectangle.
    int GetRight() const { return GetLeft() + GetWidth(); }
    int GetBottom() const { return GetTop() + GetHeight(); }

    bool operator==(const C2DRectangle&) const = default;

    void Offset(const C2DVector& offset) { origin_ += offset; }
    /// Turns negative sizes into positive ones over the same area.
    void Normalize();
    C2DRectangle Intersection(const C2DRectangle& other) const;
    /// Takes away what other covers, when what remains is a rectangle: other has to span this one's
    /// whole width or height and reach one of its edges.
    void Subtract(const C2DRectangle& other);

private:
    C2DPoint origin_;
    C2DSize size_;
};

} // namespace Vantor::Core
