#pragma once

#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObjectFactory.h"
#include "foundation/System/threads/CMTEventProvider.h"

namespace Vantor::Audio::Plugin {

/// What the factories of a filter's inputs and outputs have in common: description, events and edit
/// gesture. Their events fire on the thread that made the change.
template <class T, class Info, class CInfo>
using TMTCaptureFactory = DataModel::TCaptureGesture<
    DataModel::TDescribedCapture<DataModel::TIConstCaptureObjectFactory<T, Info>, CInfo,
                                 System::CMTEventProvider>,
    DataModel::TICaptureObjectFactory<T, Info>>;

inline char* CloneValue(const char* text) {
    return Core::StringDuplicate(text);
}

template <class Object>
Object* CloneValue(const Object& object) {
    return object.Clone();
}

} // namespace Vantor::Audio::Plugin
