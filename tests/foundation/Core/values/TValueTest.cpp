/*
 * Checks values that announce their changes. A counter connected to the change event tells whether
 * SetValue took the new value for a change, and the rule depends on the type: numbers and texts
 * are compared, while objects count as changed each time. Texts and objects are copied, so the
 * source may change or vanish afterwards.
 */
#include "foundation/Core/values/TValue.h"

#include "foundation/Core/events/TCommand.h"
#include "foundation/Core/values/CEnable.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Vantor::Core {
namespace {

/// Counts the notifications of an event.
struct Counter {
    // The command is bound to this object, so a Counter has to stay where it was built.
    explicit Counter(IEventProvider& event) { event.Connect(&command); }
    void Count() { ++count; }

    int count = 0;
    TCommand<Counter> command{this, &Counter::Count};
};

struct Shape {
    explicit Shape(int corners) : corners(corners) {}
    virtual ~Shape() = default;
    virtual Shape* Clone() const { return new Shape(corners); }
    int corners;
};

TEST(TValue, AnnouncesOnlyRealChangesOfNumbers) {
    TValue<double> value(0.0);
    const Counter counter(value.GetValueChangedEvent());
    // Negative zero equals the present 0.0, and NaN is refused, so neither is announced and the
    // value stays 0.0.
    value.SetValue(-0.0);
    value.SetValue(std::nan(""));
    EXPECT_EQ(counter.count, 0);
    EXPECT_EQ(value.GetValue(), 0.0);
    value.SetValue(1.5);
    value.SetValue(1.5);
    EXPECT_EQ(counter.count, 1);
    EXPECT_EQ(value.GetValue(), 1.5);

    // A value that starts as NaN must still accept a number, although NaN compares unequal to
    // everything.
    TValue<double> unknown(std::nan(""));
    unknown.SetValue(1);
    EXPECT_EQ(unknown.GetValue(), 1);
}

TEST(TValue, CopiesTextsAndTellsNullFromEmpty) {
    TValue<const char*> value;
    const Counter counter(value.GetValueChangedEvent());
    // A new text value is null, so null is no change, but the empty text is.
    value.SetValue(nullptr);
    EXPECT_EQ(counter.count, 0);
    value.SetValue("");
    EXPECT_EQ(counter.count, 1);
    char text[] = "one";
    value.SetValue(text);
    text[0] = 'O';
    EXPECT_STREQ(value.GetValue(), "one");
    // Same characters at another address: texts are compared by content.
    value.SetValue("one");
    EXPECT_EQ(counter.count, 2);
    // The new text lies inside the value's own buffer, so it must be copied before that buffer is
    // released.
    value.SetValue(value.GetValue() + 1);
    EXPECT_STREQ(value.GetValue(), "ne");
}

TEST(TValue, KeepsClonesOfObjectsAndAnnouncesEach) {
    TValue<const Shape&> value;
    const Counter counter(value.GetValueChangedEvent());
    {
        const Shape square(4);
        value.SetValue(square);
        value.SetValue(square);
    }
    // The argument is the stored clone itself, which has to live until the new clone is made. It
    // counts as the third change.
    value.SetValue(value.GetValue());
    EXPECT_EQ(counter.count, 3);
    EXPECT_EQ(value.GetValue().corners, 4);
}

TEST(CEnable, AnnouncesOnlyRealChanges) {
    CEnable enable;
    const Counter counter(enable.GetEnabledChangedEvent());
    // A new CEnable is already enabled, so this changes nothing.
    enable.SetEnabled(true);
    EXPECT_EQ(counter.count, 0);
    enable.SetEnabled(false);
    EXPECT_EQ(counter.count, 1);
    EXPECT_FALSE(enable.IsEnabled());
}

} // namespace
} // namespace Vantor::Core
