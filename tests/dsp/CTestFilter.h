/*
 * Gives the tests of the DSP code a filter that can be watched from outside. A test sets the
 * opened members, drives the filter through the base class, and then compares the outputs, the log
 * and the samples heard. The hooks append to one string, so the log also shows their order. Delay
 * lines carry the latency from one block to the next.
 */
#pragma once

#include "dsp/CBaseCoreDSPFilter.h"
#include "dsp/CProcessInfo.h"

#include <algorithm>
#include <string>
#include <vector>

/// A filter whose sound is easy to foretell: every output is its input, or the last one there is,
/// twice as loud and as late as the latency says. It logs what the base class asks of it.
class CTestFilter : public Vantor::Audio::DSP::CBaseCoreDSPFilter {
public:
    explicit CTestFilter(int inputs = 1, int outputs = 1) : processInfo(inputs, outputs) {}
    CTestFilter(const CTestFilter&) = default;

    // Copies the delay lines, the log and the heard samples too, so a clone goes on from the same
    // state. The caller owns it.
    CTestFilter* Clone() const override { return new CTestFilter(*this); }
    const Vantor::Audio::DSP::CFilterProductInfo* GetProductInfo() const override {
        static const Vantor::Audio::DSP::CFilterProductInfo info("", "Test", "", "", "", 9, "");
        return &info;
    }
    const Vantor::Audio::DSP::IProcessInfo& GetProcessInfo() const override { return processInfo; }

    // Tests describe the filter by filling these.
    using CBaseCoreDSPFilter::inputCurves_;
    using CBaseCoreDSPFilter::inputCustomProperties_;
    using CBaseCoreDSPFilter::inputParams_;
    using CBaseCoreDSPFilter::inputStrings_;
    using CBaseCoreDSPFilter::inputSurfaces_;
    using CBaseCoreDSPFilter::latency_;
    using CBaseCoreDSPFilter::outputParams_;
    using CBaseCoreDSPFilter::tailSize_;

    Vantor::Audio::DSP::CProcessInfo processInfo;
    // Read at each call of MustProcessSilence, so a test may switch it between blocks.
    bool mustProcessSilence = false;
    std::string log;
    std::vector<float> heard; // on the first input

protected:
    void OnUpdateParams(const CValues<double>& values) override {
        log += "params";
        // The cast drops fractions: values of 0 and 5.7 are logged as "params 0 5;".
        for (int i = 0; i < values.GetCount(); ++i)
            log += " " + std::to_string(static_cast<int>(values.GetValue(i)));
        log += ";";
    }
    void OnSkip(int samples) override { log += "skip " + std::to_string(samples) + ";"; }
    void OnPreStart() override { log += "prestart;"; }
    void OnStart() override { log += "start;"; }
    void OnInitialize(const Vantor::Audio::DSP::CProcessConfig&, double) override {
        log += "initialize;";
    }
    void OnReset() override { log += "reset;"; }
    void OnPostProcess(const Vantor::Audio::DSP::CProcessData&) override { log += "post;"; }
    bool MustProcessSilence() const override { return mustProcessSilence; }

    void OnProcess(const Vantor::Containers::IConstVector<Vantor::Audio::DSP::IAudioStream>& inputs,
                   Vantor::Containers::IVector<Vantor::Audio::DSP::IAudioStream>& outputs,
                   int samples,
                   const Vantor::Audio::DSP::IConstFilterPropertiesVariations*) override {
        log += "process " + std::to_string(samples) + ";";
        // A new line starts with as many zeros as the latency, while lines that exist keep their
        // content. The latency must therefore be set before the first block.
        lines_.resize(inputs.GetCount(), std::vector<float>(latency_));
        // Reads all inputs before any output is written, so both may use the same buffers.
        for (int i = 0; i < inputs.GetCount(); ++i) {
            const auto& input = inputs.GetItem(i);
            for (int k = 0; k < samples; ++k)
                lines_[i].push_back(input.GetData()[k * input.GetStride()]);
        }
        for (int i = 0; i < outputs.GetCount() && !lines_.empty(); ++i) {
            auto& output = outputs.GetItem(i);
            const auto& line = lines_[std::min<std::size_t>(i, lines_.size() - 1)];
            for (int k = 0; k < samples; ++k)
                output.GetData()[k * output.GetStride()] = 2 * line[k];
        }
        // The end of the line is the input of this block without the delay. It has to be taken
        // before the played samples are erased below.
        if (!lines_.empty()) heard.insert(heard.end(), lines_[0].end() - samples, lines_[0].end());
        // Leaves exactly the latency behind. With a latency of 2 and the first input 1 2 3, the
        // line is 0 0 1 2 3, the output 0 0 2, and 2 3 remain.
        for (auto& line : lines_)
            line.erase(line.begin(), line.begin() + samples);
    }

private:
    std::vector<std::vector<float>> lines_;
};
