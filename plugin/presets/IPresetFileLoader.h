#pragma once

namespace Vantor::Audio::Plugin {

/// What a preset asks of the plug-in instance that it belongs to.
class IPresetFileLoader {
public:
    /// Makes the preset of this index the one from which the next and the previous are counted. A
    /// built-in one also gives its name; a file does that only when it loads. An index without a
    /// preset, a negative one too, changes nothing.
    virtual void SetCurrentPreset(int index) = 0;
    /// Applies the state in the file; false, and nothing changed, when there is none.
    virtual bool LoadPreset(const char* path) = 0;
    virtual ~IPresetFileLoader() = default;
};

} // namespace Vantor::Audio::Plugin
