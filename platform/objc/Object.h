#pragma once

#include <objc/runtime.h>

#include <atomic>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <new>
#include <type_traits>
#include <utility>
#include <vector>

// Every object of the layer, CoreFoundation's, Quartz's and AppKit's alike, is a C++ struct without
// virtual functions that starts with its class pointer; the reference count lies in front of it.
// Instance variables that classes made at run time add lie behind it.
//
// How a class is written:
//
//     struct NSButton : NSControl {
//         static constexpr const char* ClassName = "NSButton";
//         using Super = NSControl;
//         static platform::MethodList Methods();       // only when it answers messages of its own
//
//         void setTitle(NSString* title);
//     };
//
//     platform::MethodList NSButton::Methods() {
//         return {platform::Method<&NSButton::setTitle>("setTitle:")};
//     }
//     static const platform::Registered<NSButton> registered; // for objc_getClass("NSButton")
//
// Members need initialisers; constructor and destructor run at creation and after the last release.
// An overriding member function is listed again in its class's table; it reaches the inherited one
// by a plain call (NSControl::mouseDown(event)).
namespace platform {

struct MethodEntry {
    const char* selector;
    IMP implementation;
    bool ofClass;
};
using MethodList = std::vector<MethodEntry>;

// The root class, "NSObject".
struct Object : objc_object {
    static constexpr const char* ClassName = "NSObject";
    using Super = void;
    static MethodList Methods();

    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    static void* operator new(size_t) = delete;
    static void* operator new(size_t, void* place) { return place; }

    // An object equals itself only, unless its class knows better.
    bool isEqual(id other) const { return this == other; }
};

// All of these take null, and may be called on any thread.
id Retain(id object);
void Release(id object);
id Autorelease(id object);
bool IsKindOf(id object, Class cls);

namespace detail {

struct NativeClass {
    const char* name;
    Class superclass;
    size_t size;
    void (*construct)(void* place);
    void (*destroy)(id object);
    MethodList methods;
};
Class RegisterNativeClass(const NativeClass& native);

void* Allocate(Class cls, size_t size);
void Free(void* object);

struct NamedClass {
    NamedClass(const char* name, Class (*make)());
    const char* name;
    Class (*make)();
    const NamedClass* next;
};

template <auto Value>
struct Constant {};

template <class T>
constexpr bool HasOwnMethods() {
    if constexpr (std::is_void_v<typename T::Super>) {
        return true;
    } else if constexpr (requires { T::Super::Methods(); }) {
        return !std::is_same_v<Constant<&T::Methods>, Constant<&T::Super::Methods>>;
    } else {
        return requires {
            T::Methods();
        };
    }
}

// What crosses a message: BOOL is a signed char, everything else passes as it is.
template <class T>
using Abi = std::conditional_t<std::is_same_v<T, bool>, BOOL, T>;

template <auto Function>
struct Implementation;

template <class R, class C, class... A, R (C::*Function)(A...)>
struct Implementation<Function> {
    static Abi<R> Call(id self, SEL, Abi<A>... arguments) {
        return (static_cast<C*>(self)->*Function)(arguments...);
    }
};
template <class R, class C, class... A, R (C::*Function)(A...) const>
struct Implementation<Function> {
    static Abi<R> Call(id self, SEL, Abi<A>... arguments) {
        return (static_cast<const C*>(self)->*Function)(arguments...);
    }
};
template <class R, class C, class... A, R (*Function)(C*, A...)>
struct Implementation<Function> {
    static Abi<R> Call(id self, SEL, Abi<A>... arguments) {
        return Function(static_cast<C*>(self), arguments...);
    }
};

template <class... A>
inline constexpr bool StartsWithClass = false;
template <class... A>
inline constexpr bool StartsWithClass<Class, A...> = true;

template <auto Function>
struct ClassImplementation;

template <class R, class... A, R (*Function)(A...)>
requires(!StartsWithClass<A...>) struct ClassImplementation<Function> {
    static Abi<R> Call(id, SEL, Abi<A>... arguments) { return Function(arguments...); }
};
template <class R, class... A, R (*Function)(Class, A...)>
struct ClassImplementation<Function> {
    static Abi<R> Call(id self, SEL, Abi<A>... arguments) {
        return Function(reinterpret_cast<Class>(self), arguments...);
    }
};

} // namespace detail

// A row of a class's table: a member function, or a function that takes the receiver first.
template <auto Function>
MethodEntry Method(const char* selector) {
    return {selector, reinterpret_cast<IMP>(&detail::Implementation<Function>::Call), false};
}
// A message to the class itself: a function without receiver, or one that takes the Class first.
template <auto Function>
MethodEntry ClassMethod(const char* selector) {
    return {selector, reinterpret_cast<IMP>(&detail::ClassImplementation<Function>::Call), true};
}

template <class T>
Class ClassOf() {
    static_assert(std::is_base_of_v<objc_object, T> && !std::is_polymorphic_v<T>);
    static_assert(alignof(T) <= alignof(std::max_align_t));
    static const Class cls = [] {
        detail::NativeClass native{T::ClassName, nullptr, sizeof(T), nullptr, nullptr, {}};
        if constexpr (!std::is_void_v<typename T::Super>) {
            static_assert(std::is_base_of_v<typename T::Super, T>);
            native.superclass = ClassOf<typename T::Super>();
        }
        if constexpr (std::is_default_constructible_v<T>) {
            native.construct = [](void* place) { ::new (place) T(); };
        }
        native.destroy = [](id object) { static_cast<T*>(object)->~T(); };
        if constexpr (detail::HasOwnMethods<T>()) native.methods = T::Methods();
        return detail::RegisterNativeClass(native);
    }();
    return cls;
}

// Lets objc_getClass find a native class that nothing has used yet.
template <class T>
struct Registered : private detail::NamedClass {
    Registered() : NamedClass(T::ClassName, &ClassOf<T>) {}
};

// A new object with one reference.
template <class T, class... A>
T* Create(A&&... arguments) {
    void* place = detail::Allocate(ClassOf<T>(), sizeof(T));
    try {
        return ::new (place) T(std::forward<A>(arguments)...);
    } catch (...) {
        detail::Free(place);
        throw;
    }
}

// The object as a T, or null when it is of another kind.
template <class T>
T* Cast(id object) {
    return IsKindOf(object, ClassOf<T>()) ? static_cast<T*>(object) : nullptr;
}

// Holds one reference.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(T* object) : object_(object) { Retain(AsId(object)); }
    Ref(const Ref& other) : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    ~Ref() { Release(AsId(object_)); }

