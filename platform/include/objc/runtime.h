#pragma once

#include <objc/objc.h>

#include <cstddef>
#include <cstdint>

// Classes and selectors may be made and looked up on any thread; an object's class and instance
// variables are for one thread at a time.

struct objc_ivar;
typedef const objc_ivar* Ivar;

SEL sel_registerName(const char* name);
const char* sel_getName(SEL selector);

// Null for an unknown name. The layer's own classes are found without having been used before.
Class objc_getClass(const char* name);

// Null when the name is taken. Methods and instance variables are added before the class is
// registered.
Class objc_allocateClassPair(Class superclass, const char* name, size_t extraBytes);
void objc_registerClassPair(Class cls);
// Its name is free again. Instances that are left still answer their messages.
void objc_disposeClassPair(Class cls);

const char* class_getName(Class cls);
Class class_getSuperclass(Class cls);
// NO when the class itself (not an ancestor) has a method for the selector: that one stays.
BOOL class_addMethod(Class cls, SEL selector, IMP implementation, const char* types);
// The alignment is given as a power of two.
BOOL class_addIvar(Class cls, const char* name, size_t size, uint8_t alignment, const char* types);
BOOL class_respondsToSelector(Class cls, SEL selector);
// Never null for a class: calling the answer for an unknown selector throws.
IMP class_getMethodImplementation(Class cls, SEL selector);
// One reference, all added instance variables zero. Null for a class that can only be made by its
// own functions.
id class_createInstance(Class cls, size_t extraBytes);

Class object_getClass(id object);
Class object_setClass(id object, Class cls);
const char* object_getClassName(id object);
// Instance variables of pointer size. An object without that variable answers null.
Ivar object_getInstanceVariable(id object, const char* name, void** value);
Ivar object_setInstanceVariable(id object, const char* name, void* value);
