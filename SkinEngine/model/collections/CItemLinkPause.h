#pragma once

#include "datamodel/IDisconnectAndPause.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/Core/values/IEnable.h"

namespace Vantor::AppEngine {

/// Has a link of a collection's item rest also while the links of the owner model do. The item's
/// model owns it and has the link right before it, so that it has the last word.
class CItemLinkPause : public DataModel::IDisconnectAndPause {
public:
    CItemLinkPause(DataModel::IDisconnectAndPause& link, const Core::IConstEnable& ownerLinks)
        : link_(link), ownerLinks_(ownerLinks) {
        listener_.ListenTo(&ownerLinks.GetEnabledChangedEvent());
    }

    void Pause(bool isPaused) override {
        isPaused_ = isPaused;
        Update();
    }
    void Disconnect() override { listener_.ListenTo(nullptr); }

private:
    void Update() { link_.Pause(isPaused_ || !ownerLinks_.IsEnabled()); }

    DataModel::IDisconnectAndPause& link_;
    const Core::IConstEnable& ownerLinks_;
    bool isPaused_ = false;
    Core::TListener<CItemLinkPause> listener_{this, &CItemLinkPause::Update};
};

} // namespace Vantor::AppEngine
