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

    /// Between the two passes over the skin's file.
    void Expose(const AppEngine::ISkinModelExposure& requests);
    /// After the skin is unloaded.
    void Release();

private:
    void ExposeActions(const AppEngine::ISkinModelExposure& requests);
    void ExposeSetupActions(const AppEngine::ISkinModelExposure& requests, EParamSide side);
    void ExposePreset(const AppEngine::ISkinModelExposure& requests);
    void ExposePlugin(const AppEngine::ISkinModelExposure& requests);
    void StopDefaultMIDIInput();
    void StopDefaultMIDIOutput();

    CEditorCore& core_;
    CEditorActions& actions_;
    Core::TCommand<CSkinObjects> stopDefaultMIDIInput_{this, &CSkinObjects::StopDefaultMIDIInput};
    Core::TCommand<CSkinObjects> stopDefaultMIDIOutput_{this, &CSkinObjects::StopDefaultMIDIOutput};
    std::vector<std::unique_ptr<DataModel::Objects::IConstAction>> setupActions_;
};

} // namespace Vantor::Audio::Plugin
