#pragma once

#include "plugin/model/ExposePlugin.h"

namespace Vantor::Core {
class IMessageLog;
}

namespace Vantor::AppEngine {

/// Builds a model file that sees the plug-in, as a skin does, and the exposed objects of up to two
/// other models of the same thread, and enables the model. The value hook runs for every change of
/// an input that the model names, the edit hook behind it. Hooks and other models may be null.
bool LoadPluginSkinModel(const char* path, ISkinModel& model,
                         const Audio::Plugin::IPluginGUIConnections& plugin, Core::IMessageLog* log,
                         Core::ICommand* valueHook, Core::ICommand* editHook,
                         ISkinModel* firstOther, ISkinModel* secondOther);

} // namespace Vantor::AppEngine
