#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/Core/IMessageLog.h"

#include <cstddef>

namespace Vantor::AppEngine {

/// Bounds the work of one parse: a few lines of templates, repeats or variables can ask for more
/// than any computer can do. Each Spend is false from the moment the budget is used up, which is
/// reported once. The costs only have to follow time and memory roughly.
class CExpansionBudget {
public:
    /// No element's attributes may be larger, in bytes.
    static constexpr std::size_t kMaxAttributesSize = 1 << 20;
    static constexpr int kDefaultElements = 1'000'000;

    explicit CExpansionBudget(Core::IMessageLog* log) : log_(log) {}

    void SetLimit(int elements);
    /// At most one more than the limit.
    int GetSpentElements() const;
    void Restart();
    bool IsExhausted() const { return isExhausted_; }

    bool SpendBytes(std::size_t bytes);
    bool SpendElements(std::size_t count) { return SpendBytes(count * kElementCost); }
    bool SpendAttributes(const Containers::IConstNamedAttributes& attributes);
    bool SpendFile() { return SpendElements(kElementsPerFile); }
    bool SpendFormula(std::size_t length) {
        return SpendElements(kElementsPerFormula + length / 2);
    }
    /// Ends the parse for another reason than its size. Always false.
    bool GiveUp(const char* reason);

    static std::size_t Measure(const Containers::IConstNamedAttributes& attributes);

private:
    static constexpr std::size_t kElementCost = 256;
    static constexpr std::size_t kElementsPerFile = 64;
    static constexpr std::size_t kElementsPerFormula = 8;

    Core::IMessageLog* log_;
    std::size_t limit_ = kDefaultElements * kElementCost;
    std::size_t spent_ = 0;
    bool isExhausted_ = false;
};

} // namespace Vantor::AppEngine
