/*
 * Keeps the account of what the items of a model cost. A receipt charges the budget when it is
 * made, moves its amount to the removed elements when disconnected, and clears it from there when
 * deleted.
 */
#include "SkinEngine/model/collections/CItemBudget.h"

#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr int kMaxNestedChanges = 32;
/// They keep their memory until the running calls have returned.
constexpr int kMaxRemovedElements = 3 * CItemBudget::kElements;

} // namespace

class CItemBudget::CReceipt : public Core::IDisconnect {
public:
    CReceipt(CItemBudget& budget, int elements) : budget_(budget), elements_(elements) {
        budget_.elementsLeft_ -= elements_;
    }

    ~CReceipt() override {
        // An item may be deleted without a disconnect; giving back here first keeps the
        // subtraction below matched by an addition.
        CReceipt::Disconnect();
        budget_.removedElements_ -= elements_;
        budget_.hasRefused_ = false;
    }

    void Disconnect() override {
        // A second call must not credit the same elements twice.
        if (std::exchange(isGivenBack_, true)) return;
        budget_.elementsLeft_ += elements_;
        budget_.removedElements_ += elements_;
    }

private:
    CItemBudget& budget_;
    const int elements_;
    bool isGivenBack_ = false;
};

std::unique_ptr<Core::IDisconnect> CItemBudget::PayForItem(int contentElements) {
    // Content of 100 elements costs 164.
    return std::make_unique<CReceipt>(*this, kElementsPerItem + contentElements);
}

bool CItemBudget::AllowsItems() const {
    // Exactly 0 left still passes, -1 does not.
    return elementsLeft_ >= 0 && removedElements_ <= kMaxRemovedElements &&
           runningChanges_ <= kMaxNestedChanges;
}

bool CItemBudget::NoteRefusal() {
    return !std::exchange(hasRefused_, true);
}

} // namespace Vantor::AppEngine
