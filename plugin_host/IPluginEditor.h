#pragma once

#include "graphics/drawers/I2DGraphics.h"

namespace Vantor::Audio::Plugin {

/// The own editor of a hosted plug-in, for the thread of the user interface. Its size is 0 by 0
/// after it was closed.
class IPluginEditor : public virtual Graphics::IConst2DSize {
public:
    /// One that is open elsewhere is closed first. Close it before the view's window goes.
    virtual bool Open(void* parentView) = 0;
    virtual void Close() = 0;
    virtual Core::IEventProvider& GetClosedEvent() const = 0;
    /// To be called some twenty times a second.
    virtual void Idle() = 0;
};

} // namespace Vantor::Audio::Plugin
