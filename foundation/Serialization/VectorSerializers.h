#pragma once

#include "foundation/Serialization/Values.h"

#include <iterator>
#include <type_traits>
#include <utility>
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

protected:
    Container& values_;
    const char* prefix_;
};

/// Reads a TDynamicVector of any length. An increment without a length updates the elements it
/// holds, but is reported as a failure.
template <class Vector>
class TDynamicVectorDeSerializer : public TVectorDeSerializer<Vector> {
public:
    TDynamicVectorDeSerializer(Vector& values, const char* prefix)
        : TVectorDeSerializer<Vector>(values, prefix) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        int count = 0;
        const bool hasCount = stream.ReadInt(CountKey(this->prefix_), count);
        if (hasCount ? count < 0 : !stream.IsIncremental()) return false;
        if (!hasCount) {
            TVectorDeSerializer<Vector>::DeSerialize(stream);
            return false;
        }
        if (count < this->values_.GetSize()) this->values_.Resize(count, true);
        const bool isRead = TVectorDeSerializer<Vector>::DeSerialize(stream);
        return Append(stream, count) && isRead;
    }

private:
    using Value = std::remove_reference_t<decltype(std::declval<Vector&>()[0])>;

    /// A document's count may be wrong: the vector only grows by what is there.
    bool Append(const IReadDataStream& stream, int count) {
        const int size = this->values_.GetSize();
        std::vector<Value> added;
        for (int index = size; index < count; ++index) {
            Value value{};
            const bool isRead = ReadValue(stream, IndexedKey(this->prefix_, index), value);
            if (!isRead && !stream.IsIncremental()) break;
            added.push_back(std::move(value));
        }
        if (added.empty()) return size == count;
        this->values_.Resize(size + static_cast<int>(added.size()), true);
        std::move(added.begin(), added.end(), this->values_.begin() + size);
        return this->values_.GetSize() == count;
    }
};

template <class List>
using TStdContainerSerializer = TVectorSerializer<List>;

/// Reads a std::list of serializable records: updates those it has, then removes or adds the rest.
template <class List>
class TStdContainerDeSerializer : public IDeSerialize {
public:
    TStdContainerDeSerializer(List& records, const char* prefix)
        : records_(records), prefix_(prefix) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        int count = static_cast<int>(records_.size());
        bool isRead = stream.ReadInt(CountKey(prefix_), count);
        if (count < 0 || (!isRead && !stream.IsIncremental())) return false;

        int index = 0;
        auto record = records_.begin();
        for (; record != records_.end() && index < count; ++record)
            isRead &= stream.ReadObject(IndexedKey(prefix_, index++), *record);
        records_.erase(record, records_.end());

        while (index < count) {
            records_.emplace_back();
            const bool isThere = stream.ReadObject(IndexedKey(prefix_, index++), records_.back());
            if (isThere && (isRead || stream.IsIncremental())) continue;
            // The count may be wrong: the list only grows by what is there.
            records_.pop_back();
            return stream.IsIncremental();
        }
        return isRead || stream.IsIncremental();
    }

private:
    List& records_;
    const char* prefix_;
};

} // namespace Vantor::Serialization
