#include "plugin/state/InputsState.h"

#include "SkinEngine/model/exposure/CAppNamedObjectsMTProxyFactory.h"
#include "datamodel/Objects/captured/ILoadOnDemand.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Serialization/TypedObjects.h"
#include "foundation/Serialization/Values.h"
#include "plugin/io/CCustomPropertyValuePostCreateCallback.h"
#include "plugin/io/CFilterInputs.h"
#include "plugin/io/SetByGesture.h"
#include "plugin/state/ReadOrReset.h"

#include <cmath>
#include <memory>

namespace Vantor::Audio::Plugin {

namespace {

using DataModel::Objects::ICaptureParam;
using DataModel::Objects::IDynamicPropertyValue;
using Serialization::IReadDataStream;
using Serialization::IWriteDataStream;

// Before this version a state held parameters only.
constexpr int kFirstVersionWithObjects = 3;

// One value of each kind. Reading is false when there is no usable value.

bool Write(IWriteDataStream& stream, const char* key, const ICaptureParam& param) {
    return stream.WriteDouble(key, param.GetValue());
}

bool Write(IWriteDataStream& stream, const char* key, const char* text) {
    return stream.WriteString(key, text);
}

bool Write(IWriteDataStream& stream, const char* key,
           const Serialization::ITypeSerializable& object) {
    return stream.WriteObject(key, Serialization::CTypeSerializer(&object));
}

template <class T, class Info, class CInfo>
bool Write(IWriteDataStream& stream, const char* key,
           const TMTRefCountCaptureObjectFactory<T, Info, CInfo>& input) {
    const auto item = input.GetItem(); // may be replaced meanwhile
    return Write(stream, key, item->Get());
}

bool Read(const IReadDataStream& stream, const char* key, ICaptureParam& param) {
    double value = param.GetInfo().GetDefault(); // stays when the text is no number
    if (!stream.ReadDouble(key, value) || !std::isfinite(value)) return false;
    SetByGesture(param, value);
    return true;
}

template <class Info, class CInfo>
bool Read(const IReadDataStream& stream, const char* key,
          TMTRefCountCaptureObjectFactory<const char*, Info, CInfo>& input) {
    Core::CCharString text;
    if (!ReadValue(stream, key, text)) return false;
    input.SetValue(text);
    return true;
}

/// The filter holds its properties in order to run what they name.
void LoadForFilter(IDynamicPropertyValue& value, const IDynamicPropertyValue& predecessor) {
    auto* const code = Runtime::Query<DataModel::Objects::ILoadOnDemand>(value);
    if (!code) return;
    code->TakeOver(predecessor);
    code->Load();
}

template <class Object, class Info, class CInfo>
bool Read(const IReadDataStream& stream, const char* key,
          TMTRefCountCaptureObjectFactory<const Object&, Info, CInfo>& input,
          Core::TIArgCommand<Object&>* onCreated = nullptr) {
    Serialization::CTypeDeSerializerTester tester;
    stream.ReadObject(key, tester);
    std::unique_ptr<Object> value(tester.NeedsObject() ? input.CreateValue() : nullptr);
    Object* object = value.get();
    Serialization::TRuntimeDeSerializer<Object> reader(object, onCreated);
    const bool isRead = stream.ReadObject(key, reader);
    if (object != value.get()) value.reset(object);
    if (!isRead || !value) return false;
    if constexpr (std::same_as<Object, IDynamicPropertyValue>)
        LoadForFilter(*value, input.GetItem()->Get());
    input.SetValue(*value);
    return true;
}

void Reset(ICaptureParam& param) {
    SetByGesture(param, param.GetInfo().GetDefault());
}

template <class T, class Info, class CInfo>
void Reset(TMTRefCountCaptureObjectFactory<T, Info, CInfo>& input) {
    input.Reset();
}

/// All inputs of one kind, named by a prefix and their index.
template <class Inputs>
class TInputsSerializer : public Serialization::ISerialize {
public:
    TInputsSerializer(const Inputs& inputs, const char* prefix)
        : inputs_(inputs), prefix_(prefix) {}

