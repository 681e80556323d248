#pragma once

#include "foundation/Containers/Folder.h"
#include "plugin/presets/CXMLPresetFile.h"

namespace Vantor::Audio::Plugin {

using CPresetFiles =
    CoreUtilities::TDynamicCollection<CXMLPresetFile, IPreset, Containers::IVector<IPreset>>;

/// Its items are positions in a list of presets.
using CPresetFolder = Containers::Folder<int, int>;

/// Fills the list with the presets in a folder and below it, and the tree with the folders as they
/// are, each sorted by name. What was in them is gone. The presets of sub-folders come first, and
/// the first one gets the index `firstIndex`. A folder that does not exist holds nothing.
void ScanPresetFolder(const char* path, CPresetFolder& folder, CPresetFiles& presets,
                      IPresetFileLoader& loader, int firstIndex);

} // namespace Vantor::Audio::Plugin
