/*
 * Puts views of a class built with the Objective-C run time's functions through painting, clicks
 * and release. The fixture allocates the class and adds its methods, but each test registers it,
 * because instance variables can be added only before that. The methods are plain functions
 * without access to the fixture, so they note their calls in the global events, which the
 * constructor clears. All but DrawRect and IsOpaque note the call and then pass it on through
 * SendSuper.
 */
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

// Views and windows of classes that are made while the program runs, by nothing but the run time's
// own functions: the way the editor makes all of its own.
namespace {

using platform::Ref;
using ::testing::ElementsAre;

std::vector<std::string> events;

// Looks the method up from the given class, so the object's own override is passed by. The cast
// takes its signature from the arguments, whose types must therefore be exactly the method's.
template <class R, class... A>
R SendSuper(id self, Class superclass, const char* name, A... arguments) {
    const IMP method = class_getMethodImplementation(superclass, sel_registerName(name));
    return reinterpret_cast<R (*)(id, SEL, A...)>(method)(self, sel_registerName(name),
                                                          arguments...);
}

void Dealloc(id self, SEL) {
    void* owner = nullptr;
    // Read before the superclass's dealloc, which ends the object. Without such a variable, owner
    // stays null.
    object_getInstanceVariable(self, "owner", &owner);
    events.push_back(owner ? "dealloc with owner" : "dealloc");
    SendSuper<void>(self, class_getSuperclass(object_getClass(self)), "dealloc");
}

id HitTest(id self, SEL, NSPoint point) {
    events.push_back("hit " + std::to_string(int(point.x)) + " " + std::to_string(int(point.y)));
    return SendSuper<id>(self, class_getSuperclass(object_getClass(self)), "hitTest:", point);
}

void DrawRect(id, SEL, NSRect dirty) {
    events.push_back("draw " + std::to_string(int(dirty.size.width)));
}

BOOL IsOpaque(id self, SEL) {
    return !SendSuper<BOOL>(self, class_getSuperclass(object_getClass(self)), "isOpaque");
}

template <class Function>
void Add(Class cls, const char* name, Function function) {
    class_addMethod(cls, sel_registerName(name), reinterpret_cast<IMP>(function), nullptr);
}

struct RuntimeClassTest : ::testing::Test {
    RuntimeClassTest() {
        events.clear();
        Add(cls, "dealloc", &Dealloc);
        Add(cls, "hitTest:", &HitTest);
        Add(cls, "drawRect:", &DrawRect);
        Add(cls, "isOpaque", &IsOpaque);
    }
    // The window still lives here, so a test must have got rid of its view: a class may have no
    // instances when it is disposed of.
    ~RuntimeClassTest() override { objc_disposeClassPair(cls); }

    const Ref<NSWindow> window = MakeTestWindow();
    const Class cls = objc_allocateClassPair(objc_getClass("NSView"), "0x55_Widget_NSView", 0);
};

TEST_F(RuntimeClassTest, PaintsAndIsHitAndGoesWithItsSuperview) {
    // The alignment is an exponent: 3 means 2 to the power of 3, or 8 bytes.
    class_addIvar(cls, "owner", 8, 3, "^v");
    objc_registerClassPair(cls);
    const id view = class_createInstance(cls, 0);
    SendSuper<id>(view, cls, "initWithFrame:", NSMakeRect(10, 10, 30, 20));
    object_setInstanceVariable(view, "owner", this);
    SendSuper<void>(window->contentView(), object_getClass(window->contentView()),
                    "addSubview:", view);
    // From here on the superview alone keeps the view.
    platform::Release(view);
    platform::testing::Turn();
    platform::testing::Click(window, {15, 12});
    platform::testing::Turn();
    // The point comes in the superview's coordinates, hence 15 12 and not 5 2, and the release
    // causes no second hit test.
    EXPECT_THAT(events, ElementsAre("draw 30", "hit 15 12"));
    events.clear();

    // Inside its own message, and nobody else holds it.
    static_cast<NSView*>(view)->removeFromSuperview();
    EXPECT_THAT(events, ElementsAre("dealloc with owner"));
}

TEST_F(RuntimeClassTest, TakesOverALiveViewAndGivesItBack) {
    objc_registerClassPair(cls);
    NSView* const foreign = platform::Create<NSView>();
    foreign->initWithFrame({{0, 0}, {50, 50}});
    window->contentView()->addSubview(foreign);
    platform::Release(foreign);
    // The new class adds no instance variables, so the live object's memory fits it.
    const Class former = object_setClass(foreign, cls);
    platform::testing::Click(window, {5, 5});
    platform::testing::Turn();
    object_setClass(foreign, former);
    platform::testing::Click(window, {5, 5});
    platform::testing::Turn();
    EXPECT_THAT(events, ElementsAre("hit 5 5", "draw 50"));
    // Taken over once more, so that its dealloc is noted.
    object_setClass(foreign, cls);
    foreign->removeFromSuperview();
    EXPECT_EQ(events.back(), "dealloc");
}

} // namespace
