#include "plugin_host/vst/CStoredPluginState.h"

#include "foundation/Serialization/Values.h"

#include <memory>

namespace Vantor::Audio::VSTHost {

using namespace Serialization;

namespace {

/// Streams cannot list what they hold, so every name is asked for.
class CCopier {
public:
    CCopier(const IReadDataStream& from, IWriteDataStream& to) : from_(from), to_(to) {}

    /// An increment has gaps among its parameters: they go on at least as far as those known.
    bool CopyAll(const CMemDataObject& known) {
        Copy<int>(StateKey::kVersion);
        Copy<bool>(StateKey::kBypassed);
        Copy<int>(StateKey::kUniqueID);
        CopyChunk();
        for (int i = 0;; ++i) {
            const Core::CCharString key = IndexedKey(StateKey::kParam, i);
            if (!Copy<double>(key) && !known.HasValue(key)) break;
        }
        Copy<int>(StateKey::kProgramNumber);
        Copy<Core::CCharString>(StateKey::kProgramName);
        return isWritten_;
    }

private:
    template <class T>
    bool Copy(const char* name) {
        T value{};
        if (!ReadValue(from_, name, value)) return false;
        isWritten_ &= WriteValue(to_, name, value);
        return true;
    }

    void CopyChunk() {
        void* data = nullptr;
        int size = 0;
        if (!from_.ReadData(StateKey::kChunk, data, size)) return;
        const std::unique_ptr<char[]> owned(static_cast<char*>(data));
        isWritten_ &= to_.WriteData(StateKey::kChunk, data, size);
    }

    const IReadDataStream& from_;
    IWriteDataStream& to_;
    bool isWritten_ = true;
};

} // namespace

CStoredPluginState::CStoredPluginState(const ISerialize* source) {
    if (source) source->Serialize(values_);
}

bool CStoredPluginState::Serialize(IWriteDataStream& stream) const {
    return CCopier(values_, stream).CopyAll(values_);
}

bool CStoredPluginState::DeSerialize(const IReadDataStream& stream) {
    return CCopier(stream, values_).CopyAll(values_);
}

} // namespace Vantor::Audio::VSTHost
