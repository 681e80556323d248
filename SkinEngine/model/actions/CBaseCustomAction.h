#pragma once

#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/actions/ICustomAction.h"

#include <utility>

namespace Vantor::AppEngine {

/// Keeps the log that an Interface with SetLog is given.
template <class Interface>
class TWithLog : public Interface {
public:
    Core::IMessageLog* SetLog(Core::IMessageLog* log) override { return std::exchange(log_, log); }

protected:
    Core::IMessageLog* log_ = nullptr;
};

using CBaseCustomActionFactory = TWithLog<ICustomActionFactory>;

class CBaseCustomAction : public TWithLog<ICustomAction> {
protected:
    /// Null, with an error that calls the kind by the word given, when there is no such object.
    template <class Interface>
    Interface* Find(IAppModelConnect& model, const char* id, const char* kindWord) const {
        return static_cast<Interface*>(QuerySkinInterface(
            model.GetObject(id), id, Runtime::kInterfaceIdOf<Interface>, kindWord, log_));
    }
};

} // namespace Vantor::AppEngine
