#include "foundation/Core/C2DGeometry.h"

#include <algorithm>
#include <cstdint>

namespace Vantor::Core {
namespace {

/// Wide, since the end of a rectangle need not fit an int.
using Coordinate = std::int64_t;

struct Range {
    Coordinate start;
    Coordinate length;

    Coordinate GetEnd() const { return start + length; }
    bool Contains(Coordinate value) const { return value >= start && value < GetEnd(); }
    bool Spans(const Range& other) const {
        return start <= other.start && GetEnd() >= other.GetEnd();
    }

    void Normalize() {
        if (length >= 0) return;
        start += length;
        length = -length;
    }

    Range Intersection(const Range& other) const {
        const Coordinate first = std::max(start, other.start);
        return {first, std::max<Coordinate>(std::min(GetEnd(), other.GetEnd()) - first, 0)};
    }

    void Subtract(const Range& other) {
        if (other.start <= start) {
            const Coordinate covered = std::max<Coordinate>(other.GetEnd() - start, 0);
            start += covered;
            length -= covered;
        } else if (other.GetEnd() >= GetEnd()) {
            length -= std::max<Coordinate>(GetEnd() - other.start, 0);
        }
    }
};

Range GetColumns(const C2DRectangle& rectangle) {
    return {rectangle.GetLeft(), rectangle.GetWidth()};
}

Range GetRows(const C2DRectangle& rectangle) {
    return {rectangle.GetTop(), rectangle.GetHeight()};
}

C2DRectangle MakeRectangle(const Range& columns, const Range& rows) {
    return {static_cast<int>(columns.start), static_cast<int>(rows.start),
            static_cast<int>(columns.length), static_cast<int>(rows.length)};
}

} // namespace

C2DPoint& C2DPoint::operator+=(const C2DVector& offset) {
    x_ += offset.GetX();
    y_ += offset.GetY();
    return *this;
}

bool C2DPoint::IsInside(const C2DRectangle& rectangle) const {
    return GetColumns(rectangle).Contains(x_) && GetRows(rectangle).Contains(y_);
}

void C2DVector::Negate() {
    x_ = -x_;
    y_ = -y_;
}

C2DRectangle::C2DRectangle(const C2DPoint& first, const C2DPoint& last)
    : origin_(first), size_(last.GetX() - first.GetX() + 1, last.GetY() - first.GetY() + 1) {}

void C2DRectangle::Normalize() {
    Range columns = GetColumns(*this), rows = GetRows(*this);
    columns.Normalize();
    rows.Normalize();
    *this = MakeRectangle(columns, rows);
}

C2DRectangle C2DRectangle::Intersection(const C2DRectangle& other) const {
    return MakeRectangle(GetColumns(*this).Intersection(GetColumns(other)),
                         GetRows(*this).Intersection(GetRows(other)));
}

void C2DRectangle::Subtract(const C2DRectangle& other) {
    Range columns = GetColumns(*this), rows = GetRows(*this);
    const Range otherColumns = GetColumns(other), otherRows = GetRows(other);
    if (otherColumns.Spans(columns))
        rows.Subtract(otherRows);
    else if (otherRows.Spans(rows))
        columns.Subtract(otherColumns);
    columns.length = std::max<Coordinate>(columns.length, 0);
    rows.length = std::max<Coordinate>(rows.length, 0);
    *this = MakeRectangle(columns, rows);
}

} // namespace Vantor::Core
