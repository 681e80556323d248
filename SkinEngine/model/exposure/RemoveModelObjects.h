#pragma once

namespace Vantor::AppEngine {

class ISkinModel;

/// Takes the objects of the source, such as an item of a collection, out of the target that they
/// were also registered in. An object of the target's own under the same identifier stays.
void RemoveModelObjects(ISkinModel& target, ISkinModel& source);

} // namespace Vantor::AppEngine
