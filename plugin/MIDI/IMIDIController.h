#pragma once

#include "foundation/Containers/IVector.h"

namespace Vantor::Audio::Plugin {

class IConstMIDICCMessage;
class IMIDICCSetting;

/// The MIDI side of a plug-in. Settings stand in the order of the parameters; their number never
/// changes.
class IMIDIController {
public:
    using CSettings = Containers::IVector<IMIDICCSetting>;
    using CConstSettings = Containers::IConstVector<IMIDICCSetting>;

    virtual const CConstSettings& GetInputSettings() const = 0;
    virtual CSettings& GetInputSettings() = 0;
    virtual const CConstSettings& GetOutputSettings() const = 0;
    virtual CSettings& GetOutputSettings() = 0;
    /// Its events fire on the audio thread: listen through a CConstMIDICCMessageTimerProxy.
    virtual const IConstMIDICCMessage& GetLastMessage() const = 0;
    virtual ~IMIDIController() = default;
};

} // namespace Vantor::Audio::Plugin
