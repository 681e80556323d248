/*
 * Stands in for a custom value where there is none. It has no state, so cloning, comparing and
 * storing come down to its class identifier, by which it also recognises its own kind.
 */
#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"

namespace Vantor::DataModel::Objects {

/// What a custom property holds until something else is set.
class CEmptyDynamicPropertyValue : public IDynamicPropertyValue {
public:
    static constexpr const char* kClassId = "{161949FE-1A10-44e5-80F6-0B946CA65F5B}";

    /// Answers its class identifier only.
    const void* QueryInterface(const char* id) const override;
    void* QueryInterface(const char* id) override;

    IDynamicPropertyValue* Clone() const override { return new CEmptyDynamicPropertyValue; }
    // With nothing to compare, whatever answers to this identifier counts as equal.
    bool IsEqual(const IDynamicPropertyValue& other) const override {
        return other.QueryInterface(kClassId) != nullptr;
    }

    const char* GetClassId() const override { return kClassId; }
    // Nothing is written or read, so the stream stays where it was and both directions succeed.
    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }
};

} // namespace Vantor::DataModel::Objects
