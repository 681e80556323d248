#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/Core/IMessageLog.h"
#include "foundation/Runtime/IDynamicObject.h"

#include <memory>

namespace Vantor::System {
class IThreadInvoker;
class ITimerProvider;
} // namespace Vantor::System

namespace Vantor::AppEngine {

class CSkinModelFactory;

/// The skin's model as a custom action or widget sees it. Valid during their Connect only.
class IAppModelConnect {
public:
    /// Null when there is none, which is not reported; always null in the pre-parse, where asking
    /// makes the parse build the object. The object lives until the caller is disconnected.
    virtual Runtime::IDynamicObject* GetObject(const char* id) = 0;
    virtual System::IThreadInvoker* GetThreadInvoker() const = 0;
    virtual System::ITimerProvider* GetTimerProvider() const = 0;
    virtual ~IAppModelConnect() = default;
};

/// What an ACTION element of a registered type does. Each element makes two: the one of the
/// pre-parse is connected to nothing, disconnected and deleted. Lives on the thread of the model.
class ICustomAction {
public:
    /// Borrowed, may be null. Returns the previous one.
    virtual Core::IMessageLog* SetLog(Core::IMessageLog* log) = 0;
    /// Asks for every object it needs, also when the first is not found. False fails the skin.
    virtual bool Connect(IAppModelConnect& model) = 0;
    /// May come more than once, and without a Connect.
    virtual void Disconnect() = 0;
    virtual void Execute() = 0;
    virtual ~ICustomAction() = default;
};

class ICustomActionFactory {
public:
    /// Borrowed, may be null. Returns the previous one.
    virtual Core::IMessageLog* SetLog(Core::IMessageLog* log) = 0;
    /// Null when the attributes make no action; the factory reports why.
    virtual std::unique_ptr<ICustomAction>
    Create(const Containers::IConstNamedAttributes& attributes,
           CSkinModelFactory& modelFactory) = 0;
    virtual ~ICustomActionFactory() = default;
};

} // namespace Vantor::AppEngine
