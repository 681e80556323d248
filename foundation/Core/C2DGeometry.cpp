#include "foundation/Core/C2DGeometry.h"

#include <algorithm>

namespace Vantor::Core {
namespace {

struct Range {
    int start;
    int length;

    int GetEnd() const { return start + length; }
    bool Spans(const Range& other) const {
        return start <= other.start && GetEnd() >= other.GetEnd();
    }

    void Normalize() {
        if (length >= 0) return;
        start += length;
        length = -length;
    }

    Range Intersection(const Range& other) const {
        const int first = std::max(start, other.start);
        return {first, std::max(std::min(GetEnd(), other.GetEnd()) - first, 0)};
    }

    void Subtract(const Range& other) {
        if (other.start <= start) {
            const int covered = std::max(other.GetEnd() - start, 0);
            start += covered;
            length -= covered;
        } else if (other.GetEnd() >= GetEnd()) {
            length -= std::max(GetEnd() - other.start, 0);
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
    return {columns.start, rows.start, columns.length, rows.length};
}

} // namespace

C2DPoint& C2DPoint::operator+=(const C2DVector& offset) {
    x_ += offset.GetX();
    y_ += offset.GetY();
    return *this;
}

bool C2DPoint::IsInside(const C2DRectangle& rectangle) const {
    return x_ >= rectangle.GetLeft() && x_ < rectangle.GetRight() && y_ >= rectangle.GetTop() &&
           y_ < rectangle.GetBottom();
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
    columns.length = std::max(columns.length, 0);
    rows.length = std::max(rows.length, 0);
    *this = MakeRectangle(columns, rows);
}

} // namespace Vantor::Core
