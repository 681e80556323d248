#pragma once

#include "graphics/CGraphicResourcesManager.h"
#include "graphics/text/CFont.h"

namespace Vantor::GUI {

/// What all editors of a process share: pictures and fonts. User-interface thread only.
class CResourcesManager {
public:
    /// Made when first asked for; goes with the process.
    static CResourcesManager& GetInstance();
    static Graphics::CFontManager& GetFontManager() { return Graphics::GetFontManager(); }

    Graphics::CGraphicResourcesManager& GetGraphicResources() { return graphicResources_; }
    /// See CGraphicResourcesManager::Purge.
    void Purge(bool all) { graphicResources_.Purge(all); }

private:
    CResourcesManager() = default;

    Graphics::CGraphicResourcesManager graphicResources_;
};

} // namespace Vantor::GUI
