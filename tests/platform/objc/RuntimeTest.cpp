/*
 * Sends messages to a C++ class through the Objective-C runtime and changes classes while they are
 * in use. Shape lists its methods by selector, registered makes it findable by name, and the
 * Message constants below call it. Its constructors and destructor keep the count in living, which
 * the tests use to see when objects really die. As the count is shared, each test has to bring it
 * back to zero.
 */
#include "platform/objc/AutoreleasePool.h"
#include "platform/objc/Object.h"

#include <gtest/gtest.h>

namespace {

using platform::Message;
using platform::Method;

struct Rect {
    double x, y, width, height;
    bool operator==(const Rect&) const = default;
};

int living = 0;

struct Shape : platform::Object {
    static constexpr const char* ClassName = "TestShape";
    using Super = platform::Object;
    static platform::MethodList Methods() {
        return {Method<&Shape::frame>("frame"), Method<&Shape::setFrame>("setFrame:flipped:"),
                Method<&Shape::isFlipped>("isFlipped")};
    }

    Shape() { ++living; }
    explicit Shape(Rect frame) : frame_(frame) { ++living; }
    ~Shape() { --living; }

    Rect frame() const { return frame_; }
    void setFrame(Rect frame, bool flipped) {
        frame_ = frame;
        flipped_ = flipped;
    }
    bool isFlipped() const { return flipped_; }

    Rect frame_{};
    bool flipped_ = false;
};
const platform::Registered<Shape> registered;

constexpr Message<"frame", Rect()> frame;
constexpr Message<"setFrame:flipped:", void(Rect, bool)> setFrame;
constexpr Message<"isFlipped", bool()> isFlipped;

// Takes receiver and selector first, as an IMP gets them.
BOOL AlwaysFlipped(id, SEL) {
    return YES;
}

TEST(ObjcRuntime, SubclassesANativeClassWhileRunning) {
    const Class shape = objc_getClass("TestShape");
    ASSERT_TRUE(shape);
    const Class cls = objc_allocateClassPair(shape, "0x1TestShape_Sub", 0);
    // The name is already taken, though the first class is not registered yet.
    EXPECT_FALSE(objc_allocateClassPair(shape, "0x1TestShape_Sub", 0));
    // The alignment is given as a power of two: 3 means 8 bytes.
    EXPECT_TRUE(class_addIvar(cls, "member", sizeof(void*), 3, "^v"));
    EXPECT_TRUE(class_addMethod(cls, sel_registerName("isFlipped"),
                                reinterpret_cast<IMP>(&AlwaysFlipped), "c@:"));
    // The first call overrode the inherited method; a second for the same class does not replace
    // it.
    EXPECT_FALSE(class_addMethod(cls, sel_registerName("isFlipped"),
                                 reinterpret_cast<IMP>(&AlwaysFlipped), "c@:"));
    objc_registerClassPair(cls);

    const id object = class_createInstance(cls, 0);
    EXPECT_EQ(living, 1);
    // Not null at the start, so the null below shows that the lookup wrote to it.
    void* value = this;
    EXPECT_TRUE(object_getInstanceVariable(object, "member", &value));
    EXPECT_EQ(value, nullptr);
    object_setInstanceVariable(object, "member", this);
    const Rect rect{1.5, -2, 300, 4};
    // Stores false, yet isFlipped answers true below, since the subclass method does not look at
    // flipped_.
    setFrame(object, rect, false);
    EXPECT_EQ(frame(object), rect);
    EXPECT_TRUE(isFlipped(object));
    object_getInstanceVariable(object, "member", &value);
    EXPECT_EQ(value, this);

    // An object that was made without the variable keeps clear of it.
    const id plain = platform::Create<Shape>(rect);
    EXPECT_EQ(object_setClass(plain, cls), shape);
    EXPECT_TRUE(isFlipped(plain));
    EXPECT_FALSE(object_setInstanceVariable(plain, "member", this));
    EXPECT_FALSE(object_getInstanceVariable(plain, "member", &value));
    // The failed lookup has cleared the pointer that value held from object.
    EXPECT_EQ(value, nullptr);
    object_setClass(plain, shape);
    EXPECT_FALSE(isFlipped(plain));

    platform::Release(plain);
    // The name is gone at once, but object still belongs to the class and has to be destroyed
    // properly later.
    objc_disposeClassPair(cls);
    EXPECT_FALSE(objc_getClass("0x1TestShape_Sub"));
    // One that still waits somewhere, in a run loop or a pool, goes later.
    platform::Release(object);
    EXPECT_EQ(living, 0);
}

TEST(ObjcRuntime, NilAnswersZeroAndUnknownMessagesThrow) {
    EXPECT_EQ(frame(nullptr), Rect());
    EXPECT_FALSE(isFlipped(nullptr));
    const auto object = platform::Ref<Shape>::Adopt(platform::Create<Shape>());
    constexpr Message<"unheardOf", void()> unheardOf;
    EXPECT_FALSE(unheardOf.IsAnsweredBy(object));
    EXPECT_THROW(unheardOf(object), std::logic_error);
}

TEST(ObjcRuntime, ClassesAreObjects) {
    constexpr Message<"new", id()> create;
    constexpr Message<"class", Class()> classOf;
    constexpr Message<"release", void()> release;
    const Class shape = objc_getClass("TestShape");
    const id object = create(reinterpret_cast<id>(shape));
    EXPECT_EQ(living, 1);
    EXPECT_EQ(classOf(object), shape);
    EXPECT_STREQ(object_getClassName(reinterpret_cast<id>(shape)), "TestShape");
    release(object);
    EXPECT_EQ(living, 0);
}

TEST(ObjcRuntime, PoolsNestAndEndTogether) {
    const id pools = reinterpret_cast<id>(objc_getClass("NSAutoreleasePool"));
    constexpr Message<"new", id()> create;
    const id outer = create(pools);
    platform::Autorelease(platform::Create<Shape>());
    const id inner = create(pools);
    platform::Autorelease(platform::Create<Shape>());
    // Ends only the second shape; the first still waits in outer.
    platform::Release(inner);
    EXPECT_EQ(living, 1);
    const id forgotten = create(pools);
    platform::Autorelease(platform::Create<Shape>());
    // Ends the forgotten pool above it too, so both remaining shapes go.
    platform::Release(outer);
    EXPECT_EQ(living, 0);
    platform::Release(forgotten);
}

} // namespace
