/*
 * Loads the plug-in module named by the first argument, opens an instance and its editor, and
 * returns from main with both still open. The destructor of the global session then makes a last
 * round of host calls during exit. A failed step on the way returns 1.
 */
#include <aeffectx.h>
#include <dlfcn.h>

#include <cstdlib>

// A host that still uses an instance and its editor while the process exits, from a global that is
// older than everything in the plug-in and so dies after it.
namespace {

struct CSession {
    ~CSession() {
        // Stays null if main gave up before an instance existed.
        if (!effect) return;
        float left[64] = {1}, right[64] = {1};
        float* buffers[] = {left, right};
        char text[256];
        void* chunk = nullptr;
        effect->setParameter(effect, 1, 0.7f);
        effect->processReplacing(effect, buffers, buffers, 64);
        effect->dispatcher(effect, effGetParamDisplay, 1, 0, text, 0);
        effect->dispatcher(effect, effGetProductString, 0, 0, text, 0);
        const VstIntPtr size = effect->dispatcher(effect, effGetChunk, 0, 0, &chunk, 0);
        // The chunk goes back to the same instance that supplied it, with the size just reported.
        effect->dispatcher(effect, effSetChunk, 0, size, chunk, 0);
        effect->dispatcher(effect, effEditIdle, 0, 0, nullptr, 0);
        effect->dispatcher(effect, effEditClose, 0, 0, nullptr, 0);
        // Must come last, as closing ends the life of the instance.
        effect->dispatcher(effect, effClose, 0, 0, nullptr, 0);
    }

    AEffect* effect = nullptr;
} session;

VstIntPtr AnswerVersion(AEffect*, VstInt32 opcode, VstInt32, VstIntPtr, void*, float) {
    return opcode == audioMasterVersion ? 2400 : 0;
}

} // namespace

int main(int, char** arguments) {
    void* const module = dlopen(arguments[1], RTLD_NOW | RTLD_LOCAL);
    if (!module) return 1;
    using Entry = AEffect*(audioMasterCallback);
    session.effect = reinterpret_cast<Entry*>(dlsym(module, "VSTPluginMain"))(AnswerVersion);
    if (!session.effect) return 1;

    // Taken away before the editor opens, so it has to open without an X display.
    unsetenv("DISPLAY");
    if (!session.effect->dispatcher(session.effect, effEditOpen, 0, 0, &session, 0)) return 1;
    session.effect->dispatcher(session.effect, effEditIdle, 0, 0, nullptr, 0);
    return 0;
}
