#include "platform/objc/Object.h"

#include <algorithm>
#include <cassert>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <memory>
#include <mutex>
#include <shared_mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

struct objc_selector {
    std::string name;
};

struct objc_ivar {
    std::string name;
    size_t offset;
    size_t size;
};

struct objc_class : objc_object {
    std::string name;
    Class superclass = nullptr;
    size_t instanceSize = 0;
    std::unordered_map<SEL, IMP> methods;
    std::vector<std::unique_ptr<const objc_ivar>> variables;
    void (*construct)(void*) = nullptr;
    void (*destroy)(id) = nullptr;
    std::unique_ptr<objc_class> metaclass;
};

namespace {

// Constructed before and destroyed after everything else in the module: classes and selectors are
// used by the constructors and destructors of other globals.
struct Registry {
    std::shared_mutex mutex;
    std::unordered_map<std::string_view, std::unique_ptr<objc_class>> classes;
    std::vector<std::unique_ptr<objc_class>> disposed;
    std::unordered_map<std::string_view, std::unique_ptr<const objc_selector>> selectors;
};
__attribute__((init_priority(101))) Registry registry;

constinit const platform::detail::NamedClass* namedClasses = nullptr;

// Lies in front of every object.
struct alignas(std::max_align_t) Header {
    Class cls;
    std::atomic<int32_t> references;
    uint32_t size;
};

// Keeps an object from being freed twice when its dealloc retains and releases it.
constexpr int32_t kDeallocating = 1 << 30;

Header& HeaderOf(const void* object) {
    return *(static_cast<Header*>(const_cast<void*>(object)) - 1);
}

const objc_ivar* FindVariable(Class cls, std::string_view name) {
    for (; cls; cls = cls->superclass) {
        for (const auto& variable : cls->variables) {
            if (variable->name == name) return variable.get();
        }
    }
    return nullptr;
}

// The variable's place in the object. None in an object that was created without it and whose class
// was changed later.
void* PlaceOf(id object, const objc_ivar* variable) {
    if (!variable || variable->offset + variable->size > HeaderOf(object).size) return nullptr;
    return reinterpret_cast<char*>(object) + variable->offset;
}

IMP FindMethod(Class cls, SEL selector) {
    const std::shared_lock lock(registry.mutex);
    for (; cls; cls = cls->superclass) {
        const auto found = cls->methods.find(selector);
        if (found != cls->methods.end()) return found->second;
    }
    return nullptr;
}

void UnknownSelector(id receiver, SEL selector) {
    throw std::logic_error(std::string(object_getClassName(receiver)) +
                           " does not answer the message " + sel_getName(selector));
}

std::unique_ptr<objc_class> MakeClassPair(const char* name, Class superclass) {
    auto metaclass = std::make_unique<objc_class>();
    metaclass->name = name;
    auto cls = std::make_unique<objc_class>();
    cls->name = name;
    cls->isa = metaclass.get();
    if (superclass) {
        cls->superclass = superclass;
        cls->instanceSize = superclass->instanceSize;
        cls->construct = superclass->construct;
        cls->destroy = superclass->destroy;
        metaclass->superclass = superclass->isa;
    } else {
        // Classes answer the root class's messages as any other object does.
        metaclass->superclass = cls.get();
    }
    metaclass->isa = superclass ? superclass->isa->isa : metaclass.get();
    cls->metaclass = std::move(metaclass);
    return cls;
}

Class Insert(std::unique_ptr<objc_class> cls) {
    const std::unique_lock lock(registry.mutex);
    const auto [place, added] = registry.classes.try_emplace(cls->name, nullptr);
    if (!added) return nullptr;
    place->second = std::move(cls);
    return place->second.get();
}

Class FindClass(std::string_view name) {
    const std::shared_lock lock(registry.mutex);
    const auto found = registry.classes.find(name);
    return found != registry.classes.end() ? found->second.get() : nullptr;
}

} // namespace

