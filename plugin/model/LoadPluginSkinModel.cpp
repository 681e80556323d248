#include "plugin/model/LoadPluginSkinModel.h"

#include "SkinEngine/model/exposure/ExposeModelObjects.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"

namespace Vantor::AppEngine {

bool LoadPluginSkinModel(const char* path, ISkinModel& model,
                         const Audio::Plugin::IPluginGUIConnections& plugin, Core::IMessageLog* log,
                         Core::ICommand* valueHook, Core::ICommand* editHook,
                         ISkinModel* firstOther, ISkinModel* secondOther) {
    CSkinParser parser(log);
    CSkinModelFactory factory(log, parser, model);
    ExposePluginDefines(plugin, factory.GetDefines());
    if (!factory.PreParse(path)) return false;

    ExposePluginObjects(plugin, model, &model.GetExposure(),
                        {.stateChanged = valueHook, .trackedStateChanged = editHook});
    for (ISkinModel* other : {firstOther, secondOther})
        if (other) ExposeModelObjects(model, *other, &model.GetExposure());
    return factory.Parse(path, true);
}

} // namespace Vantor::AppEngine
