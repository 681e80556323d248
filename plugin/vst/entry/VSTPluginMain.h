#pragma once

#include <aeffectx.h>

// What hosts look for in the plug-in's file: each call makes an independent instance, or null for a
// host that speaks no VST. Both names are the same function; hosts differ in which they ask for.
extern "C" {
__attribute__((visibility("default"))) AEffect* VSTPluginMain(audioMasterCallback host);
__attribute__((visibility("default"))) AEffect* main_macho(audioMasterCallback host);
}
