#pragma once

#include "plugin/PluginOptions.h"

#include <memory>

namespace Vantor::Audio::DSP {
class CFilterProductInfo;
class IFilter;
} // namespace Vantor::Audio::DSP

namespace Vantor::Audio::Plugin {

class IPackageInfo;
class IPluginGUI;

// All that tells one product from another: each defines these functions.

/// False keeps hosts from making any instance.
bool CanCreatePlugin();
const DSP::CFilterProductInfo& GetPluginObjectInfo();
const IPackageInfo& GetPluginPackageInfo();
/// Hosts store it in projects to find the plug-in again.
int GetPluginUniqueID();
/// In publications a second, until the user sets another.
double GetPluginOutputRefreshRate();
CPluginOptions GetPluginOptions();
std::unique_ptr<DSP::IFilter> CreatePluginFilter();
/// Null for a plug-in without an editor.
std::unique_ptr<IPluginGUI> CreatePluginGUI();

} // namespace Vantor::Audio::Plugin
