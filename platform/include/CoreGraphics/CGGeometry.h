/*
 * Plain value types for points, sizes and rectangles, with the arithmetic on them. A side may be
 * negative, so the edges are found through the GetMin and GetMax functions, and the tests and
 * combinations below build on those. Everything is constexpr and works on copies.
 */
#pragma once

using CGFloat = double;

struct CGPoint {
    CGFloat x = 0;
    CGFloat y = 0;
    bool operator==(const CGPoint&) const = default;
};

struct CGSize {
    CGFloat width = 0;
    CGFloat height = 0;
    bool operator==(const CGSize&) const = default;
};

struct CGRect {
    CGPoint origin;
    CGSize size;
    bool operator==(const CGRect&) const = default;
};

inline constexpr CGPoint CGPointZero{};
inline constexpr CGSize CGSizeZero{};
inline constexpr CGRect CGRectZero{};

constexpr CGPoint CGPointMake(CGFloat x, CGFloat y) {
    return {x, y};
}

constexpr CGSize CGSizeMake(CGFloat width, CGFloat height) {
    return {width, height};
}

constexpr CGRect CGRectMake(CGFloat x, CGFloat y, CGFloat width, CGFloat height) {
    return {{x, y}, {width, height}};
}

// A negative width extends to the left of the origin: x = 10 with width -4 has its edges at 6 and
// 10.
constexpr CGFloat CGRectGetMinX(CGRect rect) {
    return rect.size.width < 0 ? rect.origin.x + rect.size.width : rect.origin.x;
}

constexpr CGFloat CGRectGetMinY(CGRect rect) {
    return rect.size.height < 0 ? rect.origin.y + rect.size.height : rect.origin.y;
}

constexpr CGFloat CGRectGetMaxX(CGRect rect) {
    return rect.size.width < 0 ? rect.origin.x : rect.origin.x + rect.size.width;
}

constexpr CGFloat CGRectGetMaxY(CGRect rect) {
    return rect.size.height < 0 ? rect.origin.y : rect.origin.y + rect.size.height;
}

// Also true for a rectangle with a side that is not a number: nothing can be painted into it.
constexpr bool CGRectIsEmpty(CGRect rect) {
    // Not-a-number differs from 0 and would pass the first test, hence the comparisons of each
    // side with itself. A negative side does not count as empty.
    return !(rect.size.width != 0 && rect.size.height != 0) || rect.size.width != rect.size.width ||
           rect.size.height != rect.size.height;
}

constexpr bool CGRectContainsPoint(CGRect rect, CGPoint point) {
    // The lower edges belong to the rectangle, the upper ones do not, so a point on the border
    // between two adjacent rectangles lies in just one of them.
    return point.x >= CGRectGetMinX(rect) && point.x < CGRectGetMaxX(rect) &&
           point.y >= CGRectGetMinY(rect) && point.y < CGRectGetMaxY(rect);
}

// Moves each edge inwards, hence twice the distance off each side: 10 by 10 at (0, 0) inset by 2
// gives 6 by 6 at (2, 2). Negative distances enlarge it.
constexpr CGRect CGRectInset(CGRect rect, CGFloat dx, CGFloat dy) {
    return {{rect.origin.x + dx, rect.origin.y + dy},
            {rect.size.width - 2 * dx, rect.size.height - 2 * dy}};
}

// Zero for rectangles that do not touch.
constexpr CGRect CGRectIntersection(CGRect a, CGRect b) {
    const CGFloat left = CGRectGetMinX(a) > CGRectGetMinX(b) ? CGRectGetMinX(a) : CGRectGetMinX(b);
    const CGFloat top = CGRectGetMinY(a) > CGRectGetMinY(b) ? CGRectGetMinY(a) : CGRectGetMinY(b);
    const CGFloat right = CGRectGetMaxX(a) < CGRectGetMaxX(b) ? CGRectGetMaxX(a) : CGRectGetMaxX(b);
    const CGFloat bottom =
        CGRectGetMaxY(a) < CGRectGetMaxY(b) ? CGRectGetMaxY(a) : CGRectGetMaxY(b);
    // Rectangles that merely share an edge have right == left or bottom == top and also give zero.
    if (!(right > left && bottom > top)) return {};
    return {{left, top}, {right - left, bottom - top}};
}

constexpr bool CGRectIntersectsRect(CGRect a, CGRect b) {
    return !CGRectIsEmpty(CGRectIntersection(a, b));
}

// The smallest rectangle around both; an empty one adds nothing.
constexpr CGRect CGRectUnion(CGRect a, CGRect b) {
    // Without these two tests a zero rectangle would stretch the result to the point (0, 0).
    if (CGRectIsEmpty(a)) return b;
    if (CGRectIsEmpty(b)) return a;
    const CGFloat left = CGRectGetMinX(a) < CGRectGetMinX(b) ? CGRectGetMinX(a) : CGRectGetMinX(b);
    const CGFloat top = CGRectGetMinY(a) < CGRectGetMinY(b) ? CGRectGetMinY(a) : CGRectGetMinY(b);
    const CGFloat right = CGRectGetMaxX(a) > CGRectGetMaxX(b) ? CGRectGetMaxX(a) : CGRectGetMaxX(b);
    const CGFloat bottom =
        CGRectGetMaxY(a) > CGRectGetMaxY(b) ? CGRectGetMaxY(a) : CGRectGetMaxY(b);
    return {{left, top}, {right - left, bottom - top}};
}
