/*
 * Checks reference-counted items, the pointer that holds them, and vectors that store such
 * pointers or texts. A new item starts with one reference, which belongs to its maker; a holder
 * adds its own, and the last release deletes item and content. Shape makes that visible by
 * counting its destructions in a counter that outlives it.
 */
#include "foundation/Core/RefCountItem.h"

#include "foundation/Containers/ValueVector.h"
#include "foundation/Core/CCharString.h"

#include <gtest/gtest.h>

#include <thread>

namespace Vantor::Core {
namespace {

struct Shape {
    explicit Shape(std::atomic<int>& deleted) : deleted(deleted) {}
    ~Shape() { ++deleted; }
    std::atomic<int>& deleted;
};

template <class T>
T* Make(std::atomic<int>& deleted) {
    // The item takes over the Shape, and the caller must release the item once.
    return new T(new Shape(deleted));
}

using Item = RefCountItem<const Shape&, OwnedPtr<Shape>>;
using MTItem = MTRefCountItem<const Shape&, OwnedPtr<Shape>>;
using Pointer = RefCountItemPtr<const Shape&>;

TEST(RefCountItem, LivesAsLongAsItsLastHolder) {
    std::atomic<int> deleted = 0;
    Item* item = Make<Item>(deleted);
    EXPECT_EQ(item->GetRefCount(), 1);
    {
        Pointer pointer(*item);
        // Gives up the maker's reference, so that from here on the pointers alone keep the item
        // alive.
        item->Release();
        Pointer copy(pointer);
        EXPECT_EQ(item->GetRefCount(), 2);
        Pointer& self = copy;
        copy = self;
        EXPECT_EQ(item->GetRefCount(), 2);
        copy = Pointer();
        EXPECT_EQ(item->GetRefCount(), 1);
        // Assigns the item to its only holder. Releasing before adding the new reference would
        // delete it midway.
        pointer = *pointer;
        EXPECT_EQ(deleted, 0);
        EXPECT_EQ(&pointer->Get().deleted, &deleted);
    }
    EXPECT_EQ(deleted, 1);
}

TEST(RefCountItem, TextsAreNeverNull) {
    const RefCountItem<const char*, CCharString> item(static_cast<const char*>(nullptr));
    EXPECT_STREQ(item.Get(), "");
}

TEST(RefCountItemThreads, OneReleaseDeletes) {
    std::atomic<int> deleted = 0;
    IRefCountItem<const Shape&>* item = Make<MTItem>(deleted);
    const auto use = [item] {
        for (int i = 0; i < 10000; ++i) {
            item->AddRef();
            item->Release();
        }
        item->Release();
    };
    // Adds a reference for the second thread before it starts. Both threads then own one and drop
    // it last, so whichever finishes later deletes the item, once.
    item->AddRef();
    std::thread other(use);
    use();
    other.join();
    EXPECT_EQ(deleted, 1);
}

TEST(ValueVector, KeepsTexts) {
    Containers::ValueVector<const char*, CCharString> texts(3);
    texts.SetValue(0, "a");
    texts.SetValue(1, nullptr);
    EXPECT_STREQ(texts.GetValue(0), "a");
    // Null is stored as an empty text, and an element that was not set reads the same.
    EXPECT_STREQ(texts.GetValue(1), "");
    EXPECT_STREQ(texts.GetValue(2), "");
}

TEST(ValueVector, HoldsReferencesOnItems) {
    std::atomic<int> deleted = 0;
    Containers::ValueVector<IRefCountItem<const Shape&>&, Pointer> items(5);
    for (int i = 0; i < 5; ++i) {
        Item* item = Make<Item>(deleted);
        items.SetValue(i, *item);
        // Setting the same item again must not add a reference: after the maker's release the
        // count is 1.
        items.SetValue(i, *item);
        item->Release();
        EXPECT_EQ(item->GetRefCount(), 1);
    }
    // Replaces the last holder of item 4, which is deleted, while item 3 now has two.
    items.SetValue(4, items.GetValue(3));
    EXPECT_EQ(deleted, 1);
    EXPECT_EQ(items.GetValue(4).GetRefCount(), 2);
    // Growing must carry the references over without adding or losing one.
    items.SetCount(7);
    EXPECT_EQ(items.GetValue(4).GetRefCount(), 2);
    // Drops the four remaining items; with the one deleted before, that makes five.
    items.SetCount(0);
    EXPECT_EQ(deleted, 5);
}

} // namespace
} // namespace Vantor::Core
