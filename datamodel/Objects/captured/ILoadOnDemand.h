#pragma once

namespace Vantor::DataModel::Objects {

class IDynamicPropertyValue;

/// To be implemented by custom-property values that stand for foreign code. Documents come from
/// anywhere, so reading such a value only notes what it says.
class ILoadOnDemand {
public:
    static constexpr const char* kInterfaceId = "{6F0C3A7E-52B1-4d96-A8E4-1B7D90C2F35A}";

    /// False from the reading until Load has succeeded.
    virtual bool IsLoaded() const = 0;
    /// Shares what the value before it has loaded, if both name the same, and lets go of anything
    /// else. Loads nothing.
    virtual void TakeOver(const IDynamicPropertyValue& predecessor) = 0;
    /// Runs the code and gives it what was read. Only for whoever holds the property in order to
    /// run it, on that holder's thread.
    virtual void Load() = 0;
    virtual ~ILoadOnDemand() = default;
};

} // namespace Vantor::DataModel::Objects
