#include <dlfcn.h>

#include <cstddef>

// A host that has none of the libraries of a plug-in itself: loads it, lets it show a window,
// unloads it, and does the same again.
int main(int, char** arguments) {
    for (int time = 0; time < 2; ++time) {
        void* const module = dlopen(arguments[1], RTLD_NOW | RTLD_LOCAL);
        if (!module) return 1;
        reinterpret_cast<size_t (*)()>(dlsym(module, "OpenWindow"))();
        dlclose(module);
    }
}
