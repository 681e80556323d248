#pragma once

#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TListener.h"

#include <functional>
#include <utility>

namespace Vantor::AppEngine {

/// Anything in a skin may name an object of a collection's item, which goes when the count falls.
/// Such an object answers for this interface, which tells of the moment. Owned by the item's model.
class CItemLifetime : public Core::IDisconnect {
public:
    static constexpr const char* kInterfaceId = "{7D1F64A2-93B8-4e05-A6C7-2E58B0F4D319}";

    void Disconnect() override { endEvent_.Notify(); }
    Core::IEventProvider& GetEndEvent() { return endEvent_; }

private:
    Core::CEventProvider endEvent_;
};

/// Has something let go of an item's object in time. Owned by the model of that something.
class CItemWatcher : public Core::IDisconnect {
public:
    CItemWatcher(CItemLifetime& item, std::function<void()> release)
        : release_(std::move(release)) {
        listener_.ListenTo(&item.GetEndEvent());
    }

    void Disconnect() override { listener_.ListenTo(nullptr); }

private:
    void OnEnd() {
        Disconnect();
        release_();
    }

    std::function<void()> release_;
    Core::TListener<CItemWatcher> listener_{this, &CItemWatcher::OnEnd};
};

} // namespace Vantor::AppEngine
