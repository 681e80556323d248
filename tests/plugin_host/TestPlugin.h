#pragma once

#include "tests/TemporaryFolder.h"

#include <aeffectx.h>

#include <array>
#include <atomic>
#include <deque>
#include <functional>
#include <string>
#include <vector>

/// What the next test plug-in is like.
struct CPluginTraits {
    std::string name = "Echo";
    int id = 1000;
    int params = 3; // at most
    int inputs = 2;
    int outputs = 2;
    int latency = 0;
    int category = kPlugCategEffect;
    int flags = effFlagsHasEditor;
    bool hasOwnBypass = false;
    std::vector<int> shellIDs;
    std::function<void(struct CTestEffect&, int opcode)> onRequest;
};

/// Multiplies its inputs by its first parameter, late by its latency. Its second program has other
/// values than its first.
struct CTestEffect : AEffect {
    static constexpr int kParams = 3;
    /// One call of processReplacing.
    struct CBlock {
        int length;
        std::vector<int> eventOffsets;
        VstTimeInfo time;
    };

    CTestEffect(const CPluginTraits& traits, audioMasterCallback host);

    VstIntPtr CallHost(int opcode, int index = 0, VstIntPtr value = 0,
                       const void* pointer = nullptr);
    /// As the user of its editor does.
    void Automate(int index, float value);
    void Drag(int index, std::initializer_list<float> values);
    int Count(int opcode) const;

    CPluginTraits traits;
    const audioMasterCallback host;
    std::array<std::atomic<float>, kParams> values{0.5f, 0.5f, 0.5f};
    int program = 0;
    std::string programName = "First";
    std::string chunk;
    ERect rect{0, 0, 100, 200};
    bool isOpen = false;
    bool isResumed = false;
    bool isEditorOpen = false;
    bool recordsBlocks = false;
    std::vector<std::pair<int, VstIntPtr>> requests; // opcode, and value or index
    std::vector<CBlock> blocks;
    std::vector<std::array<int, 2>> arrangements; // type and count, inputs first

private:
    VstIntPtr Answer(int opcode, int index, VstIntPtr value, void* pointer);
    void Process(float** inputs, float** outputs, int length);

    std::vector<std::vector<float>> late_;
    std::vector<int> eventOffsets_;
    std::size_t nextShellPlugin_ = 0;
};

/// A folder with the bundles "Echo.vst" and "Other.vst", which make test effects. These stay to be
/// looked at after they were closed. One at a time.
class CTestPlugins {
public:
    CTestPlugins();
    ~CTestPlugins();

    std::string GetBundle(const char* name = "Echo") const;
    void Install(const char* name) const;
    void Uninstall(const char* name) const;

    CTestEffect& GetLast() { return effects.back(); }
    int CountOpen() const;

    CPluginTraits traits;
    std::deque<CTestEffect> effects;
    const TemporaryFolder folder;

private:
    void* const module_;
};
