#pragma once

#include "datamodel/Objects/captured/ICaptureObjectFactories.h"
#include "dsp/AudioStreams.h"
#include "dsp/CBaseCoreDSPFilter.h"
#include "dsp/CFilterProperties.h"
#include "dsp/CProcessInfo.h"
#include "math/Constants.h"
#include "tests/plugin/TestPropertyValue.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor::Audio::Plugin {

/// The text of a filter's input or output, as an editor gets it.
inline std::string GetText(const DataModel::Objects::IConstCaptureStringFactory& string) {
    const std::unique_ptr<char[]> text(string.CreateValue());
    return text ? text.get() : "null";
}

/// How many inputs and outputs of which kinds a filter has.
struct CTestFilterShape {
    int params = 1;
    /// Of each: strings, curves, surfaces, custom properties.
    int inputObjects = 0;
    /// For the host, and as many for the editor alone.
    int outputParams = 0;
    int outputObjects = 0;
    int channels = 2;
};

/// A filter whose shape and behaviour the test decides. The first parameter, "Param 0", is the gain
/// from the input to the output; all parameters go from 0 to 10 and start at 1.
class CTestFilter : public DSP::CBaseCoreDSPFilter {
public:
    /// The values of one kind of output that are objects.
    template <class Object>
    class TOutputs {
    public:
        explicit TOutputs(int count) : objects_(count), marks(count) {
            values.GetPointers().Resize(count, true);
        }

        void Set(int index, const Object& value) {
            objects_[index].reset(value.Clone());
            values.GetPointers()[index] = objects_[index].get();
            marks.GetItem(index).SetDirty();
        }

    private:
        std::vector<std::unique_ptr<const Object>> objects_;

    public:
        Containers::TPointersValueVector<const Object, const Object&> values;
        CoreUtilities::TDynamicCollection<Core::CDirty, Core::IDirty, CDirtyFlags> marks;
    };

    explicit CTestFilter(const CTestFilterShape& shape = {})
        : outputParams(shape.outputParams), guiOutputParams(shape.outputParams),
          outputStrings(shape.outputObjects), outputStringMarks(shape.outputObjects),
          outputCurves(shape.outputObjects), outputSurfaces(shape.outputObjects),
          outputCustomProperties(shape.outputObjects), shape_(shape),
          processInfo_(shape.channels, shape.channels) {
        Describe(inputParams_, shape.params, "Param ");
        Describe(outputParams_, shape.outputParams, "Output ");
        Describe(guiOutputParams_, shape.outputParams, "Private ");
        for (int i = 0; i < shape.inputObjects; ++i) {
            DataModel::Objects::CStringInfo info;
            info.SetName(("Text " + std::to_string(i)).c_str());
            info.SetDefaultValue("default");
            inputStrings_.GetStorage().Resize(i + 1, true);
            inputStrings_.GetStorage()[i] = info;
        }
        inputCurves_.GetStorage().Resize(shape.inputObjects, true);
        inputSurfaces_.GetStorage().Resize(shape.inputObjects, true);
        inputCustomProperties_.GetStorage().Resize(shape.inputObjects, true);

        outputStrings_.GetStorage().Resize(shape.outputObjects, true);
        outputCurves_.GetStorage().Resize(shape.outputObjects, true);
        outputSurfaces_.GetStorage().Resize(shape.outputObjects, true);
        outputCustomProperties_.GetStorage().Resize(shape.outputObjects, true);
        for (int i = 0; i < shape.outputObjects; ++i) {
            outputCurves.Set(i, Math::CConstantFunction(0));
            outputSurfaces.Set(i, Math::CConstantBinaryFunction(0));
            outputCustomProperties.Set(i, CTestPropertyValue());
        }
        received.Resize(*this);
    }

    CTestFilter* Clone() const override { return new CTestFilter(shape_); }
    const DSP::CFilterProductInfo* GetProductInfo() const override {
        static const DSP::CFilterProductInfo info("Maker", "Test Filter", "1.0", "", "", 5, "");
        return &info;
    }
    const DSP::CProcessInfo& GetProcessInfo() const override { return processInfo_; }
    DSP::CProcessInfo& GetProcessInfo() { return processInfo_; }

    void SetInputProperties(const DSP::IConstFilterProperties& properties) override {
        received.TakeChanges(properties);
        CBaseCoreDSPFilter::SetInputProperties(properties);
    }

    void SetOutputString(int index, const char* text) {
        outputStrings.SetValue(index, text);
        outputStringMarks.GetItem(index).SetDirty();
    }

    const CValues<double>& GetOutputParamsValues() const override { return outputParams; }
    const CValues<double>& GetGUIOutputParamsValues() const override { return guiOutputParams; }
    const CValues<const char*>& GetOutputStringsValues() const override { return outputStrings; }
    CDirtyFlags& GetOutputStringsDirty() override { return outputStringMarks; }
    const CValues<const Math::IFunction&>& GetOutputCurvesValues() const override {
        return outputCurves.values;
    }
    CDirtyFlags& GetOutputCurvesDirty() override { return outputCurves.marks; }
    const CValues<const Math::IBinaryFunction&>& GetOutputSurfacesValues() const override {
        return outputSurfaces.values;
    }
    CDirtyFlags& GetOutputSurfacesDirty() override { return outputSurfaces.marks; }
    const CValues<const DataModel::Objects::IDynamicPropertyValue&>&
    GetOutputCustomPropertiesValues() const override {
        return outputCustomProperties.values;
    }
    CDirtyFlags& GetOutputCustomPropertiesDirty() override { return outputCustomProperties.marks; }

    /// The inputs as the filter knows them.
    DSP::CFilterProperties received;

    DSP::CDynamicParamsValues outputParams;
    DSP::CDynamicParamsValues guiOutputParams;
    Containers::ValueVector<const char*, Core::CCharString> outputStrings;
    CoreUtilities::TDynamicCollection<Core::CDirty, Core::IDirty, CDirtyFlags> outputStringMarks;
    TOutputs<Math::IFunction> outputCurves;
    TOutputs<Math::IBinaryFunction> outputSurfaces;
    TOutputs<DataModel::Objects::IDynamicPropertyValue> outputCustomProperties;

protected:
    void OnProcess(const Containers::IConstVector<DSP::IAudioStream>& inputs,
                   Containers::IVector<DSP::IAudioStream>& outputs, int samples,
                   const DSP::IConstFilterPropertiesVariations* variations) override {
        if (variations) SetInputProperties(variations->GetEndProperties());
        const float gain = static_cast<float>(received.GetParamsValues().GetValue(0));
        DSP::CopyStreams(inputs, outputs, samples);
        for (int channel = 0; channel < outputs.GetCount(); ++channel) {
            DSP::IAudioStream& output = outputs.GetItem(channel);
            for (int i = 0; i < samples; ++i)
                output.GetData()[i * output.GetStride()] *= gain;
        }
    }

private:
    static void Describe(CParamInfos& infos, int count, const std::string& name) {
        infos.GetStorage().Resize(count, true);
        for (int i = 0; i < count; ++i)
            infos.GetStorage()[i] = DataModel::Objects::CParamInfo(
                DataModel::Objects::kFloat, (name + std::to_string(i)).c_str(), "", "", nullptr, 0,
                10, 1);
    }

    const CTestFilterShape shape_;
    DSP::CProcessInfo processInfo_;
};

} // namespace Vantor::Audio::Plugin
