// A plug-in file whose effects are made by the test that loads it. Like most of Debian's, it
// exports nothing but "main".

#include <aeffectx.h>

#define EXPORTED extern "C" __attribute__((visibility("default")))

EXPORTED AEffect* (*relayEntry)(audioMasterCallback);
AEffect* (*relayEntry)(audioMasterCallback) = nullptr;

EXPORTED AEffect* Enter(audioMasterCallback host) asm("main");
AEffect* Enter(audioMasterCallback host) {
    return relayEntry ? relayEntry(host) : nullptr;
}
