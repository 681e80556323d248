#pragma once

#include "platform/system/ManualClock.h"
#include "plugin/vst/CVSTPlug.h"
#include "plugin/vst/entry/VSTPluginMain.h"
#include "tests/plugin/FilesTest.h"
#include "tests/plugin/TestFilter.h"
#include "tests/plugin/TestGUI.h"
#include "tools/vsthost/CHostedEffect.h"

namespace Vantor::Audio::Plugin {

/// The product of this program: what the next instance is made of.
struct CTestProduct {
    std::unique_ptr<CTestFilter> filter;
    std::unique_ptr<CTestGUI> gui;
    bool canCreate = true;
};
extern CTestProduct testProduct;

/// An instance in a host that remembers what it is asked for.
struct CInstance {
    explicit CInstance(const CTestFilterShape& shape = {}, VSTHost::CHostOptions options = {})
        : CInstance(std::make_unique<CTestFilter>(shape), std::move(options)) {}
    explicit CInstance(std::unique_ptr<CTestFilter> newFilter, VSTHost::CHostOptions options = {})
        : filter(*newFilter), gui(*new CTestGUI),
          host((testProduct = {std::move(newFilter), std::unique_ptr<CTestGUI>(&gui)},
                VSTPluginMain),
               std::move(options)),
          plug(*static_cast<VantorExt::VSTPlugin::CVSTPlug*>(
              static_cast<AudioEffect*>(host.GetEffect().object))),
          core(plug.GetCore()), params(*gui.connections.GetInputParams()) {}

    /// Runs a block in which all inputs hold one value and returns the last sample of each output.
    std::vector<float> Process(float input = 1, int frames = 64) {
        const int inputCount = host.GetEffect().numInputs;
        const int outputCount = host.GetEffect().numOutputs;
        std::vector<std::vector<float>> samples(inputCount + outputCount);
        std::vector<float*> buffers;
        for (auto& channel : samples) {
            channel.assign(frames, buffers.size() < size_t(inputCount) ? input : -1);
            buffers.push_back(channel.data());
        }
        host.Process(buffers.data(), buffers.data() + inputCount, frames);
        std::vector<float> result;
        for (int i = 0; frames > 0 && i < outputCount; ++i)
            result.push_back(buffers[inputCount + i][frames - 1]);
        return result;
    }

    /// What the host heard since the last time, without questions.
    std::vector<VSTHost::CHostCall> TakeEdits() {
        std::vector<VSTHost::CHostCall> calls = host.TakeCalls();
        std::erase_if(calls, [](const auto& call) {
            return call.opcode != audioMasterBeginEdit && call.opcode != audioMasterAutomate &&
                   call.opcode != audioMasterEndEdit;
        });
        return calls;
    }

    void Tick(int count = 1) {
        for (int i = 0; i < count; ++i)
            core.OnTimer();
    }

    CTestFilter& filter;
    CTestGUI& gui;
    VSTHost::CHostedEffect host;
    VantorExt::VSTPlugin::CVSTPlug& plug;
    CAudioPluginInternalsBase& core;
    IPluginGUIConnections::CInputParams& params;
};

/// For tests of whole instances. Their workers sleep: the test ticks for them.
class CPluginTest : public CFilesTest {
private:
    const platform::CManualClock clock_;
};

} // namespace Vantor::Audio::Plugin
