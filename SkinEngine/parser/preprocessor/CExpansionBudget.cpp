/*
 * Adds up one cost in bytes, with an element counted as 256, and compares it with the limit. Once
 * that is passed or GiveUp is called, a flag makes further spending fail until Restart.
 */
#include "SkinEngine/parser/preprocessor/CExpansionBudget.h"

#include "SkinEngine/parser/SkinMessages.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace Vantor::AppEngine {

void CExpansionBudget::SetLimit(int elements) {
    // Negative numbers become 0 before the unsigned product, where they would turn into huge
    // limits.
    limit_ = std::max(elements, 0) * kElementCost;
}

int CExpansionBudget::GetSpentElements() const {
    // With a limit of 10 elements, 2560 bytes, and 9000 spent, the result is 2816 / 256 = 11.
    return static_cast<int>(std::min(spent_, limit_ + kElementCost) / kElementCost);
}

void CExpansionBudget::Restart() {
    spent_ = 0;
    isExhausted_ = false;
}

bool CExpansionBudget::SpendBytes(std::size_t bytes) {
    spent_ += bytes;
    // Spending exactly the limit is still allowed.
    if (spent_ > limit_) GiveUp("the file expands to too much content");
    return !isExhausted_;
}

bool CExpansionBudget::SpendAttributes(const Containers::IConstNamedAttributes& attributes) {
    const std::size_t size = Measure(attributes);
    if (size > kMaxAttributesSize) return GiveUp("the attributes of an element are too long");
    return SpendBytes(size);
}

bool CExpansionBudget::GiveUp(const char* reason) {
    // The exchange lets only the first reason reach the log.
    if (!std::exchange(isExhausted_, true)) LogError(log_, "Parsing stopped: ", reason, ".");
    return false;
}

// An attribute width="100" costs 16 + 5 for the name and 16 + 3 for the value, 40 in all.
std::size_t CExpansionBudget::Measure(const Containers::IConstNamedAttributes& attributes) {
    constexpr std::size_t kCostOfAnyText = 16;
    std::size_t size = 0;
    for (const auto& texts : {attributes.NewNameIterator(), attributes.NewValueIterator()})
        for (texts->First(); !texts->IsEnd(); texts->Next())
            size += kCostOfAnyText + std::strlen(texts->GetValue());
    return size;
}

} // namespace Vantor::AppEngine
