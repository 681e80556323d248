#pragma once

// The types every message is made of.
struct objc_class;
struct objc_selector;

typedef objc_class* Class;

struct objc_object {
    Class isa;
};

typedef objc_object* id;
typedef const objc_selector* SEL;
typedef signed char BOOL;

// Cast it to the method's own signature, which starts with the receiver and the selector.
typedef void (*IMP)();

inline constexpr BOOL YES = 1;
inline constexpr BOOL NO = 0;
inline constexpr decltype(nullptr) nil = nullptr;
inline constexpr decltype(nullptr) Nil = nullptr;
