#pragma once

#include "foundation/Serialization/DataStreams.h"
#include "foundation/Serialization/IDataHolder.h"

namespace Vantor::Serialization {

/// The reading half of the sets that keep each value in a data holder.
class CHeldValuesStream : public IReadWriteDataStream {
public:
    bool ReadBool(const char* name, bool& out) const override;
    bool ReadInt(const char* name, int& out) const override;
    bool ReadFloat(const char* name, float& out) const override;
    bool ReadDouble(const char* name, double& out) const override;
    bool ReadString(const char* name, char*& out) const override;
    bool ReadData(const char* name, void*& out, int& size) const override;
    bool ReadObject(const char* name, IDeSerialize& object) const override;

    bool HasValue(const char* name) const { return Find(name); }

protected:
    virtual const IConstDataHolder* Find(const char* name) const = 0;
};

} // namespace Vantor::Serialization
