#pragma once

#include "foundation/Serialization/NamedValues.h"

#include <memory>

namespace Vantor::AppEngine {

// The stored form that the tables of templates and of definitions share: a count, and that many
// named items. The table maps names to unique pointers; `view` gives an item's ISerializable.

inline constexpr const char* kItemsCountKey = "itemsCount";

template <class Table, class View>
bool WriteNamedItems(Serialization::IWriteDataStream& stream, const Table& table, View view) {
    if (!stream.WriteInt(kItemsCountKey, static_cast<int>(table.size()))) return false;
    int index = 0;
    for (const auto& [name, item] : table) {
        auto&& value = view(*item);
        const Serialization::TSerializableNamedPointer named(name, &value);
        if (!stream.WriteObject(Serialization::IndexedKey("item", index++), named)) return false;
    }
    return true;
}

/// Names that the table holds already keep their items.
template <class Table, class View>
bool ReadNamedItems(const Serialization::IReadDataStream& stream, Table& table, View view) {
    int count = 0;
    if (!stream.ReadInt(kItemsCountKey, count)) return false;
    for (int index = 0; index < count; ++index) {
        auto item = std::make_unique<typename Table::mapped_type::element_type>();
        auto&& value = view(*item);
        Serialization::TSerializableNamedPointer named("", &value);
        if (!stream.ReadObject(Serialization::IndexedKey("item", index), named)) return false;
        table.emplace(named.GetName(), std::move(item));
    }
    return true;
}

} // namespace Vantor::AppEngine