    bool Serialize(IWriteDataStream& stream) const override {
        const int count = inputs_.GetCount();
        bool isWritten = count == 0 || stream.WriteInt("count", count);
        for (int i = 0; i < count; ++i)
            isWritten &= Write(stream, Serialization::IndexedKey(prefix_, i), inputs_.GetItem(i));
        return isWritten;
    }

private:
    const Inputs& inputs_;
    const char* prefix_;
};

/// For inputs that need nothing but their value.
struct CPlainReader {
    template <class Input>
    bool ReadInput(const IReadDataStream& stream, const char* key, Input& input) const {
        return Read(stream, key, input);
    }
    template <class Input>
    void ResetInput(Input& input) const {
        Reset(input);
    }
};

/// Prepares every value that it creates, a default too. Values that stay are left alone: preparing
/// a hosted plug-in anew can be heard.
struct CCustomPropertyReader {
    template <class Input>
    bool ReadInput(const IReadDataStream& stream, const char* key, Input& input) const {
        return Read(stream, key, input, &prepare);
    }
    template <class Input>
    void ResetInput(Input& input) const {
        const std::unique_ptr<IDynamicPropertyValue> value(
            input.GetInfo().GetDefaultValue().Clone());
        prepare.Execute(*value);
        input.SetValue(*value);
    }

    Core::TIArgCommand<IDynamicPropertyValue&>& prepare;
};

template <class Inputs, class Reader>
class TInputsDeSerializer : public Serialization::IDeSerialize {
public:
    TInputsDeSerializer(Inputs& inputs, const char* prefix, Reader reader)
        : inputs_(inputs), prefix_(prefix), reader_(reader) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        for (int i = 0; i < inputs_.GetCount(); ++i) {
            auto& input = inputs_.GetItem(i);
            const bool isRead =
                reader_.ReadInput(stream, Serialization::IndexedKey(prefix_, i), input);
            if (!isRead && !stream.IsIncremental()) reader_.ResetInput(input);
        }
        return true;
    }

private:
    Inputs& inputs_;
    const char* prefix_;
    Reader reader_;
};

template <class Inputs, class Reader = CPlainReader>
void ReadAll(const IReadDataStream& stream, const char* name, Inputs& inputs, const char* prefix,
             Reader reader = {}) {
    TInputsDeSerializer list(inputs, prefix, reader);
    ReadOrReset(stream, name, list);
}

} // namespace

bool WriteInputs(IWriteDataStream& stream, CFilterInputs& inputs) {
    CInputObjects& objects = inputs.GetObjects();
    bool isWritten = true;
    const auto write = [&](const char* name, auto& kind, const char* prefix) {
        isWritten &= stream.WriteObject(name, TInputsSerializer(kind, prefix));
    };
    if (auto* params = inputs.GetParams()) write("inputParams", *params, "p");
    write("inputStrings", objects.GetStrings(), "s");
    write("inputCurves", objects.GetCurves(), "obj");
    write("inputSurfaces", objects.GetSurfaces(), "obj");
    write("inputCustomProperties", objects.GetCustomProperties(), "obj");
    return isWritten;
}

void ReadInputs(const IReadDataStream& stream, CFilterInputs& inputs, int version,
                const DSP::CAudioSettings& settings, AppEngine::ISkinModel* preferences) {
    if (auto* params = inputs.GetParams()) ReadAll(stream, "inputParams", *params, "p");

    CInputObjects& objects = inputs.GetObjects();
    if (version < kFirstVersionWithObjects && !stream.IsIncremental()) {
        objects.ResetInputObjects();
        objects.InitCustomProperties(settings);
    } else {
        AppEngine::CAppNamedObjectsMTProxyFactory factory(preferences, nullptr);
        CCustomPropertyValuePostCreateCallback onCreated(preferences ? &factory : nullptr,
                                                         settings);
        ReadAll(stream, "inputStrings", objects.GetStrings(), "s");
        ReadAll(stream, "inputCurves", objects.GetCurves(), "obj");
        ReadAll(stream, "inputSurfaces", objects.GetSurfaces(), "obj");
        ReadAll(stream, "inputCustomProperties", objects.GetCustomProperties(), "obj",
                CCustomPropertyReader{onCreated});
    }
}

} // namespace Vantor::Audio::Plugin
