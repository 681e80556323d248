/*
 * Stores values under slot numbers in pages of 16 and copies a page before writing to it when
 * another table still uses it.
 */
#include "foundation/Serialization/history/CSharedValues.h"

#include <algorithm>

namespace Vantor::Serialization {

int CSharedValues::FindSlot(std::string_view name, int guess) const {
    const auto& bySlot = names_->bySlot;
    // Names used in the same order as before are found here without a search. The guess must not
    // be negative.
    if (guess < static_cast<int>(bySlot.size()) && *bySlot[guess] == name) return guess;
    const auto found = names_->slots.find(name);
    return found == names_->slots.end() ? -1 : found->second;
}

int CSharedValues::FindOrAddSlot(std::string_view name, int guess) {
    const int slot = FindSlot(name, guess);
    if (slot >= 0) return slot;
    const int added = static_cast<int>(names_->bySlot.size());
    // Map nodes do not move, so the key's address stays good as names are added.
    names_->bySlot.push_back(&names_->slots.emplace(name, added).first->first);
    return added;
}

const CSharedValues::Value& CSharedValues::Get(int slot) const {
    static const Value none;
    if (slot < 0 || slot >= GetSlotCount()) return none;
    const auto& page = pages_[slot / kPageSize];
    return page ? (*page)[slot % kPageSize] : none;
}

void CSharedValues::Set(int slot, Value value) {
    // Slot 35 needs 35 / 16 + 1 = 3 pages; pages skipped over stay null.
    if (slot >= GetSlotCount()) pages_.resize(slot / kPageSize + 1);
    auto& page = pages_[slot / kPageSize];
    if (!page)
        page = std::make_shared<Page>();
    else if (page.use_count() > 1)
        page = std::make_shared<Page>(*page);
    (*page)[slot % kPageSize] = std::move(value);
}

void CSharedValues::SharePages(const CSharedValues& relative) {
    // Pages compare by pointer, so equal contents in separate buffers count as different.
    for (std::size_t i = 0; i < std::min(pages_.size(), relative.pages_.size()); ++i)
        if (pages_[i] && relative.pages_[i] && *pages_[i] == *relative.pages_[i])
            pages_[i] = relative.pages_[i];
    pages_.shrink_to_fit();
}

} // namespace Vantor::Serialization
