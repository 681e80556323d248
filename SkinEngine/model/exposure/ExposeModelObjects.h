#pragma once

namespace Vantor::AppEngine {

class ISkinModel;
class ISkinModelExposure;

/// Adds to the target a cross-thread proxy of each requested object that the source exposes, named
/// by the source's name, a dot and the object's identifier. Actions and collections do not cross.
/// Null requests everything. Runs on the target's thread and waits for the source's; either model
/// may go first.
void ExposeModelObjectsMT(ISkinModel& target, ISkinModel& source,
                          const ISkinModelExposure* requests);

/// For models of one thread. Values still travel by posted commands.
inline void ExposeModelObjects(ISkinModel& target, ISkinModel& source,
                               const ISkinModelExposure* requests) {
    ExposeModelObjectsMT(target, source, requests);
}

} // namespace Vantor::AppEngine
