/*
 * Saves, loads and compares the table that assigns plug-in parameters to controls. The table is
 * written as one object that holds the vector of entries, and each entry writes its own two
 * indices. In an incremental stream missing data is no failure, neither for the table nor for an
 * entry.
 */
#include "plugin_host/values/CParamsMappingTable.h"

#include "foundation/Runtime/RegisterObjects.h"
#include "foundation/Serialization/VectorSerializers.h"

namespace Vantor::Audio::PluginHost {

using namespace Serialization;

namespace {

// Its constructor registers the class at program start, before a stored table can be asked for.
const Runtime::TRegisterObjects<DataModel::Objects::IDynamicPropertyValue, CParamsMappingTable>
    kRegistered;

// Both keys are part of the saved form: with others, tables that are already stored would not be
// found.
constexpr const char* kMapKey = "map";
constexpr const char* kEntryPrefix = "m";

// Lets ReadObject fill a vector that belongs to the table; it must not outlive that table.
struct CEntriesReader : IDeSerialize {
    explicit CEntriesReader(CParamsMappingTable::Entries& target) : entries(target) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        return ReadVector(stream, kEntryPrefix, entries);
    }

    CParamsMappingTable::Entries& entries;
};

} // namespace

bool CParamsMappingTable::PluginParamIndex::Serialize(IWriteDataStream& stream) const {
    const bool isWritten = stream.WriteInt("pluginPropIndex", pluginPropIndex);
    // The write stands before the &&, so the second index is written even if the first failed.
    return stream.WriteInt("paramIndex", paramIndex) && isWritten;
}

bool CParamsMappingTable::PluginParamIndex::DeSerialize(const IReadDataStream& stream) {
    bool isRead = stream.ReadInt("pluginPropIndex", pluginPropIndex);
    isRead &= stream.ReadInt("paramIndex", paramIndex);
    return isRead || stream.IsIncremental();
}

const void* CParamsMappingTable::QueryInterface(const char* id) const {
    return Core::StringsEqual(id, kClassId) ? this : nullptr;
}

void* CParamsMappingTable::QueryInterface(const char* id) {
    return Core::StringsEqual(id, kClassId) ? this : nullptr;
}

bool CParamsMappingTable::IsEqual(const IDynamicPropertyValue& other) const {
    // A value of another class gives null here and so counts as different.
    const auto* const table = Runtime::Query<CParamsMappingTable>(other);
    return table && table->entries_ == entries_;
}

bool CParamsMappingTable::Serialize(IWriteDataStream& stream) const {
    stream.WriteObject(kMapKey, TVectorSerializer(entries_, kEntryPrefix));
    return true;
}

bool CParamsMappingTable::DeSerialize(const IReadDataStream& stream) {
    CEntriesReader reader(entries_);
    return stream.ReadObject(kMapKey, reader) || stream.IsIncremental();
}

} // namespace Vantor::Audio::PluginHost
