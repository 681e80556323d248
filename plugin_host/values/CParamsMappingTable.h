/*
 * Defines a property value that lists one pair of plug-in and parameter index for each control.
 * The position in the list stands for the control, so the order carries meaning and is compared,
 * cloned and saved with the pairs.
 */
#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"

#include <vector>

namespace Vantor::Audio::PluginHost {

/// Which parameter of which hosted plug-in each of a skin's mapping controls follows: the value of
/// a custom property, which several plug-ins may share.
class CParamsMappingTable : public DataModel::Objects::IDynamicPropertyValue {
public:
    static constexpr const char* kClassId = "{D0A22DA4-83B1-4dd4-A037-7509D066EE26}";
    // Runtime queries for this class pass this ID, which QueryInterface compares with kClassId.
    static constexpr const char* kInterfaceId = kClassId;

    struct PluginParamIndex : Serialization::ISerializable {
        PluginParamIndex(int plugin = -1, int param = -1)
            : pluginPropIndex(plugin), paramIndex(param) {}

        void Reset() { pluginPropIndex = paramIndex = -1; }
        // One negative index is enough: (2, -1) is unset, while (0, 0) is a real assignment.
        bool IsUnset() const { return pluginPropIndex < 0 || paramIndex < 0; }
        bool operator==(const PluginParamIndex& other) const {
            return pluginPropIndex == other.pluginPropIndex && paramIndex == other.paramIndex;
        }

        bool Serialize(Serialization::IWriteDataStream& stream) const override;
        bool DeSerialize(const Serialization::IReadDataStream& stream) override;

        int pluginPropIndex;
        int paramIndex;
    };
    using Entries = std::vector<PluginParamIndex>;

    // Makes that many unset entries. The parentheses matter: braces would make a single entry with
    // count as its plug-in index.
    explicit CParamsMappingTable(int count = 0) : entries_(count) {}

    /// One for each control, in their order.
    const Entries& GetEntries() const { return entries_; }
    // Whoever edits must keep the order, or assignments move to other controls.
    Entries& GetEntries() { return entries_; }

    const void* QueryInterface(const char* id) const override;
    void* QueryInterface(const char* id) override;
    // The caller owns the copy.
    IDynamicPropertyValue* Clone() const override { return new CParamsMappingTable(*this); }
    bool IsEqual(const IDynamicPropertyValue& other) const override;
    const char* GetClassId() const override { return kClassId; }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Entries entries_;
};

} // namespace Vantor::Audio::PluginHost
