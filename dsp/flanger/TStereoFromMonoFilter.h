/*
 * Turns a filter for one channel into one for two by holding two of them and passing calls on.
 * Audio, settings and resets go to the left half first and then to the right, while questions
 * about inputs, product and presets are answered by the left half alone. The outputs of both are
 * shown as joined lists, in which infos, values and changed marks keep the same order, so an index
 * means the same output in each. The joined members are initialized from the halves, and
 * UpdateOutputs renews those whose sources may change. Derived classes can give each half its own
 * settings by overriding calls and running the halves through the protected helpers.
 */
#pragma once

#include "dsp/AudioStreams.h"
#include "dsp/CBaseCoreDSPFilter.h"
#include "dsp/COutputDataSync.h"
#include "dsp/CProcessInfo.h"
#include "dsp/ParamsValues.h"
#include "dsp/flanger/TMonoToStereoInfo.h"
#include "foundation/Containers/TVectorMux.h"

#include <algorithm>
#include <vector>

namespace Vantor::Audio::DSP {

/// One stereo filter made of two mono filters T, the left on channel 0 and the right on channel 1.
/// They share the inputs; the outputs of both are listed one after the other.
///
/// T can be copied and works on one channel. It hands out the same lists of output strings and of
/// changed marks for its whole life.
template <class T>
class TStereoFromMonoFilter : public virtual IFilter {
public:
    TStereoFromMonoFilter() = default;
    // Copies just the halves. The infos, joined lists and sync are built anew by their member
    // initializers, so that they belong to these halves and not to those of the other object.
    TStereoFromMonoFilter(const TStereoFromMonoFilter& other)
        : IFilter(), left_(other.left_), right_(other.right_) {}
    // Assignment member by member would bring in joined lists that were made from the halves of
    // the other object.
    TStereoFromMonoFilter& operator=(const TStereoFromMonoFilter&) = delete;

    // The caller owns the new object. A derived class has to override this, since the copy made
    // here has only the parts of this class.
    TStereoFromMonoFilter* Clone() const override { return new TStereoFromMonoFilter(*this); }
    const CFilterProductInfo* GetProductInfo() const override { return left_.GetProductInfo(); }

    void Initialize(const CProcessConfig& config, double sampleRate) override {
        left_.Initialize(config, sampleRate);
        right_.Initialize(config, sampleRate);
    }
    void Suspend() override {}

    // One set of input values serves both halves, so the list of the left one describes the inputs
    // of both, with no channel in the names.
    const CInfos<DataModel::Objects::IConstParamInfo>& GetInputParamsInfos() const override {
        return left_.GetInputParamsInfos();
    }
    const CInfos<DataModel::Objects::IConstStringInfo>& GetInputStringsInfos() const override {
        return left_.GetInputStringsInfos();
    }
    const CInfos<DataModel::Objects::IConstCurveInfo>& GetInputCurvesInfos() const override {
        return left_.GetInputCurvesInfos();
    }
    const CInfos<DataModel::Objects::IConstSurfaceInfo>& GetInputSurfacesInfos() const override {
        return left_.GetInputSurfacesInfos();
    }
    const CInfos<DataModel::Objects::IConstCustomPropertyInfo>&
    GetInputCustomPropertiesInfos() const override {
        return left_.GetInputCustomPropertiesInfos();
    }
    // Both halves get the same properties here. A derived class that wants them to differ
    // overrides this and changes a value between the two calls, as TStereoModulationFilter does
    // with the phase.
    void SetInputProperties(const IConstFilterProperties& properties) override {
        left_.SetInputProperties(properties);
        right_.SetInputProperties(properties);
    }

    const IProcessInfo& GetProcessInfo() const override { return processInfo_; }
    const IIOConfiguration& GetCurrentIOConfiguration() const override { return processInfo_; }
    int GetTailSize() const override {
        const int left = left_.GetTailSize();
        const int right = right_.GetTailSize();
        // A negative size from either half has to win, which the maximum alone would not do: -1
        // and 250 give -1, but 100 and 250 give 250.
        return left < 0 || right < 0 ? -1 : std::max(left, right);
    }
    int GetLatency() const override { return std::max(left_.GetLatency(), right_.GetLatency()); }

    void Process(const CProcessData& data) override {
        ProcessHalf(left_, 0, data);
        ProcessHalf(right_, 1, data);
    }
    bool ProcessSilentInput(const CProcessData& data) override {
        // Both halves run before the results are combined. Written as one expression, || would
        // skip the right half whenever the left one returned true, and its state would fall
        // behind.
        const bool left = ProcessSilentHalf(left_, 0, data);
        const bool right = ProcessSilentHalf(right_, 1, data);
        return left || right;
    }
    void Reset() override {
        left_.Reset();
        right_.Reset();
    }

