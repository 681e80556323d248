#pragma once

#include <AppKit/NSApplication.h>
#include <AppKit/NSColor.h>
#include <AppKit/NSEvent.h>
#include <AppKit/NSTrackingArea.h>
#include <AppKit/NSWindow.h>
#include <Foundation/Foundation.h>