    // Takes over the reference that Create or a copying function gave.
    static Ref Adopt(T* object) {
        Ref ref;
        ref.object_ = object;
        return ref;
    }

    Ref& operator=(Ref other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    T* Get() const { return object_; }
    T* operator->() const { return object_; }
    operator T*() const { return object_; }

    // Hands the reference to the caller.
    T* Detach() { return std::exchange(object_, nullptr); }

private:
    // Works for types that are only declared, too.
    static id AsId(const volatile void* object) {
        return static_cast<id>(const_cast<void*>(object));
    }

    T* object_ = nullptr;
};

// A message that may be overridden, written once with its signature:
//
//     inline constexpr platform::Message<"drawRect:", void(NSRect)> drawRect;
//     drawRect(view, rect);
//
// A null receiver answers zero.
template <size_t N>
struct SelectorName {
    char text[N];
    consteval SelectorName(const char (&name)[N]) {
        for (size_t i = 0; i < N; ++i)
            text[i] = name[i];
    }
};

template <SelectorName Name, class Signature>
struct Message;

template <SelectorName Name, class R, class... A>
struct Message<Name, R(A...)> {
    static constexpr const char* Text() { return Name.text; }
    static SEL Selector() {
        static const SEL selector = sel_registerName(Name.text);
        return selector;
    }

    bool IsAnsweredBy(const objc_object* receiver) const {
        return receiver && class_respondsToSelector(receiver->isa, Selector());
    }

    R operator()(const objc_object* receiver, A... arguments) const {
        if (!receiver) return R();
        const IMP implementation = class_getMethodImplementation(receiver->isa, Selector());
        using Function = detail::Abi<R> (*)(id, SEL, detail::Abi<A>...);
        return static_cast<R>(reinterpret_cast<Function>(implementation)(const_cast<id>(receiver),
                                                                         Selector(), arguments...));
    }
};

} // namespace platform