    Serialization::ISerializable* GetInternalState() override { return nullptr; }
    IOutputDataSync* GetOutputDataSync() override { return outputDataSync_.GetActiveSync(); }
    void Start() override {
        left_.Start();
        right_.Start();
    }
    /// The halves may hand out other lists of values afterwards.
    void UpdateOutputs() override {
        // The halves go first, because the lists to join are those they hand out after their
        // update. The joined members are assigned in place, so a reference that a getter returned
        // earlier still refers to the current member. Strings and changed marks are left out,
        // since T keeps the same lists of them for life.
        left_.UpdateOutputs();
        right_.UpdateOutputs();
        outputParamsValues_ = Join(&IFilter::GetOutputParamsValues);
        guiOutputParamsValues_ = Join(&IFilter::GetGUIOutputParamsValues);
        outputCurvesValues_ = Join(&IFilter::GetOutputCurvesValues);
        outputSurfacesValues_ = Join(&IFilter::GetOutputSurfacesValues);
        outputCustomPropertiesValues_ = Join(&IFilter::GetOutputCustomPropertiesValues);
    }

    const CInfos<DataModel::Objects::IConstParamInfo>& GetOutputParamsInfos() const override {
        return outputParams_;
    }
    const CValues<double>& GetOutputParamsValues() const override { return outputParamsValues_; }
    const CInfos<DataModel::Objects::IConstParamInfo>& GetGUIOutputParamsInfos() const override {
        return guiOutputParams_;
    }
    const CValues<double>& GetGUIOutputParamsValues() const override {
        return guiOutputParamsValues_;
    }
    const CInfos<DataModel::Objects::IConstStringInfo>& GetOutputStringsInfos() const override {
        return outputStrings_;
    }
    const CValues<const char*>& GetOutputStringsValues() const override {
        return outputStringsValues_;
    }
    CDirtyFlags& GetOutputStringsDirty() override { return outputStringsDirty_; }
    const CInfos<DataModel::Objects::IConstCurveInfo>& GetOutputCurvesInfos() const override {
        return outputCurves_;
    }
    const CValues<const Math::IFunction&>& GetOutputCurvesValues() const override {
        return outputCurvesValues_;
    }
    CDirtyFlags& GetOutputCurvesDirty() override { return outputCurvesDirty_; }
    const CInfos<DataModel::Objects::IConstSurfaceInfo>& GetOutputSurfacesInfos() const override {
        return outputSurfaces_;
    }
    const CValues<const Math::IBinaryFunction&>& GetOutputSurfacesValues() const override {
        return outputSurfacesValues_;
    }
    CDirtyFlags& GetOutputSurfacesDirty() override { return outputSurfacesDirty_; }
    const CInfos<DataModel::Objects::IConstCustomPropertyInfo>&
    GetOutputCustomPropertiesInfos() const override {
        return outputCustomProperties_;
    }
    const CValues<const DataModel::Objects::IDynamicPropertyValue&>&
    GetOutputCustomPropertiesValues() const override {
        return outputCustomPropertiesValues_;
    }
    CDirtyFlags& GetOutputCustomPropertiesDirty() override { return outputCustomPropertiesDirty_; }
    const ILegacyPresets* GetLegacyPresets() const override { return left_.GetLegacyPresets(); }

protected:
    /// Runs one half on its own channel of the block, without copying samples.
    static void ProcessHalf(T& half, int channel, CProcessData data) {
        // The block is passed by value, so replacing its streams here does not affect the caller
        // or the other half. Both wrappers live on the stack, hence a half must not keep pointers
        // to them after its Process returns.
        const CConstAudioStreamToStreams input(
            GetChannel<const IAudioStream>(data.inputs, channel));
        CAudioStreamToStreams output(GetChannel<IAudioStream>(data.outputs, channel), false);
        data.inputs = &input;
        data.outputs = &output;
        half.Process(data);
    }

    // Narrows the outputs to one channel like ProcessHalf, but leaves the inputs of the block as
    // they came. The result is that of the half.
    static bool ProcessSilentHalf(T& half, int channel, CProcessData data) {
        CAudioStreamToStreams output(GetChannel<IAudioStream>(data.outputs, channel), false);
        data.outputs = &output;
        return half.ProcessSilentInput(data);
    }

    // Members are initialized in the order of their declaration, and every member below the halves
    // reads them. The halves must therefore stay declared first.
    T left_;
    T right_;

private:
    // Gives null when there are no streams or too few of them: with a single stream, channel 0
    // gets it and channel 1 gets null. The wrappers are then built around that null.
    template <class Stream, class Streams>
    static Stream* GetChannel(Streams* streams, int channel) {
        return streams && channel < streams->GetCount() ? &streams->GetItem(channel) : nullptr;
    }

