/*
 * Works out whether an item's link rests, from the pause asked for by the caller and the rest
 * state of the owner model. A change of either runs Update, which computes the result afresh, so
 * neither can undo the other.
 */
#include "SkinEngine/model/collections/CItemLink.h"

#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/IRefreshTime.h"

#include <algorithm>
#include <utility>

namespace Vantor::AppEngine {

CItemLink::CItemLink(DataModel::IDisconnectAndPause* link, ISkinModel& owner,
                     std::vector<std::string> userTargets)
    : link_(link), owner_(owner), userTargets_(std::move(userTargets)) {
    listener_.ListenTo(&owner.GetRestEvent());
}

void CItemLink::Pause(bool isPaused) {
    isPaused_ = isPaused;
    Update();
}

void CItemLink::Disconnect() {
    // Stops listening first, so that no later rest event reaches a link that is already
    // disconnected.
    listener_.ListenTo(nullptr);
    link_->Disconnect();
}

void CItemLink::Update() {
    link_->Pause(isPaused_ || IsResting());
}

bool CItemLink::IsResting() const {
    const ISkinModel::ERest rest = owner_.GetRest();
    // AllLinks rests every link and OwnLinks leaves it to the targets below.
    if (rest != ISkinModel::ERest::OwnLinks) return rest == ISkinModel::ERest::AllLinks;
    // One target in the state is enough; without targets the link goes on.
    return std::ranges::any_of(userTargets_, [this](const auto& id) { return IsInState(id); });
}

/// Besides persistent objects that is what lies outside the skin, also behind an animation.
bool CItemLink::IsInState(const std::string& id) const {
    if (owner_.GetPersistentObjects().Find(id.c_str())) return true;
    // Looked up on each call, so no pointer to an object is kept between updates.
    Runtime::IDynamicObject* const object = owner_.GetObjects().Find(id.c_str());
    if (!object) return false;
    if (Runtime::Query<Core::IRefreshTime>(*object)) return true;
    // The object may not answer for a refresh time itself while its captured parameter has one.
    // Without such a parameter the cast gets null and yields false.
    const auto* const param = Runtime::Query<Objects::ICaptureParam>(*object);
    return dynamic_cast<const Core::IRefreshTime*>(param) != nullptr;
}

} // namespace Vantor::AppEngine
