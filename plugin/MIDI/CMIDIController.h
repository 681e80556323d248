#pragma once

#include "foundation/CoreUtilities/TCollection.h"
#include "plugin/MIDI/CMIDICCMessage.h"
#include "plugin/MIDI/CMIDICCSetting.h"
#include "plugin/MIDI/IMIDIController.h"

namespace Vantor::Audio::Plugin {

/// A fixed number of settings held by value.
template <class Setting>
using TMIDICCSettings =
    CoreUtilities::TDynamicCollection<Setting, IMIDICCSetting, Containers::IVector<IMIDICCSetting>,
                                      Core::TNCDynamicVector<Setting>>;

/// Holds the MIDI settings of all parameters that the host sees and the last message. The plug-in
/// core owns it, fills it and acts on it.
class CMIDIController : public IMIDIController {
public:
    using CInputSettings = TMIDICCSettings<CInputMIDICCSetting>;
    using COutputSettings = TMIDICCSettings<CMIDICCSetting>;

    CMIDIController(int inputParams, int outputParams)
        : inputSettings_(inputParams), outputSettings_(outputParams) {}
    CMIDIController(const CMIDIController&) = delete;
    CMIDIController& operator=(const CMIDIController&) = delete;

    const CInputSettings& GetInputSettings() const override { return inputSettings_; }
    CInputSettings& GetInputSettings() override { return inputSettings_; }
    const COutputSettings& GetOutputSettings() const override { return outputSettings_; }
    COutputSettings& GetOutputSettings() override { return outputSettings_; }
    const CMIDICCMessage& GetLastMessage() const override { return lastMessage_; }
    CMIDICCMessage& GetLastMessage() { return lastMessage_; }

private:
    CInputSettings inputSettings_;
    COutputSettings outputSettings_;
    CMIDICCMessage lastMessage_;
};

} // namespace Vantor::Audio::Plugin
