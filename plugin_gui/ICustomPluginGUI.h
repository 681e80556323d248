#pragma once

#include "plugin/editor/IPluginGUI.h"

namespace Vantor::AppEngine {
class ICustomActionFactory;
class ICustomWidgetFactory;
} // namespace Vantor::AppEngine

namespace Vantor::Audio::Plugin {

/// An editor to whose skins a product can add things of its own. They take effect when the next
/// skin is loaded.
class ICustomPluginGUI : public IPluginGUI {
public:
    /// A type of custom action.
    virtual bool RegisterCustomObject(const char* type, AppEngine::ICustomActionFactory* factory,
                                      bool isOwned) = 0;
    virtual bool RegisterCustomWidget(const char* name, AppEngine::ICustomWidgetFactory* factory,
                                      bool isOwned) = 0;
    /// Wins over a variable of that name that describes the plug-in.
    virtual void SetSkinVariable(const char* name, const char* value) = 0;
};

} // namespace Vantor::Audio::Plugin
