#include "dsp/CFilterProductInfo.h"
#include "dsp/IProcessInfo.h"
#include "foundation/Containers/INamedAttributes.h"
#include "plugin/editor/IPluginGUIConnections.h"
#include "plugin/model/ExposePlugin.h"
#include "plugin/settings/FolderPaths.h"
#include "plugin/settings/IAudioPluginDataPath.h"

#include <string>
#include <utility>

namespace Vantor::AppEngine {

using namespace Audio::Plugin;

namespace {

void ExposeTexts(const IPluginGUIConnections& plugin, Containers::INamedAttributes& defines) {
    const IAudioPluginDataPath* paths = plugin.GetDataPath();
    defines.SetValue("PLUGIN_DATA_PATH", GetPluginDataFolderPath());
    defines.SetValue("PLUGIN_USER_DOCUMENTS_PATH", paths ? paths->GetUserDataFolderPath() : "");

    const Audio::DSP::IConstFilterProductInfo* product = plugin.GetProductInfo();
    defines.SetValue("PLUGIN_NAME", product ? product->GetName() : "");
    defines.SetValue("PLUGIN_SHORT_NAME", product ? product->GetShortName() : "");
    defines.SetValue("PLUGIN_VENDOR", product ? product->GetVendor() : "");
    defines.SetValue("PLUGIN_VERSION", product ? product->GetVersion() : "");
}

void ExposeCounts(const IPluginGUIConnections& plugin, Containers::INamedAttributes& defines) {
    const Audio::DSP::IIOConfiguration* channels = plugin.GetIOConfiguration();
    const std::pair<const char*, const Containers::IConstCount*> lists[] = {
        {"PLUGIN_INPUTS_COUNT", channels ? &channels->GetInputs() : nullptr},
        {"PLUGIN_OUTPUTS_COUNT", channels ? &channels->GetOutputs() : nullptr},
        {"PLUGIN_INPUT_PARAMS_COUNT", plugin.GetInputParams()},
        {"PLUGIN_INPUT_STRINGS_COUNT", plugin.GetInputStrings()},
        {"PLUGIN_INPUT_CURVES_COUNT", plugin.GetInputCurves()},
        {"PLUGIN_INPUT_SURFACES_COUNT", plugin.GetInputSurfaces()},
        {"PLUGIN_INPUT_CUSTOM_PROPERTIES_COUNT", plugin.GetInputCustomProperties()},
        {"PLUGIN_OUTPUT_PARAMS_COUNT", plugin.GetOutputParams()},
        {"PLUGIN_PRIVATE_OUTPUT_PARAMS_COUNT", plugin.GetPrivateOutputParams()},
        {"PLUGIN_OUTPUT_STRINGS_COUNT", plugin.GetOutputStrings()},
        {"PLUGIN_OUTPUT_CURVES_COUNT", plugin.GetOutputCurves()},
        {"PLUGIN_OUTPUT_SURFACES_COUNT", plugin.GetOutputSurfaces()},
        {"PLUGIN_OUTPUT_CUSTOM_PROPERTIES_COUNT", plugin.GetOutputCustomProperties()},
    };
    for (const auto& [name, list] : lists)
        defines.SetValue(name, std::to_string(list ? list->GetCount() : 0).c_str());
}

} // namespace

void ExposePluginDefines(const IPluginGUIConnections& plugin,
                         Containers::INamedAttributes& defines) {
    ExposeTexts(plugin, defines);
    ExposeCounts(plugin, defines);
}

} // namespace Vantor::AppEngine
