/*
 * Keeps the shared manager in a local static, which C++ constructs just once.
 */
#include "graphics/GUI/CResourcesManager.h"

namespace Vantor::GUI {

CResourcesManager& CResourcesManager::GetInstance() {
    static CResourcesManager manager;
    return manager;
}

} // namespace Vantor::GUI
