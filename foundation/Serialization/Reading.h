#pragma once

#include "foundation/Serialization/Values.h"

// How much of a damaged document is lost.

namespace Vantor::Serialization {

/// Tells an object that is missing from one that misses something itself.
inline bool HasObject(const IReadDataStream& stream, const char* name) {
    struct CAnything : IDeSerialize {
        bool DeSerialize(const IReadDataStream&) override { return true; }
    } anything;
    return stream.ReadObject(name, anything);
}

enum class EListRead { Nothing, Partly, Wholly };

/// Reads a stored list into a standard container, each element by `read(key, element)`: updates
/// those it has, then removes or adds the rest. An increment need not tell the length.
///
/// A document's length may be wrong, so the list grows only by what is there: it ends at the first
/// element that is missing. One that is there but damaged is left out.
template <class List, class Read>
EListRead ReadList(const IReadDataStream& stream, const char* prefix, List& list, Read read) {
    int count = static_cast<int>(list.size());
    bool isWhole = stream.ReadInt(CountKey(prefix), count);
    if (count < 0 || (!isWhole && !stream.IsIncremental())) return EListRead::Nothing;

    while (static_cast<int>(list.size()) > count)
        list.pop_back();
    int index = 0;
    for (auto& element : list)
        isWhole &= read(IndexedKey(prefix, index++), element);
    for (; index < count; ++index) {
        const Core::CCharString key = IndexedKey(prefix, index);
        if (read(key, list.emplace_back())) continue;
        list.pop_back();
        isWhole = false;
        if (!HasObject(stream, key)) break;
    }
    return isWhole ? EListRead::Wholly : EListRead::Partly;
}

} // namespace Vantor::Serialization
