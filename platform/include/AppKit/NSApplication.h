#pragma once

#include <CoreFoundation/CFRunLoop.h>
#include <objc/objc.h>

// Makes AppKit usable in a program that was not written for it. Any thread, any number of times.
BOOL NSApplicationLoad();

// The application object, once AppKit has been loaded.
extern id NSApp;

// The modes in which the run loop turns during a modal run and while a control or a menu follows
// the mouse.
inline const CFStringRef NSModalPanelRunLoopMode = CFSTR("NSModalPanelRunLoopMode");
inline const CFStringRef NSEventTrackingRunLoopMode = CFSTR("NSEventTrackingRunLoopMode");
