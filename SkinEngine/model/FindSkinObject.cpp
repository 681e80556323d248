#include "SkinEngine/model/FindSkinObject.h"

#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "foundation/Core/CCharString.h"

namespace Vantor::AppEngine {

void* FindSkinInterface(ISkinDynamicObjectsDictionary& objects, const char* id,
                        const char* interfaceId, const char* kindWord) {
    Runtime::IDynamicObject* object = objects.Find(id);
    void* found = object ? object->QueryInterface(interfaceId) : nullptr;
    if (found || !kindWord) return found;

    Core::IMessageLog* log = objects.GetMessageLog();
    id = Core::OrEmpty(id);
    if (object)
        LogError(log, id, ": Unknown ", kindWord, " identifier (wrong object type).");
    else
        LogError(log, id, ": Unknown identifier (object does not exist).");
    return nullptr;
}

} // namespace Vantor::AppEngine
