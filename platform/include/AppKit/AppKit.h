#pragma once

#include <AppKit/NSAlert.h>
#include <AppKit/NSApplication.h>
#include <AppKit/NSButton.h>
#include <AppKit/NSColor.h>
#include <AppKit/NSEvent.h>
#include <AppKit/NSOpenGL.h>
#include <AppKit/NSSavePanel.h>
#include <AppKit/NSTrackingArea.h>
#include <AppKit/NSWindow.h>
#include <Foundation/Foundation.h>
