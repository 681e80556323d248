// What the sanitizer may ignore in every test program: fontconfig loses one of its rules each time
// a process reads its settings.
extern "C" __attribute__((visibility("default"))) const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n";
}
