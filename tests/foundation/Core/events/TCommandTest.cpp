/*
 * Checks commands that bind a member function to its target, and a holder that may or may not own
 * its object. Base serves both: its value shows which function ran, and its destructor counts
 * deletions in a variable outside the object.
 */
#include "foundation/Core/events/TCommand.h"

#include "foundation/Core/TOwnership.h"

#include <gtest/gtest.h>

#include <memory>

namespace Vantor::Core {
namespace {

struct Base {
    virtual ~Base() { ++deleted; }
    virtual void Set(double newValue) { value = newValue; }
    bool IsAbove(double limit) { return value > limit; }
    explicit Base(int& deleted) : deleted(deleted) {}

    int& deleted;
    double value = 0;
};

struct Derived : Base {
    using Base::Base;
    // Adds instead of assigning, so two calls with 1.5 give 3. Base::Set would leave 1.5.
    void Set(double newValue) override { value += newValue; }
};

TEST(TCommand, CallsVirtualMembersOnTheTarget) {
    int deleted = 0;
    Derived target(deleted);
    // The wrapper stores the argument, so that Execute needs none.
    TArgCommandWrapper<TArgCommand<Base, double>> add({&target, &Base::Set}, 1.5);
    add.Execute();
    add.Execute();
    EXPECT_EQ(target.value, 3);
    const std::unique_ptr<TIArgReturnCommand<bool, double>> isAbove(
        new TArgReturnCommand<Base, bool, double>(&target, &Base::IsAbove));
    EXPECT_TRUE(isAbove->Execute(2));
    EXPECT_FALSE(isAbove->Execute(3));
}

TEST(TOwnership, DeletesOnlyWhatItOwnsAndOnce) {
    int deleted = 0;
    Base borrowed(deleted);
    {
        TOwnership<Base> holder(&borrowed, false);
        Base* owned = new Base(deleted);
        // Replaces the borrowed object, which must not be deleted, as it lives on the stack.
        holder.Set(owned, true);
        EXPECT_EQ(deleted, 0);
        // Setting the same pointer again must not delete the object that the holder is about to
        // keep.
        holder.Set(owned, true);
        EXPECT_EQ(deleted, 0);
        EXPECT_EQ(static_cast<IVoid&>(holder).Get(), owned);
    }
    // Only the owned object has gone; borrowed still lives here.
    EXPECT_EQ(deleted, 1);
}

} // namespace
} // namespace Vantor::Core
