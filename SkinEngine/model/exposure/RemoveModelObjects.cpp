/*
 * Looks up each identifier of the source in both models, and removes it from the target only where
 * the two lookups give the same result.
 */
#include "SkinEngine/model/exposure/RemoveModelObjects.h"

#include "SkinEngine/model/ISkinModel.h"
#include "SkinEngine/model/ObjectIds.h"

namespace Vantor::AppEngine {

void RemoveModelObjects(ISkinModel& target, ISkinModel& source) {
    for (const std::string& id : GetObjectIds(source.GetObjects()))
        if (target.GetObjects().Find(id.c_str()) == source.GetObjects().Find(id.c_str()))
            target.RemoveObject(id.c_str());
}

} // namespace Vantor::AppEngine
