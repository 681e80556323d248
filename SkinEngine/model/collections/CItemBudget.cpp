#include "SkinEngine/model/collections/CItemBudget.h"

#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr int kMaxNestedChanges = 32;

} // namespace

class CItemBudget::CReceipt : public Core::IDestroy {
public:
    CReceipt(CItemBudget& budget, int elements) : budget_(budget), elements_(elements) {
        budget_.elementsLeft_ -= elements_;
    }

    ~CReceipt() override {
        budget_.elementsLeft_ += elements_;
        budget_.hasRefused_ = false;
    }

private:
    CItemBudget& budget_;
    const int elements_;
};

std::unique_ptr<Core::IDestroy> CItemBudget::PayForItem(int contentElements) {
    return std::make_unique<CReceipt>(*this, kElementsPerItem + contentElements);
}

bool CItemBudget::AllowsItems() const {
    return elementsLeft_ >= 0 && runningChanges_ <= kMaxNestedChanges;
}

bool CItemBudget::NoteRefusal() {
    return !std::exchange(hasRefused_, true);
}

} // namespace Vantor::AppEngine
