#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Serialization {

class CIncrementalDataBuffer;

/// Values by name, for snapshots of one set that are taken one after the other. They share the
/// table of names, and every page of values in which nothing changed, so a snapshot takes memory
/// only for what changed. Each name keeps its slot in all of them.
class CSharedValues {
public:
    using Value = std::shared_ptr<const CIncrementalDataBuffer>;

    CSharedValues() : names_(std::make_shared<CNames>()) {}
    /// An empty table with the same slots.
    explicit CSharedValues(const CSharedValues* relative)
        : names_(relative ? relative->names_ : std::make_shared<CNames>()) {}

    /// -1 when the name has never been used. A right guess saves the search.
    int FindSlot(std::string_view name, int guess = 0) const;
    int FindOrAddSlot(std::string_view name, int guess);
    const std::string& GetName(int slot) const { return *names_->bySlot[slot]; }
    int GetSlotCount() const { return static_cast<int>(pages_.size()) * kPageSize; }

    /// Null where there is no value, also for slots that do not exist.
    const Value& Get(int slot) const;
    void Set(int slot, Value value);
    void Clear() { pages_.clear(); }

    /// Drops the pages that are equal to those of the relative and uses its own instead.
    void SharePages(const CSharedValues& relative);

private:
    static constexpr int kPageSize = 16;
    using Page = std::array<Value, kPageSize>;

    struct CNames {
        std::map<std::string, int, std::less<>> slots;
        std::vector<const std::string*> bySlot;
    };

    std::shared_ptr<CNames> names_;
    std::vector<std::shared_ptr<Page>> pages_;
};

} // namespace Vantor::Serialization
