#include "tests/plugin_host/TestPlugin.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>

namespace {

CTestPlugins* installed = nullptr;

CTestEffect& Of(AEffect* effect) {
    return *static_cast<CTestEffect*>(effect);
}

VstIntPtr Write(void* buffer, const std::string& text) {
    std::strcpy(static_cast<char*>(buffer), text.c_str());
    return 1;
}

} // namespace

CTestEffect::CTestEffect(const CPluginTraits& wanted, audioMasterCallback callback)
    : AEffect{}, traits(wanted), host(callback),
      late_(wanted.outputs, std::vector<float>(wanted.latency + 1)) {
    magic = kEffectMagic;
    numPrograms = 2;
    numParams = traits.params;
    numInputs = traits.inputs;
    numOutputs = traits.outputs;
    flags = traits.flags;
    initialDelay = traits.latency;
    uniqueID = traits.shellIDs.empty() ? traits.id : CallHost(audioMasterCurrentId);
    dispatcher = [](AEffect* self, int opcode, int index, VstIntPtr value, void* pointer, float) {
        return Of(self).Answer(opcode, index, value, pointer);
    };
    setParameter = [](AEffect* self, int index, float value) { Of(self).values.at(index) = value; };
    getParameter = [](AEffect* self, int index) { return Of(self).values.at(index).load(); };
    processReplacing = [](AEffect* self, float** inputs, float** outputs, int length) {
        Of(self).Process(inputs, outputs, length);
    };
}

VstIntPtr CTestEffect::CallHost(int opcode, int index, VstIntPtr value, const void* pointer) {
    return host(this, opcode, index, value, const_cast<void*>(pointer), 0);
}

void CTestEffect::Automate(int index, float value) {
    values[index] = value;
    CallHost(audioMasterAutomate, index);
}

void CTestEffect::Drag(int index, std::initializer_list<float> steps) {
    CallHost(audioMasterBeginEdit, index);
    for (const float value : steps)
        Automate(index, value);
    CallHost(audioMasterEndEdit, index);
}

int CTestEffect::Count(int opcode) const {
    return std::ranges::count(requests, opcode, &std::pair<int, VstIntPtr>::first);
}

VstIntPtr CTestEffect::Answer(int opcode, int index, VstIntPtr value, void* pointer) {
    if (opcode == effProcessEvents) {
        const auto* const events = static_cast<VstEvents*>(pointer);
        VstEvent* const* const list = events->events;
        for (int i = 0; recordsBlocks && i < events->numEvents; ++i)
            eventOffsets_.push_back(list[i]->deltaFrames);
        return 1;
    }
    requests.emplace_back(opcode, opcode == effSetChunk ? index : value);
    if (traits.onRequest) traits.onRequest(*this, opcode);
    switch (opcode) {
    case effOpen:
        return isOpen = true;
    case effClose:
        EXPECT_FALSE(isResumed || isEditorOpen);
        return isOpen = false;
    case effMainsChanged:
        return isResumed = value;
    case effEditOpen:
    case effEditClose:
        return isEditorOpen = opcode == effEditOpen;
    case effEditGetRect:
        *static_cast<ERect**>(pointer) = &rect;
        return 1;
    case effSetProgram:
        program = static_cast<int>(value);
        for (auto& param : values)
            param = program == 0 ? 0.5f : 1.0f;
        return 0;
    case effGetProgram:
        return program;
    case effSetProgramName:
        programName = static_cast<char*>(pointer);
        return 0;
    case effGetProgramName:
        return Write(pointer, programName);
    case effGetProgramNameIndexed:
        return Write(pointer, index == program ? programName : "Program " + std::to_string(index));
    case effGetParamName:
        return Write(pointer, std::array{"Gain", "Time", "Tone"}.at(index));
    case effGetParamLabel:
        return Write(pointer, "%");
    case effGetParamDisplay:
        return Write(pointer, std::to_string(static_cast<int>(values.at(index) * 100)));
    case effGetChunk:
        *static_cast<void**>(pointer) = chunk.empty() ? nullptr : chunk.data();
        return std::ssize(chunk);
    case effSetChunk:
        EXPECT_EQ(static_cast<char*>(pointer)[value], '\0') << "some read it as a text";
        chunk.assign(static_cast<char*>(pointer), value);
        std::fill_n(static_cast<char*>(pointer), value, '\0'); // some take it apart while reading
        return 1;
    case effGetEffectName:
        return Write(pointer, traits.name);
    case effGetOutputProperties:
        return Write(static_cast<VstPinProperties*>(pointer)->label, "Wet");
    case effGetPlugCategory:
        return traits.shellIDs.empty() || uniqueID ? traits.category : kPlugCategShell;
    case effShellGetNextPlugin:
        if (nextShellPlugin_ == traits.shellIDs.size()) return 0;
        Write(pointer, "Part " + std::to_string(nextShellPlugin_));
        return traits.shellIDs[nextShellPlugin_++];
    case effSetSpeakerArrangement:
        for (const auto* side : {reinterpret_cast<VstSpeakerArrangement*>(value),
                                 static_cast<VstSpeakerArrangement*>(pointer)}) {
            const VstSpeakerProperties* const speakers = side->speakers;
            for (int i = 0; i < side->numChannels; ++i)
                EXPECT_EQ(speakers[i].type, kSpeakerUndefined);
            arrangements.push_back({side->type, side->numChannels});
        }
        return 1;
    case effCanDo:
        return traits.hasOwnBypass && std::strcmp(static_cast<char*>(pointer), "bypass") == 0;
    default:
        return 0;
    }
}

void CTestEffect::Process(float** inputs, float** outputs, int length) {
    if (recordsBlocks) {
        const auto* const time = reinterpret_cast<VstTimeInfo*>(CallHost(audioMasterGetTime));
        blocks.push_back({length, std::exchange(eventOffsets_, {}), *time});
    }
    for (int channel = 0; channel < numOutputs; ++channel) {
        std::vector<float>& late = late_[channel];
        for (int i = 0; i < length; ++i) {
            late.back() = channel < numInputs ? inputs[channel][i] : 0;
            outputs[channel][i] = late.front() * values[0];
            std::shift_left(late.begin(), late.end(), 1);
        }
    }
}

CTestPlugins::CTestPlugins() : module_(dlopen(RELAY_MODULE, RTLD_NOW | RTLD_LOCAL)) {
    installed = this;
    *static_cast<AEffect* (**)(audioMasterCallback)>(dlsym(module_, "relayEntry")) =
        [](audioMasterCallback host) -> AEffect* {
        return &installed->effects.emplace_back(installed->traits, host);
    };
    Install("Echo");
    Install("Other");
}

CTestPlugins::~CTestPlugins() {
    EXPECT_EQ(CountOpen(), 0);
    dlclose(module_);
}

std::string CTestPlugins::GetBundle(const char* name) const {
    return (folder / name).string() + ".vst";
}

void CTestPlugins::Install(const char* name) const {
    std::filesystem::create_symlink(RELAY_MODULE, (folder / name).string() + ".so");
}

void CTestPlugins::Uninstall(const char* name) const {
    std::filesystem::remove((folder / name).string() + ".so");
}

int CTestPlugins::CountOpen() const {
    return std::ranges::count(effects, true, &CTestEffect::isOpen);
}
