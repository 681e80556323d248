/*
 * Builds Objective-C classes at run time and disposes of them when the registry is destroyed.
 * FindOrCreateObjCClass does the central work under one lock: it looks up the full name, lets a
 * callback allocate and fill the class, then registers it. The helper and flipped view functions
 * supply just the name and that callback.
 */
#include "gui/osx/runtime/RuntimeClasses.h"

#include "foundation/System/files/CCodeModule.h"
#include "foundation/System/threads/CSynchronizedList.h"

#include <cstdio>

namespace Vantor::GUI {
namespace {

struct CClassRegistry {
    // The run time requires that no instance or subclass of these classes is left by then.
    ~CClassRegistry() { classes.Clear(objc_disposeClassPair); }

    /// Held while a class is built: the run time shows it to other threads before it is complete.
    System::CCriticalSection creationLock;
    System::CSynchronizedList<objc_class> classes;
};

CClassRegistry& GetRegistry() {
    static CClassRegistry registry;
    return registry;
}

BOOL AnswerYes(id, SEL) {
    return YES;
}

} // namespace

std::string GetObjCClassNamePrefix() {
    static const void* const address = System::CCodeModule().GetBaseAddress();
    char prefix[32];
    // A module at 0x10a000000 gives "0x10a000000_". The longest 64-bit address needs 20 characters
    // with its end mark, so 32 are enough.
    std::snprintf(prefix, sizeof prefix, "%p_", address);
    return prefix;
}

std::string MakeObjCClassName(const char* name) {
    return name ? GetObjCClassNamePrefix() + name : std::string();
}

std::string MakeObjCClassName(const char* stem, Class superclass) {
    return MakeObjCClassName(stem) + "_" + class_getName(superclass);
}

Class AllocateObjCClass(const char* name, const char* superclassName) {
    if (!name) return Nil;
    const Class superclass = objc_getClass(superclassName ? superclassName : "NSObject");
    // Also Nil when a class of that name exists already.
    return superclass ? objc_allocateClassPair(superclass, name, 0) : Nil;
}

bool RegisterObjCClass(Class cls) {
    if (!cls) return false;
    // Instance variables have to be added before this call; the run time refuses them afterwards.
    objc_registerClassPair(cls);
    GetRegistry().classes.Add(cls);
    return true;
}

Class FindOrCreateObjCClass(const std::string& name,
                            const std::function<Class(const char* name)>& create) {
    // Covers lookup and creation together. Otherwise two threads could both miss the class, and
    // the second would fail to allocate the same name.
    const Core::CAutoLock lock(GetRegistry().creationLock);
    if (const Class known = objc_getClass(name.c_str())) return known;
    const Class cls = create(name.c_str());
    RegisterObjCClass(cls);
    return cls;
}

Class GetHelperClass(const char* stem, void (*addMembers)(Class cls)) {
    return FindOrCreateObjCClass(MakeObjCClassName(stem), [&](const char* name) {
        const Class cls = AllocateObjCClass(name, nullptr);
        addMembers(cls);
        return cls;
    });
}

Class GetFlippedViewClass(Class viewClass) {
    const auto create = [&](const char* name) {
        const Class cls = AllocateObjCClass(name, class_getName(viewClass));
        AddMethod(cls, "isFlipped", AnswerYes);
        return cls;
    };
    return FindOrCreateObjCClass(MakeObjCClassName("OSXGUIUtils_Flipped", viewClass), create);
}

void Private::AddMethod(Class cls, SEL selector, IMP method,
                        std::initializer_list<const char*> types) {
    // The parts join to result, receiver and selector, then arguments: OnAction, a void method
    // with one object, becomes "v@:@".
    std::string encoding;
    for (const char* type : types)
        encoding += type;
    class_addMethod(cls, selector, method, encoding.c_str());
}

} // namespace Vantor::GUI
