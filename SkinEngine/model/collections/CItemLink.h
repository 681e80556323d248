#pragma once

#include "SkinEngine/model/ISkinModel.h"
#include "datamodel/IDisconnectAndPause.h"
#include "foundation/Core/events/TListener.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor::AppEngine {

/// Owns a link of a collection's item. While a state is applied to the owner model the items go on:
/// what their links make of the new values is part of what they show. But a link that follows the
/// user only would take the state for an edit, and overwrite a target whose value it brings, too.
class CItemLink : public DataModel::IDisconnectAndPause {
public:
    /// The identifiers are the targets of a link that follows the user only.
    CItemLink(DataModel::IDisconnectAndPause* link, ISkinModel& owner,
              std::vector<std::string> userTargets);

    void Pause(bool isPaused) override;
    void Disconnect() override;

private:
    void Update();
    bool IsResting() const;
    bool IsInState(const std::string& id) const;

    const std::unique_ptr<DataModel::IDisconnectAndPause> link_;
    ISkinModel& owner_;
    const std::vector<std::string> userTargets_;
    bool isPaused_ = false;
    Core::TListener<CItemLink> listener_{this, &CItemLink::Update};
};

} // namespace Vantor::AppEngine
