/*
 * Replaces the text if it differs. It is stored before the notification, so listeners already read
 * the new one.
 */
#include "datamodel/Objects/captured/CCaptureString.h"

namespace Vantor::DataModel::Objects {

void CCaptureString::SetValue(const char* text) {
    text = Core::OrEmpty(text);
    if (value_ == text) return;
    StoreValue(text);
    NotifyValueChanged();
}

} // namespace Vantor::DataModel::Objects
