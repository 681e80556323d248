/*
 * Takes a new text, treating null as empty; listeners hear of it only if it differs, and after it
 * is stored.
 */
#include "datamodel/Objects/CCaptureString.h"

namespace Vantor::DataModel::Objects {

void CCaptureString::SetValue(const char* text) {
    if (!text) text = "";
    if (value_ == text) return;
    StoreValue(text);
    NotifyValueChanged();
}

} // namespace Vantor::DataModel::Objects
