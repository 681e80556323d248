// What the sanitizer may ignore in every test program.

// fontconfig loses one of its rules each time a process reads its settings, and Mesa is never shut
// down. Its libraries are first that of Debian 12, then those of Debian 13.
extern "C" __attribute__((visibility("default"))) const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:swrast_dri\nleak:libgallium\nleak:libGLX_mesa\n";
}

// The sanitizer takes a library's thread-local block that happens to lie 16 bytes into a page for
// one with a header, and its search for leaks crashes on the bounds that it reads there.
extern "C" __attribute__((visibility("default"))) const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

// Pango finds fonts on threads of its own, and hands them over, partly in a queue of GLib's, under
// locks that the thread sanitizer cannot see.
extern "C" __attribute__((visibility("default"))) const char* __tsan_default_suppressions() {
    return "race:libfontconfig\nrace:libpangoft2\nrace:g_queue_pop_tail\n";
}
