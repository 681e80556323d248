#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Serialization {

// Store named attributes as a list of pairs that is sorted by name.

class CNamedAttributesSerializer : public ISerialize {
public:
    explicit CNamedAttributesSerializer(const Containers::IConstNamedAttributes& attributes)
        : attributes_(attributes) {}
    bool Serialize(IWriteDataStream& stream) const override;

private:
    const Containers::IConstNamedAttributes& attributes_;
};

/// Replaces all attributes; without stored ones none are left. An increment changes those it holds.
class CNamedAttributesDeSerializer : public IDeSerialize {
public:
    explicit CNamedAttributesDeSerializer(Containers::INamedAttributes& attributes)
        : attributes_(attributes) {}
    bool DeSerialize(const IReadDataStream& stream) override;

private:
    Containers::INamedAttributes& attributes_;
};

class CSerializableNamedAttributes : public ISerializable {
public:
    explicit CSerializableNamedAttributes(Containers::INamedAttributes& attributes)
        : attributes_(attributes) {}

    bool Serialize(IWriteDataStream& stream) const override {
        return CNamedAttributesSerializer(attributes_).Serialize(stream);
    }
    bool DeSerialize(const IReadDataStream& stream) override {
        return CNamedAttributesDeSerializer(attributes_).DeSerialize(stream);
    }

private:
    Containers::INamedAttributes& attributes_;
};

} // namespace Vantor::Serialization