    /// Lists the values of the left half, then those of the right one.
    template <class Value>
    Containers::TConstValueVectorMux<Value> Join(const CValues<Value>& (IFilter::*get)() const) {
        // The getter is a pointer to a member of IFilter, and the call through it is virtual, so
        // it reaches the override in T. With three values per half, indices 0 to 2 are the left
        // ones and index 4 is the second of the right half.
        return {(left_.*get)(), (right_.*get)()};
    }

    // Chosen over the other Join by the type of the getter, which is not const here. The order is
    // the same, so mark i belongs to value i.
    Containers::TVectorMux<Core::IDirty> Join(CDirtyFlags& (IFilter::*get)()) {
        return {(left_.*get)(), (right_.*get)()};
    }

    /// Every channel is described like the first one of the mono filter.
    static CProcessInfo MakeProcessInfo(const IProcessInfo& mono) {
        // A mono filter with one input and one output yields two of each.
        const auto inputs = Repeat<CInputInfo>(mono.GetInputs());
        const auto outputs = Repeat<COutputInfo>(mono.GetOutputs());
        return CProcessInfo(static_cast<int>(inputs.size()), static_cast<int>(outputs.size()),
                            inputs.data(), outputs.data());
    }

    template <class Info, class Infos>
    static std::vector<Info> Repeat(const Infos& mono) {
        // Without this return, an empty list would be asked for its first item below.
        if (mono.GetCount() == 0) return {};
        const auto& first = mono.GetItem(0);
        return std::vector<Info>(2 * mono.GetCount(), Info(first.GetName(), first.GetComment()));
    }

    using CParamInfos =
        TMonoToStereoInfo<DataModel::Objects::CParamInfo, DataModel::Objects::IConstParamInfo>;

    // Made once from the left half, as both are of the same type. An output "Level" is listed as
    // "Level (L)" and "Level (R)", in the order in which Join lists the values.
    CParamInfos outputParams_{left_.GetOutputParamsInfos()};
    CParamInfos guiOutputParams_{left_.GetGUIOutputParamsInfos()};
    TMonoToStereoInfo<DataModel::Objects::CStringInfo, DataModel::Objects::IConstStringInfo>
        outputStrings_{left_.GetOutputStringsInfos()};
    TMonoToStereoInfo<DataModel::Objects::CCurveInfo, DataModel::Objects::IConstCurveInfo>
        outputCurves_{left_.GetOutputCurvesInfos()};
    TMonoToStereoInfo<DataModel::Objects::CSurfaceInfo, DataModel::Objects::IConstSurfaceInfo>
        outputSurfaces_{left_.GetOutputSurfacesInfos()};
    TMonoToStereoInfo<DataModel::Objects::CCustomPropertyInfo,
                      DataModel::Objects::IConstCustomPropertyInfo>
        outputCustomProperties_{left_.GetOutputCustomPropertiesInfos()};

    // Joined at construction already, so that the getters have lists to return before the first
    // UpdateOutputs.
    CConstParamsValuesMux outputParamsValues_ = Join(&IFilter::GetOutputParamsValues);
    CConstParamsValuesMux guiOutputParamsValues_ = Join(&IFilter::GetGUIOutputParamsValues);
    Containers::TConstValueVectorMux<const char*> outputStringsValues_ =
        Join(&IFilter::GetOutputStringsValues);
    Containers::TConstValueVectorMux<const Math::IFunction&> outputCurvesValues_ =
        Join(&IFilter::GetOutputCurvesValues);
    Containers::TConstValueVectorMux<const Math::IBinaryFunction&> outputSurfacesValues_ =
        Join(&IFilter::GetOutputSurfacesValues);
    Containers::TConstValueVectorMux<const DataModel::Objects::IDynamicPropertyValue&>
        outputCustomPropertiesValues_ = Join(&IFilter::GetOutputCustomPropertiesValues);
    // Joined once and not renewed later, which relies on T handing out the same marks for its
    // whole life.
    Containers::TVectorMux<Core::IDirty> outputStringsDirty_ =
        Join(&IFilter::GetOutputStringsDirty);
    Containers::TVectorMux<Core::IDirty> outputCurvesDirty_ = Join(&IFilter::GetOutputCurvesDirty);
    Containers::TVectorMux<Core::IDirty> outputSurfacesDirty_ =
        Join(&IFilter::GetOutputSurfacesDirty);
    Containers::TVectorMux<Core::IDirty> outputCustomPropertiesDirty_ =
        Join(&IFilter::GetOutputCustomPropertiesDirty);

    // Serves as both the process info and the current configuration, and stays as it was made at
    // construction.
    CProcessInfo processInfo_ = MakeProcessInfo(left_.GetProcessInfo());
    COutputDataSyncMux outputDataSync_{left_, right_};
};

} // namespace Vantor::Audio::DSP
