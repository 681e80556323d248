#include "plugin_host/vst/VSTHost.h"

#include "foundation/Core/Numbers.h"
#include "foundation/System/files/CFilePath.h"
#include "plugin_host/vst/CVSTPluginAdapter.h"
#include "plugin_host/vst/Dispatch.h"

#include <algorithm>
#include <cstring>
#include <string_view>
#include <utility>

namespace Vantor::Audio::VSTHost {
namespace {

constexpr const char* kVendor = "Mireval Audio";
constexpr const char* kProduct = "Mireval Audio VST Host";
constexpr int kVendorVersion = 1000;
constexpr int kBlockSizeWithoutAdapter = 512;
constexpr std::string_view kSizeWindow = "sizeWindow";
constexpr std::string_view kAbilities[] = {kSizeWindow, "sendVstEvents", "sendVstMidiEvent",
                                           "shellCategory", "sendVstTimeInfo"};

/// A shell asks for it inside its entry function. Hosts restore several projects' instances at
/// once, each on a thread of its own.
thread_local int loadingShellPluginID = 0;

struct CReleaseModule {
    void operator()(System::ModuleHandle module) const { System::ReleaseModule(module); }
};
using Module = std::unique_ptr<CFBundle, CReleaseModule>;

AEffect* CreateEffect(const Module& module, int shellPluginID) {
    if (!module) return nullptr;
    System::ModuleFunction entry = System::GetModuleFunction(module.get(), "VSTPluginMain");
    if (!entry) entry = System::GetModuleFunction(module.get(), "main");
    if (!entry) return nullptr;

    const int outer = std::exchange(loadingShellPluginID, shellPluginID);
    AEffect* const effect =
        reinterpret_cast<AEffect* (*)(audioMasterCallback)>(entry)(HostCallback);
    loadingShellPluginID = outer;
    return effect;
}

std::string GetBundleName(const char* bundlePath) {
    return System::CFilePath(bundlePath).GetFileNameWithoutExtension();
}

VstIntPtr WriteText(void* buffer, const char* text, int size) {
    if (!buffer) return 0;
    std::strncpy(static_cast<char*>(buffer), text, size);
    return 1;
}

VstIntPtr AnswerCanDo(const char* ability, CVSTEditorAdapter* editor) {
    if (!ability) return 0;
    if (editor && ability == kSizeWindow) editor->SetPluginResizesItself(true);
    return std::ranges::count(kAbilities, ability);
}

void ReportToParam(CVSTPluginAdapter* adapter, VstInt32 opcode, int index) {
    auto* const param =
        adapter ? adapter->GetAudioProcessor().GetParameters().Find(index) : nullptr;
    if (!param) return;
    CVSTEditorAdapter* const editor = adapter->GetEditor();
    switch (opcode) {
    case audioMasterBeginEdit:
        return param->BeginCapture();
    case audioMasterAutomate:
        if (editor) editor->OnAutomated(*param);
        return param->OnAutomated();
    case audioMasterEndEdit:
        if (editor) editor->OnEditEnded();
        return param->EndCapture();
    }
}

} // namespace

std::unique_ptr<CVSTPluginAdapter> LoadVSTPlugin(const char* bundlePath, int shellPluginID) {
    Module module(System::LoadModule(bundlePath));
    AEffect* const effect = CreateEffect(module, shellPluginID);
    if (!effect) return nullptr;
    return std::make_unique<CVSTPluginAdapter>(*effect, module.release(),
                                               GetBundleName(bundlePath).c_str());
}

std::vector<CShellPlugin> ListShellPlugins(const char* bundlePath) {
    const Module module(System::LoadModule(bundlePath));
    AEffect* const effect = CreateEffect(module, 0);
    if (!effect) return {};

    std::vector<CShellPlugin> plugins;
    if (Dispatch(*effect, effGetPlugCategory) == kPlugCategShell) {
        for (VstIntPtr id = 0;;) {
            std::string name = AskText(*effect, effShellGetNextPlugin, 0, &id);
            if (id == 0) break;
            plugins.push_back({static_cast<int>(id), std::move(name)});
        }
    } else {
        Dispatch(*effect, effOpen);
        plugins.push_back({0, GetBundleName(bundlePath)});
    }
    Dispatch(*effect, effClose);
    return plugins;
}

VstIntPtr HostCallback(AEffect* effect, VstInt32 opcode, VstInt32 index, VstIntPtr value,
                       void* pointer, float) {
    CVSTPluginAdapter* const adapter = CVSTPluginAdapter::Of(effect);
    CVSTAudioProcessor* const processor = adapter ? &adapter->GetAudioProcessor() : nullptr;
    CVSTEditorAdapter* const editor = adapter ? adapter->GetEditor() : nullptr;
    switch (opcode) {
    case audioMasterAutomate:
    case audioMasterBeginEdit:
    case audioMasterEndEdit:
        ReportToParam(adapter, opcode, index);
        return 0;
    case audioMasterVersion:
        return kVstVersion;
    case audioMasterCurrentId:
        return loadingShellPluginID;
    case audioMasterGetTime:
        return processor ? reinterpret_cast<VstIntPtr>(processor->GetTimeInfo()) : 0;
    case audioMasterSizeWindow:
        if (!editor) return 1;
        editor->SetPluginResizesItself(true);
        editor->OnPluginSizeWindow({index, static_cast<int>(value)});
        return 1;
    case audioMasterGetSampleRate:
        return Core::TruncateToInt(static_cast<float>(
            processor ? processor->GetSampleRate() : CVSTAudioProcessor::kDefaultSampleRate));
    case audioMasterGetBlockSize:
        return processor ? processor->GetMaxBlockSize() : kBlockSizeWithoutAdapter;
    case audioMasterGetVendorString:
        return WriteText(pointer, kVendor, kVstMaxVendorStrLen);
    case audioMasterGetProductString:
        return WriteText(pointer, kProduct, kVstMaxProductStrLen);
    case audioMasterGetVendorVersion:
        return kVendorVersion;
    case audioMasterCanDo:
        return AnswerCanDo(static_cast<const char*>(pointer), editor);
    case audioMasterGetLanguage:
        return kVstLangEnglish;
    default:
        return 0;
    }
}

} // namespace Vantor::Audio::VSTHost
