#pragma once

#include "plugin_gui/dialogs/CMIDISettingParams.h"

#include <memory>
#include <vector>

namespace Vantor::AppEngine {
class ISkinModelExposure;
}
namespace Vantor::DataModel::Objects {
class IConstAction;
}

namespace Vantor::Audio::Plugin {

class CEditorCore;
struct CEditorActions;

/// Puts the plug-in and the editor into the model of a skin, as far as the skin asks for them. A
/// member of the editor, on its thread.
class CSkinObjects {
public:
    CSkinObjects(CEditorCore& core, CEditorActions& actions);
    ~CSkinObjects();

    // Both between the two passes over the skin's file: the preset's name and mark, and the rest.
    void ExposePreset(const AppEngine::ISkinModelExposure& requests);
    void Expose(const AppEngine::ISkinModelExposure& requests);

    /// After the skin is unloaded. A command whose menu is open stays until that is closed.
    void Release();
    /// Before the plug-in goes. Nothing stays.
    void Disconnect();

private:
    void ExposeActions(const AppEngine::ISkinModelExposure& requests);
    void ExposeSetupActions(const AppEngine::ISkinModelExposure& requests, EParamSide side);
    void ExposePlugin(const AppEngine::ISkinModelExposure& requests);
    void ExposeModels(const AppEngine::ISkinModelExposure& requests);
    void RunHeld(std::shared_ptr<Core::ICommand> command);
    void StopDefaultMIDIInput();
    void StopDefaultMIDIOutput();

    CEditorCore& core_;
    CEditorActions& actions_;
    Core::TCommand<CSkinObjects> stopDefaultMIDIInput_{this, &CSkinObjects::StopDefaultMIDIInput};
    Core::TCommand<CSkinObjects> stopDefaultMIDIOutput_{this, &CSkinObjects::StopDefaultMIDIOutput};
    std::vector<std::unique_ptr<DataModel::Objects::IConstAction>> setupActions_;
    std::shared_ptr<Core::ICommand> runningCommand_;
};

} // namespace Vantor::Audio::Plugin
