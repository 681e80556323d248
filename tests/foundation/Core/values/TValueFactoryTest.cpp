/*
 * Checks that a factory keeps its own copy of a prototype and hands out independent objects that
 * belong to the caller, for texts as well as for classes with a Clone method.
 */
#include "foundation/Core/values/TValueFactory.h"

#include <gtest/gtest.h>

namespace Vantor::Core {
namespace {

TEST(TValueFactory, HandsOutCopiesThatOutliveIt) {
    std::unique_ptr<char[]> first, second;
    {
        TValueFactory<const char*> factory;
        EXPECT_EQ(factory.CreateValue(), nullptr);
        factory.SetValue("text");
        first.reset(factory.CreateValue());
        second.reset(factory.CreateValue());
    }
    // Changing one copy must not show in the other, and both are used after the factory is gone.
    first[0] = 'T';
    EXPECT_STREQ(second.get(), "text");
}

struct Shape {
    Shape* Clone() const { return new Shape(*this); }
    int corners = 4;
};

TEST(TValueFactory, HasNoObjectBeforeTheFirstIsSet) {
    TValueFactory<const Shape&> factory;
    EXPECT_EQ(factory.CreateValue(), nullptr);
    // The temporary dies with this statement, so the factory needs its own clone. Five differs
    // from the default of 4, which shows that the state was copied.
    factory.SetValue(Shape{5});
    EXPECT_EQ(std::unique_ptr<Shape>(factory.CreateValue())->corners, 5);
}

} // namespace
} // namespace Vantor::Core