namespace platform {

Object::Object() : objc_object{HeaderOf(this).cls} {}

id Retain(id object) {
    if (object) HeaderOf(object).references.fetch_add(1, std::memory_order_relaxed);
    return object;
}

void Release(id object) {
    if (!object) return;
    std::atomic<int32_t>& references = HeaderOf(object).references;
    if (references.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    references.store(kDeallocating, std::memory_order_relaxed);
    static constexpr Message<"dealloc", void()> dealloc;
    dealloc(object);
}

bool IsKindOf(id object, Class cls) {
    if (!object) return false;
    for (Class own = object->isa; own; own = own->superclass) {
        if (own == cls) return true;
    }
    return false;
}

namespace detail {

Class RegisterNativeClass(const NativeClass& native) {
    auto cls = MakeClassPair(native.name, native.superclass);
    cls->instanceSize = native.size;
    cls->construct = native.construct;
    cls->destroy = native.destroy;
    for (const MethodEntry& method : native.methods) {
        auto& methods = method.ofClass ? cls->isa->methods : cls->methods;
        methods.emplace(sel_registerName(method.selector), method.implementation);
    }
    const Class registered = Insert(std::move(cls));
    // A class that forgot its own ClassName would pass for its superclass.
    if (!registered) throw std::logic_error(std::string("two classes are called ") + native.name);
    return registered;
}

void* Allocate(Class cls, size_t size) {
    void* memory = std::calloc(1, sizeof(Header) + size);
    if (!memory) throw std::bad_alloc();
    return new (memory) Header{cls, 1, static_cast<uint32_t>(size)} + 1;
}

void Free(void* object) {
    std::free(&HeaderOf(object));
}

NamedClass::NamedClass(const char* name, Class (*make)())
    : name(name), make(make), next(std::exchange(namedClasses, this)) {}

} // namespace detail

namespace {

id Init(Object* self) {
    return self;
}
void Dealloc(Object* self) {
    self->isa->destroy(self);
    detail::Free(self);
}
id RetainMessage(Object* self) {
    return Retain(self);
}
void ReleaseMessage(Object* self) {
    Release(self);
}
id AutoreleaseMessage(Object* self) {
    return Autorelease(self);
}
Class ClassMessage(Object* self) {
    return self->isa;
}
Class SuperclassMessage(Object* self) {
    return self->isa->superclass;
}
bool IsKindOfClass(Object* self, Class cls) {
    return IsKindOf(self, cls);
}
bool IsMemberOfClass(Object* self, Class cls) {
    return self->isa == cls;
}
bool RespondsToSelector(Object* self, SEL selector) {
    return class_respondsToSelector(self->isa, selector);
}
id PerformSelector(Object* self, SEL selector) {
    const IMP method = class_getMethodImplementation(self->isa, selector);
    return reinterpret_cast<id (*)(id, SEL)>(method)(self, selector);
}
id PerformSelectorWithObject(Object* self, SEL selector, id argument) {
    const IMP method = class_getMethodImplementation(self->isa, selector);
    return reinterpret_cast<id (*)(id, SEL, id)>(method)(self, selector, argument);
}

id Alloc(Class cls) {
    return class_createInstance(cls, 0);
}
id New(Class cls) {
    static constexpr Message<"init", id()> init;
    return init(Alloc(cls));
}
Class ClassOfClass(Class cls) {
    return cls;
}
Class SuperclassOfClass(Class cls) {
    return cls->superclass;
}
// Classes are not counted.
id KeepClass(Class cls) {
    return cls;
}
void ReleaseClass(Class) {}

} // namespace

MethodList Object::Methods() {
    return {
        Method<&Init>("init"),
        Method<&Dealloc>("dealloc"),
        Method<&RetainMessage>("retain"),
        Method<&ReleaseMessage>("release"),
        Method<&AutoreleaseMessage>("autorelease"),
        Method<&ClassMessage>("class"),
        Method<&SuperclassMessage>("superclass"),
        Method<&IsKindOfClass>("isKindOfClass:"),
        Method<&IsMemberOfClass>("isMemberOfClass:"),
        Method<&RespondsToSelector>("respondsToSelector:"),
        Method<&PerformSelector>("performSelector:"),
        Method<&PerformSelectorWithObject>("performSelector:withObject:"),
        Method<&Object::isEqual>("isEqual:"),
        ClassMethod<&Alloc>("alloc"),
        ClassMethod<&New>("new"),
        ClassMethod<&ClassOfClass>("class"),
        ClassMethod<&SuperclassOfClass>("superclass"),
        ClassMethod<&KeepClass>("retain"),
        ClassMethod<&ReleaseClass>("release"),
        ClassMethod<&KeepClass>("autorelease"),
    };
}
static const Registered<Object> registered;

} // namespace platform

SEL sel_registerName(const char* name) {
    {
        const std::shared_lock lock(registry.mutex);
        const auto found = registry.selectors.find(name);
        if (found != registry.selectors.end()) return found->second.get();
    }
    auto selector = std::make_unique<const objc_selector>(name);
    const std::unique_lock lock(registry.mutex);
    const std::string_view key = selector->name;
    return registry.selectors.try_emplace(key, std::move(selector)).first->second.get();
}

const char* sel_getName(SEL selector) {
    return selector ? selector->name.c_str() : "<null selector>";
}

Class objc_getClass(const char* name) {
    if (!name) return nullptr;
    if (const Class known = FindClass(name)) return known;
    for (const auto* named = namedClasses; named; named = named->next) {
        if (std::string_view(named->name) == name) return named->make();
    }
    return nullptr;
}

Class objc_allocateClassPair(Class superclass, const char* name, size_t) {
    if (objc_getClass(name)) return nullptr;
    return Insert(MakeClassPair(name, superclass));
}

void objc_registerClassPair(Class) {}

void objc_disposeClassPair(Class cls) {
    if (!cls) return;
    const std::unique_lock lock(registry.mutex);
    // A call that waits in a run loop or an autorelease pool may still hold an instance.
    auto node = registry.classes.extract(cls->name);
    if (node) registry.disposed.push_back(std::move(node.mapped()));
}

const char* class_getName(Class cls) {
    return cls ? cls->name.c_str() : "nil";
}

Class class_getSuperclass(Class cls) {
    return cls ? cls->superclass : nullptr;
}

BOOL class_addMethod(Class cls, SEL selector, IMP implementation, const char*) {
    if (!cls || !selector || !implementation) return NO;
    const std::unique_lock lock(registry.mutex);
    return cls->methods.emplace(selector, implementation).second;
}

BOOL class_addIvar(Class cls, const char* name, size_t size, uint8_t alignment, const char*) {
    if (!cls || !name || FindVariable(cls, name)) return NO;
    const size_t mask = (size_t(1) << alignment) - 1;
    const size_t offset = (cls->instanceSize + mask) & ~mask;
    cls->variables.push_back(std::make_unique<const objc_ivar>(name, offset, size));
    cls->instanceSize = offset + size;
    return YES;
}

BOOL class_respondsToSelector(Class cls, SEL selector) {
    return FindMethod(cls, selector) != nullptr;
}

IMP class_getMethodImplementation(Class cls, SEL selector) {
    if (!cls || !selector) return nullptr;
    const IMP found = FindMethod(cls, selector);
    return found ? found : reinterpret_cast<IMP>(&UnknownSelector);
}

id class_createInstance(Class cls, size_t extraBytes) {
    if (!cls || !cls->construct) return nullptr;
    void* place = platform::detail::Allocate(cls, cls->instanceSize + extraBytes);
    cls->construct(place);
    return static_cast<id>(place);
}

Class object_getClass(id object) {
    return object ? object->isa : nullptr;
}

Class object_setClass(id object, Class cls) {
    return object ? std::exchange(object->isa, cls) : nullptr;
}

const char* object_getClassName(id object) {
    return class_getName(object_getClass(object));
}

Ivar object_getInstanceVariable(id object, const char* name, void** value) {
    const objc_ivar* variable = object && name ? FindVariable(object->isa, name) : nullptr;
    const void* place = variable ? PlaceOf(object, variable) : nullptr;
    if (value) {
        *value = nullptr;
        if (place) std::memcpy(value, place, sizeof(void*));
    }
    return place ? variable : nullptr;
}

Ivar object_setInstanceVariable(id object, const char* name, void* value) {
    const objc_ivar* variable = object && name ? FindVariable(object->isa, name) : nullptr;
    void* place = variable ? PlaceOf(object, variable) : nullptr;
    if (!place) return nullptr;
    std::memcpy(place, &value, sizeof(void*));
    return variable;
}
