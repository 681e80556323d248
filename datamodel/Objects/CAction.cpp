/*
 * Holds an action's icon and runs its command. Icon and ownership flag travel together, so each
 * replacement decides anew who owns the icon.
 */
#include "datamodel/Objects/CAction.h"

#include "graphics/I2DGraphics.h"

namespace Vantor::DataModel::Objects {

CActionInfo::CActionInfo(const char* name, const char* comment, const Graphics::I2DGraphics* icon,
                         bool owned)
    : CObjectInfo(name, comment), icon_(icon, owned) {}

CActionInfo::~CActionInfo() = default;

void CActionInfo::SetGraphics(const Graphics::I2DGraphics* icon, bool owned) {
    icon_.Set(icon, owned);
}

void CAction::Execute() {
    // Checked in this order, a disabled action never looks at its command.
    if (IsEnabled() && command_.GetObject()) command_->Execute();
}

} // namespace Vantor::DataModel::Objects
