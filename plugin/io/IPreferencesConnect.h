#pragma once

namespace Vantor::Runtime {
class INamedObjectsFactory;
}

namespace Vantor::Audio::Plugin {

/// To be implemented by custom-property values that look up preferences among the objects of the
/// plug-in's model.
class IPreferencesConnect {
public:
    static constexpr const char* kInterfaceId = "{E00CA5A9-58FA-4e78-B724-556D1F9F9E2D}";

    /// The factory is only there during the call.
    virtual void Connect(Runtime::INamedObjectsFactory& preferences) = 0;
    /// The link is no part of the value: it also ends for one that is shared.
    virtual void Disconnect() const = 0;
    virtual ~IPreferencesConnect() = default;
};

} // namespace Vantor::Audio::Plugin
