#pragma once

#include "foundation/Serialization/Reading.h"

#include <algorithm>
#include <iterator>
#include <vector>

// Adapters that store a list as its length and its elements, each under a key that begins with the
// same prefix. Made on the stack for one call:
//
//     stream.WriteObject("values", TVectorSerializer(values_, "value"));

namespace Vantor::Serialization {

/// Writes any container of values that WriteValue takes.
template <class Container>
class TVectorSerializer : public ISerialize {
public:
    TVectorSerializer(const Container& values, const char* prefix)
        : values_(values), prefix_(prefix) {}

    bool Serialize(IWriteDataStream& stream) const override {
        const auto count = std::distance(std::begin(values_), std::end(values_));
        bool isWritten = stream.WriteInt(CountKey(prefix_), static_cast<int>(count));
        int index = 0;
        for (const auto& value : values_)
            isWritten &= WriteValue(stream, IndexedKey(prefix_, index++), value);
        return isWritten;
    }

private:
    const Container& values_;
    const char* prefix_;
};

/// Reads into a container whose length is known without the stream.
template <class Container>
class TVectorDeSerializer : public IDeSerialize {
public:
    TVectorDeSerializer(Container& values, const char* prefix) : values_(values), prefix_(prefix) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        bool isRead = true;
        int index = 0;
        for (auto& value : values_)
            isRead &= ReadValue(stream, IndexedKey(prefix_, index++), value);
        return isRead || stream.IsIncremental();
    }

private:
    Container& values_;
    const char* prefix_;
};

/// Reads values whose places matter. An increment without a length updates those it holds, but is
/// reported as a failure; a place of which it tells nothing is kept, or added empty.
template <class Value>
bool ReadVector(const IReadDataStream& stream, const char* prefix, std::vector<Value>& values) {
    return ReadList(stream, prefix, values, [&](const char* key, Value& value) {
               return ReadValue(stream, key, value) || stream.IsIncremental();
           }) == EListRead::Wholly;
}

/// Reads a TDynamicVector of any length, as ReadVector does.
template <class Vector>
class TDynamicVectorDeSerializer : public IDeSerialize {
public:
    TDynamicVectorDeSerializer(Vector& values, const char* prefix)
        : values_(values), prefix_(prefix) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        std::vector read(values_.begin(), values_.end());
        const bool isRead = ReadVector(stream, prefix_, read);
        values_.Resize(static_cast<int>(read.size()), true);
        std::ranges::move(read, values_.begin());
        return isRead;
    }

private:
    Vector& values_;
    const char* prefix_;
};

template <class List>
using TStdContainerSerializer = TVectorSerializer<List>;

/// Reads a std::list of serializable records, as ReadList does.
template <class List>
class TStdContainerDeSerializer : public IDeSerialize {
public:
    TStdContainerDeSerializer(List& records, const char* prefix)
        : records_(records), prefix_(prefix) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        const EListRead read =
            ReadList(stream, prefix_, records_,
                     [&](const char* key, auto& record) { return stream.ReadObject(key, record); });
        return read == EListRead::Wholly || (read == EListRead::Partly && stream.IsIncremental());
    }

private:
    List& records_;
    const char* prefix_;
};

} // namespace Vantor::Serialization
