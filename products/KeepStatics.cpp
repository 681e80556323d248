// Hosts close instances from the destructors of their own globals, and exit while sound is still
// processed. Both would meet what an instance shares with all others after it was destroyed. So a
// plug-in never destroys its static objects: the linker sends the compiler's requests for that
// here. Nothing is lost, since a plug-in stays loaded until the process ends.
extern "C" int __wrap___cxa_atexit(void (*)(void*), void*, void*) {
    return 0;
}
