#pragma once

namespace Vantor::Audio::Plugin {

/// A preset that the user can choose. It belongs to one plug-in instance.
class IPreset {
public:
    /// Never null.
    virtual const char* GetName() const = 0;
    /// Makes it the current preset and applies it. False when there is nothing to apply.
    virtual bool Load() = 0;
    /// Whether somebody has removed it since it was listed.
    virtual bool IsGone() const { return false; }
    virtual ~IPreset() = default;
};

} // namespace Vantor::Audio::Plugin
