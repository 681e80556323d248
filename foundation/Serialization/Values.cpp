/*
 * Reads texts and builds the keys of stored lists. Writers and readers share both key functions,
 * so another key form would no longer find the lists that are already stored.
 */
#include "foundation/Serialization/Values.h"

namespace Vantor::Serialization {

bool ReadValue(const IReadDataStream& stream, const char* name, Core::CCharString& out) {
    char* text = nullptr;
    if (!stream.ReadString(name, text) || !text) return false;
    out.Attach(text);
    return true;
}

Core::CCharString CountKey(const char* prefix) {
    Core::CCharString key(prefix);
    key.Append("Count", false);
    return key;
}

Core::CCharString IndexedKey(const char* prefix, int index) {
    Core::CCharString key(prefix), digits;
    Core::IntToString(index, digits, false);
    key.Append(digits, false);
    return key;
}

} // namespace Vantor::Serialization
