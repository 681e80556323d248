#pragma once

#include "plugin/settings/IAudioPluginDataPath.h"

namespace Vantor::AppEngine {
class CGUISkinWindow;
}

// What the editor tells about the product. On its thread.
namespace Vantor::Audio::Plugin {

class CGUIConnections;

/// A page of the maker's web site, in the user's browser.
void OpenWebPage(const char* path);
/// A file or folder that comes with the plug-in, in the user's program for it.
void OpenDocument(const CGUIConnections& plugin,
                  const char* (IAudioPluginDataPath::*getPath)() const);
/// The product's own skin for that, or else a message. Returns when it is closed.
void ShowAboutBox(const CGUIConnections& plugin, AppEngine::CGUISkinWindow& skin);

} // namespace Vantor::Audio::Plugin
