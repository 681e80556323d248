#include "platform/objc/Object.h"

#include <Carbon/HIShape.h>
#include <gtest/gtest.h>

using platform::Ref;

namespace {

Ref<HIShape> Make(CGRect rect) {
    return Ref<HIShape>::Adopt(HIShapeCreateMutableWithRect(&rect));
}

CGRect BoundsOf(HIShapeRef shape) {
    CGRect bounds;
    return *HIShapeGetBounds(shape, &bounds);
}

TEST(Shape, KeepsSeparatePiecesApart) {
    const auto shape = Make(CGRectMake(0, 0, 10, 10));
    HIShapeUnion(shape, Make(CGRectMake(20, 0, 10, 10)), shape);
    EXPECT_EQ(BoundsOf(shape), CGRectMake(0, 0, 30, 10));

    const auto gap = Make(CGRectMake(10, 0, 10, 10));
    HIShapeIntersect(shape, gap, gap);
    EXPECT_TRUE(HIShapeIsEmpty(gap));

    const auto copy = Ref<HIShape>::Adopt(HIShapeCreateMutableCopy(shape));
    HIShapeOffset(copy, 3, -2);
    EXPECT_EQ(BoundsOf(copy), CGRectMake(3, -2, 30, 10));
    EXPECT_EQ(BoundsOf(shape), CGRectMake(0, 0, 30, 10));
}

TEST(Shape, TakesAnyRectangle) {
    EXPECT_TRUE(HIShapeIsEmpty(Make(CGRectZero)));
    EXPECT_FALSE(HIShapeIsEmpty(Make(CGRectMake(-3e9, -3e9, 6e9, 6e9))));
}

} // namespace
