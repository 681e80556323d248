#include "plugin_host/vst/CVSTPluginAdapter.h"

#include "foundation/Serialization/Values.h"
#include "plugin_host/vst/CStoredPluginState.h"
#include "plugin_host/vst/Dispatch.h"

#include <algorithm>
#include <atomic>
#include <optional>
#include <vector>

namespace Vantor::Audio::VSTHost {

using namespace Serialization;

namespace {

enum ECategory {
    kAnalysis = 0,
    kMastering = 1,
    kEffect = 2,
    kInstrument = 7,
    kGenerator = 8,
    kUnclassified = 9,
    kOtherCategory = 10,
};

void Link(AEffect& effect, CVSTPluginAdapter* adapter) {
    std::atomic_ref(effect.resvd1) = reinterpret_cast<VstIntPtr>(adapter);
}

AEffect& Open(AEffect& effect) {
    Link(effect, nullptr);
    effect.resvd2 = 0;
    Dispatch(effect, effOpen);
    return effect;
}

ECategory AskCategory(AEffect& effect) {
    if (effect.flags & effFlagsIsSynth) return kInstrument;
    switch (Dispatch(effect, effGetPlugCategory)) {
    case kPlugCategUnknown:
        return kUnclassified;
    case kPlugCategEffect:
        return kEffect;
    case kPlugCategSynth:
        return kInstrument;
    case kPlugCategAnalysis:
        return kAnalysis;
    case kPlugCategMastering:
        return kMastering;
    case kPlugCategGenerator:
        return kGenerator;
    default:
        return kOtherCategory;
    }
}

DSP::CFilterProductInfo AskProductInfo(AEffect& effect, const char* fallbackName) {
    const std::string name = AskText(effect, effGetEffectName);
    const std::string vendor = AskText(effect, effGetVendorString);
    const std::string description = AskText(effect, effGetProductString);
    return {vendor.c_str(),
            name.empty() ? fallbackName : name.c_str(),
            "",
            vendor.c_str(),
            description.c_str(),
            AskCategory(effect),
            ""};
}

} // namespace

const char* CVSTPreset::GetName() const {
    if (effect_) name_ = AskText(*effect_, effGetProgramNameIndexed, index_);
    return name_.c_str();
}

bool CVSTPreset::Load() {
    if (!effect_ || index_ >= effect_->numPrograms) return false;
    Dispatch(*effect_, effSetProgram, 0, index_);
    return true;
}

CVSTPluginAdapter::CVSTPluginAdapter(AEffect& effect, System::ModuleHandle module,
                                     const char* fallbackName)
    : effect_(Open(effect)), module_(module), processor_(effect),
      productInfo_(AskProductInfo(effect, fallbackName)),
      presets_(std::max(effect.numPrograms, 0)) {
    if (effect.flags & effFlagsHasEditor) editor_ = std::make_unique<CVSTEditorAdapter>(effect);
    for (int index = 0; index < presets_.GetCount(); ++index)
        presets_.GetStorage()[index] = CVSTPreset(effect, index);
    // Last: plug-ins call their host from any of the requests above.
    Link(effect, this);
}

CVSTPluginAdapter::~CVSTPluginAdapter() {
    Link(effect_, nullptr);
    if (editor_) editor_->Close();
    processor_.Suspend();
    processor_.GetParameters().Detach();
    // Our members outlast this: a thread of the plug-in may be in the middle of a call to us.
    Dispatch(effect_, effClose);
    System::ReleaseModule(module_);
}

CVSTPluginAdapter* CVSTPluginAdapter::Of(AEffect* effect) {
    return effect ? reinterpret_cast<CVSTPluginAdapter*>(std::atomic_ref(effect->resvd1).load())
                  : nullptr;
}

bool CVSTPluginAdapter::Serialize(IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt(StateKey::kVersion, kStateVersion);
    isWritten &= stream.WriteBool(StateKey::kBypassed, processor_.IsBypassed());
    isWritten &= stream.WriteInt(StateKey::kUniqueID, effect_.uniqueID);
    isWritten &= HasChunks() ? WriteChunk(stream) : WriteParams(stream);
    isWritten &= stream.WriteInt(StateKey::kProgramNumber,
                                 static_cast<int>(Dispatch(effect_, effGetProgram)));
    isWritten &=
        stream.WriteString(StateKey::kProgramName, AskText(effect_, effGetProgramName).c_str());
    return isWritten;
}

bool CVSTPluginAdapter::WriteChunk(IWriteDataStream& stream) const {
    void* data = nullptr;
    const auto size = static_cast<int>(Dispatch(effect_, effGetChunk, 0, 0, &data));
    return data && size > 0 ? stream.WriteData(StateKey::kChunk, data, size)
                            : stream.WriteData(StateKey::kChunk, "", 0);
}

bool CVSTPluginAdapter::WriteParams(IWriteDataStream& stream) const {
    const CVSTHostParamsAdapter& params = processor_.GetParameters();
    bool isWritten = true;
    for (int i = 0; i < params.GetCount(); ++i)
        isWritten &=
            stream.WriteDouble(IndexedKey(StateKey::kParam, i), params.GetItem(i).GetValue());
    return isWritten;
}

bool CVSTPluginAdapter::DeSerialize(const IReadDataStream& stream) {
    if (!stream.ReadInt(StateKey::kVersion, stateVersion_) && !stream.IsIncremental())
        stateVersion_ = kFirstStateVersion;

    bool isBypassed = processor_.IsBypassed();
    bool isRead = stream.ReadBool(StateKey::kBypassed, isBypassed);
    if (isRead) processor_.SetBypass(isBypassed);

    int uniqueID = effect_.uniqueID;
    isRead &= stream.ReadInt(StateKey::kUniqueID, uniqueID);
    if (uniqueID != effect_.uniqueID) return false;

    isRead &= HasChunks() ? ReadChunk(stream) : ReadParams(stream);
    ReadProgramName(stream);
    if (editor_) editor_->OnStateRead();
    return isRead || stream.IsIncremental();
}

bool CVSTPluginAdapter::ReadChunk(const IReadDataStream& stream) {
    void* data = nullptr;
    int size = 0;
    const bool isRead = stream.ReadData(StateKey::kChunk, data, size);
    const std::unique_ptr<char[]> owned(static_cast<char*>(data));
    // An earlier version of the plug-in may have had no chunks.
    if (!isRead && !stream.IsIncremental()) ReadParams(stream);
    std::string chunk;
    const auto send = [&] {
        // With a zero behind it, which some plug-ins look for. Others write into it.
        chunk.assign(owned.get(), size);
        if (size > 0)
            Dispatch(effect_, effSetChunk, stateVersion_ <= kFirstStateVersion, size, chunk.data());
    };
    int program = 0;
    const bool hasProgram = stream.ReadInt(StateKey::kProgramNumber, program);
    const auto isElsewhere = [&] {
        return hasProgram && program != Dispatch(effect_, effGetProgram);
    };
    send();
    if (isElsewhere()) {
        ReadProgramNumber(stream);
        send(); // in many plug-ins the selection has dropped the edits
    }
    if (isElsewhere()) ReadProgramNumber(stream); // the chunk is a bank that starts with its first
    return isRead;
}

/// The program comes first, since it brings values of its own. Those must not replace what an
/// increment leaves as it is either.
bool CVSTPluginAdapter::ReadParams(const IReadDataStream& stream) {
    CVSTHostParamsAdapter& params = processor_.GetParameters();
    std::vector<std::optional<double>> values(params.GetCount());
    bool isRead = true;
    for (int i = 0; i < params.GetCount(); ++i) {
        double value = params.GetItem(i).GetValue();
        const bool isThere = stream.ReadDouble(IndexedKey(StateKey::kParam, i), value);
        if (isThere || stream.IsIncremental()) values[i] = value;
        isRead &= isThere;
    }
    ReadProgramNumber(stream);
    for (int i = 0; i < params.GetCount(); ++i)
        if (values[i]) params.GetItem(i).SetValue(*values[i]);
    return isRead;
}

void CVSTPluginAdapter::ReadProgramNumber(const IReadDataStream& stream) {
    int program = -1;
    if (stateVersion_ > kFirstStateVersion) stream.ReadInt(StateKey::kProgramNumber, program);
    if (program >= 0 && program < effect_.numPrograms) Dispatch(effect_, effSetProgram, 0, program);
}

void CVSTPluginAdapter::ReadProgramName(const IReadDataStream& stream) {
    Core::CCharString name;
    if (stateVersion_ > kFirstStateVersion && ReadValue(stream, StateKey::kProgramName, name))
        SendText(effect_, effSetProgramName, name.GetString());
}

} // namespace Vantor::Audio::VSTHost
