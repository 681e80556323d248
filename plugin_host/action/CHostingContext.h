#pragma once

namespace Vantor::AppEngine {
class ISkinModel;
class ISkinWindow;
} // namespace Vantor::AppEngine

namespace Vantor::Core {
class ICommand;
}

namespace Vantor::Audio::PluginHost {

/// The editor around a skin that hosts plug-ins.
struct CHostingContext {
    AppEngine::ISkinWindow& window;
    Core::ICommand& stateChanged;
    /// Has the preferences; may be null.
    AppEngine::ISkinModel* globalModel;
};

/// While it lives, all changes to the skin make one step of undo. Never keep one across a dialog:
/// the skin may be gone afterwards.
class CUndoStep {
public:
    explicit CUndoStep(const CHostingContext& context);
    CUndoStep(const CUndoStep&) = delete;
    CUndoStep& operator=(const CUndoStep&) = delete;
    ~CUndoStep();

private:
    AppEngine::ISkinWindow& window_;
};

} // namespace Vantor::Audio::PluginHost
