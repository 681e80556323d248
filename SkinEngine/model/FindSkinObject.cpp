/*
 * Looks up an object by its identifier and asks it for one interface, logging which of the two
 * steps failed. The lookup hands its result, null included, to QuerySkinInterface, so both entry
 * points report alike.
 */
#include "SkinEngine/model/FindSkinObject.h"

#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "foundation/Core/CCharString.h"

namespace Vantor::AppEngine {

void* FindSkinInterface(ISkinDynamicObjectsDictionary& objects, const char* id,
                        const char* interfaceId, const char* kindWord) {
    return QuerySkinInterface(objects.Find(id), id, interfaceId, kindWord, objects.GetMessageLog());
}

void* QuerySkinInterface(Runtime::IDynamicObject* object, const char* id, const char* interfaceId,
                         const char* kindWord, Core::IMessageLog* log) {
    void* found = object ? object->QueryInterface(interfaceId) : nullptr;
    // Without a kind word a failure stays silent, as when FindSkinObject is called with isReported
    // false.
    if (found || !kindWord) return found;

    if (object)
        LogError(log, id, ": Unknown ", kindWord, " identifier (wrong object type).");
    else
        LogError(log, id, ": Unknown identifier (object does not exist).");
    return nullptr;
}

} // namespace Vantor::AppEngine
