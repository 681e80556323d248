#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/Numbers.h"
#include "plugin/io/SetByGesture.h"

#include <string>
#include <vector>

namespace Vantor::System {
class IThreadInvoker;
}

namespace Vantor::Audio::PluginHost {

/// What a skin offers one hosted plug-in. All is borrowed from its model, and any may be null.
struct CHostingObjects {
    using Param = DataModel::Objects::ICaptureParam;
    using ConstParam = DataModel::Objects::IConstCaptureParam;
    using String = DataModel::Objects::ICaptureString;
    using Property = DataModel::Objects::ICaptureCustomProperty;

    System::IThreadInvoker* invoker = nullptr;
    Property* plugin = nullptr;
    String* pluginsFolder = nullptr;

    ConstParam* sampleRate = nullptr;
    ConstParam* maxBlockSize = nullptr;
    ConstParam* connectedInputs = nullptr;
    ConstParam* connectedOutputs = nullptr;
    /// Not 0 while the model runs.
    ConstParam* alive = nullptr;

    String* name = nullptr;
    Param* error = nullptr;
    Param* loaded = nullptr;
    Param* bypass = nullptr;
    Param* trackUndo = nullptr;

    Param* showEditor = nullptr;
    Param* editorX = nullptr;
    Param* editorY = nullptr;
    std::string titlePrefix;

    /// Tells this plug-in's entries in a shared mapping from the others'. Negative: no mapping.
    int propertyIndex = -1;
    Property* mapping = nullptr;
    String* message = nullptr;
    // By the position in the mapping; each as long as the skin likes.
    std::vector<Param*> controls;
    std::vector<String*> controlNames;
    std::vector<Param*> controlsEnabled;
};

inline int ReadIntOr(const CHostingObjects::ConstParam* param, int fallback) {
    return param ? Core::TruncateToInt(param->GetValue()) : fallback;
}

/// Nothing happens without the object.
template <class Object, class Value>
void SetIfThere(Object* object, const Value& value) {
    if (object) object->SetValue(value);
}

/// The same as an edit of its own, or as part of the one that somebody is making.
template <class Object, class Value>
void EditIfThere(Object* object, const Value& value) {
    if (object) Plugin::SetByGesture(*object, value);
}

template <class Object>
Core::IEventProvider* GetChangesOf(const Object* object) {
    return object ? &object->GetValueChangedEvent() : nullptr;
}

} // namespace Vantor::Audio::PluginHost
