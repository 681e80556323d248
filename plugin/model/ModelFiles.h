#pragma once

#include <functional>
#include <memory>

namespace Vantor::Core {
class IMessageLog;
}

namespace Vantor::System {
class CMessageLoop;
}

namespace Vantor::AppEngine {
class ISkinModel;
}

// Models made from files. They are loaded, used and released on the one thread that all of them
// share. A file with an error gives null, and nobody is told why.

namespace Vantor::Audio::Plugin {

using CModelPtr = std::shared_ptr<AppEngine::ISkinModel>;

/// What documents call a model of that name: "model" where they cannot hold the name itself.
const char* GetStoredName(const char* name);

CModelPtr LoadModel(System::CMessageLoop& thread,
                    const std::function<void(AppEngine::ISkinModel&, Core::IMessageLog&)>& load);

/// Reads the file unless another instance holds its model already.
CModelPtr LoadSharedModel(System::CMessageLoop& thread, const char* path);
/// The same for a model whose state is kept in the folder, if that is not empty.
CModelPtr LoadGlobalModel(System::CMessageLoop& thread, const char* path, const char* stateFolder);

} // namespace Vantor::Audio::Plugin
