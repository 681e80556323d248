#pragma once

#include <Foundation/NSGeometry.h>
#include <objc/runtime.h>

#include <functional>
#include <initializer_list>
#include <string>
#include <type_traits>

namespace Vantor::GUI {

// The toolkit derives its classes from the platform's while it runs. Their names begin with the
// address of the module, since a host may load several plug-ins that are built on it. Any thread.

std::string GetObjCClassNamePrefix();
std::string MakeObjCClassName(const char* name);
/// Without a superclass's name the class derives from NSObject.
Class AllocateObjCClass(const char* name, const char* superclassName);
/// The class is disposed of when the module goes. False for null.
bool RegisterObjCClass(Class cls);

/// The class of that full name. The first call has it allocated and filled, and registers it.
Class FindOrCreateObjCClass(const std::string& name,
                            const std::function<Class(const char* name)>& create);
/// The name of a class that is derived from several of the platform's.
std::string MakeObjCClassName(const char* stem, Class superclass);
/// A small class below NSObject, for a target, a delegate or an owner.
Class GetHelperClass(const char* stem, void (*addMembers)(Class cls));
/// Derived from the view class: the same with its origin at the top.
Class GetFlippedViewClass(Class viewClass);

namespace Private {

template <class T>
constexpr const char* GetTypeEncoding() {
    if (std::is_void_v<T>) return "v";
    if (std::is_same_v<T, BOOL>) return "c";
    if (std::is_same_v<T, bool>) return "B";
    if (std::is_same_v<T, NSInteger>) return "q";
    if (std::is_same_v<T, NSPoint>) return "{CGPoint=dd}";
    if (std::is_same_v<T, NSRect>) return "{CGRect={CGPoint=dd}{CGSize=dd}}";
    return std::is_same_v<T, id> ? "@" : "^v";
}

void AddMethod(Class cls, SEL selector, IMP method, std::initializer_list<const char*> types);

} // namespace Private

/// A selector that the class itself has already keeps its first method.
template <class Result, class... Arguments>
void AddMethod(Class cls, SEL selector, Result (*method)(id self, SEL selector, Arguments...)) {
    Private::AddMethod(
        cls, selector, reinterpret_cast<IMP>(method),
        {Private::GetTypeEncoding<Result>(), "@:", Private::GetTypeEncoding<Arguments>()...});
}

template <class Result, class... Arguments>
void AddMethod(Class cls, const char* name, Result (*method)(id self, SEL selector, Arguments...)) {
    AddMethod(cls, sel_registerName(name), method);
}

/// An instance variable by which an object of the platform finds the toolkit's object.
template <class T>
class TBackPointer {
public:
    constexpr explicit TBackPointer(const char* name) : name_(name) {}

    void AddTo(Class cls) const {
        constexpr int kAlignmentLog2 = 3;
        class_addIvar(cls, name_, sizeof(T*), kAlignmentLog2, "^v");
    }
    /// Null also for nil and for an object without the variable.
    T* Get(id object) const {
        void* value = nullptr;
        if (object) object_getInstanceVariable(object, name_, &value);
        return static_cast<T*>(value);
    }
    void Set(id object, T* value) const {
        if (object) object_setInstanceVariable(object, name_, value);
    }

private:
    const char* name_;
};

} // namespace Vantor::GUI
