#pragma once

#include "datamodel/IObjectInfo.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/ICommand.h"
#include "foundation/Core/values/IEnable.h"
#include "foundation/Runtime/ClassIds.h"

#include <memory>

namespace Vantor::Graphics {
class I2DGraphics;
}

namespace Vantor::DataModel::Objects {

class IConstActionInfo : public virtual IConstObjectInfo {
public:
    /// The icon, or null.
    virtual const Graphics::I2DGraphics* GetGraphics() const = 0;
};

class IActionInfo : public virtual IConstActionInfo, public virtual IObjectInfo {
public:
    virtual void SetGraphics(std::shared_ptr<const Graphics::I2DGraphics> icon) = 0;
};

/// What a menu entry or a button does: a named command that can be out of use.
class IConstAction : public virtual Core::IConstEnable, public virtual Core::ICommand {
public:
    virtual const IConstActionInfo& GetInfo() const = 0;
};

class IAction : public virtual IConstAction, public virtual Core::IEnable {};

/// An action that can let go of what it does.
class IConstActionWrapper : public virtual IAction, public virtual Core::IDisconnect {};

} // namespace Vantor::DataModel::Objects

template <>
inline constexpr const char*
    Vantor::Runtime::kInterfaceIdOf<Vantor::DataModel::Objects::IConstAction> =
        "{4C631B07-8FDD-4987-9124-736B79C0F3E0}";
