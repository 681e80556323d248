#include "plugin_host/action/CHostingContext.h"

#include "SkinEngine/ui/window/ISkinUI.h"
#include "SkinEngine/ui/window/ISkinWindow.h"

namespace Vantor::Audio::PluginHost {

CUndoStep::CUndoStep(const CHostingContext& context) : window_(context.window) {
    window_.GetSkinUI().BeginCapture();
}

CUndoStep::~CUndoStep() {
    window_.GetSkinUI().EndCapture();
}

} // namespace Vantor::Audio::PluginHost
