#pragma once

#include <aeffectx.h>

#include <memory>
#include <string>
#include <vector>

// Plug-ins are loaded and listed on the thread of the user interface.
namespace Vantor::Audio::VSTHost {

class CVSTPluginAdapter;

/// Null when there is no plug-in to be had from the bundle. The ID chooses among those of a shell;
/// 0 gives the only one, or the shell's default.
std::unique_ptr<CVSTPluginAdapter> LoadVSTPlugin(const char* bundlePath, int shellPluginID);

struct CShellPlugin {
    int id;
    std::string name;
};

/// What a bundle offers: one entry with the ID 0 unless it is a shell, none when it cannot be
/// loaded.
std::vector<CShellPlugin> ListShellPlugins(const char* bundlePath);

/// Answers all hosted plug-ins, on whichever thread they call.
VstIntPtr HostCallback(AEffect* effect, VstInt32 opcode, VstInt32 index, VstIntPtr value,
                       void* pointer, float option);

} // namespace Vantor::Audio::VSTHost
