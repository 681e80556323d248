#pragma once

#include "SkinEngine/parser/preprocessor/CExpansionBudget.h"
#include "SkinEngine/parser/preprocessor/CNesting.h"
#include "foundation/Core/IConnect.h"

#include <memory>

namespace Vantor::AppEngine {

/// Bounds what the items of all collections of one model come to together. Their counts come from
/// skins and stored states, and they multiply: with each other where collections nest, and with
/// what the content expands to. Counted in elements of ordinary size, like the limit of a parse.
///
/// A member of the model, and so it outlives the items. Lives on the model's thread.
class CItemBudget {
public:
    static constexpr int kElements = CExpansionBudget::kDefaultElements;
    /// What an item costs before its content: it has a model of its own.
    static constexpr int kElementsPerItem = 64;

    /// Pays for one item, even beyond what is left. The receipt gives the amount back when it is
    /// disconnected, and is deleted with the item.
    [[nodiscard]] std::unique_ptr<Core::IDisconnect> PayForItem(int contentElements);
    /// Negative while the budget is overdrawn.
    int GetElementsLeft() const { return elementsLeft_; }

    /// To be held while the count of a collection changes, which may change those of others.
    [[nodiscard]] CNesting EnterChange() { return CNesting(runningChanges_); }
    /// False once the budget is overdrawn, when changes lead to each other without end, or while
    /// too many removed items wait for their deletion.
    bool AllowsItems() const;

    /// True for the first refusal only, until an item has been deleted: one fault of a skin is
    /// repeated in thousands of items.
    bool NoteRefusal();

private:
    class CReceipt;

    int elementsLeft_ = kElements;
    int removedElements_ = 0;
    int runningChanges_ = 0;
    bool hasRefused_ = false;
};

} // namespace Vantor::AppEngine
