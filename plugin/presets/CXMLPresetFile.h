#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/System/files/CFilePath.h"
#include "foundation/System/files/Files.h"
#include "plugin/presets/IPreset.h"
#include "plugin/presets/IPresetFileLoader.h"

namespace Vantor::Audio::Plugin {

inline constexpr const char* kPresetFiles = "*.preset";
inline constexpr const char* kPresetSuffix = kPresetFiles + 1;

/// Whether a file passes for a preset: in the menu and the panels, and never as a skin.
inline bool IsPresetFile(const char* path) {
    return Core::MatchWildcard(path, kPresetFiles, false);
}

/// A preset that is a file, named like it. Lists hold it by value; the internals must outlive it.
class CXMLPresetFile : public IPreset {
public:
    void SetInternals(IPresetFileLoader* internals) { internals_ = internals; }

    /// The index counts through all presets of the plug-in instance.
    void SetPath(int index, const char* path) {
        index_ = index;
        path_ = path;
        name_ = path_.GetFileNameWithoutExtension().c_str();
    }

    const char* GetPath() const { return path_.GetString(); }
    const char* GetName() const override { return name_; }
    bool IsGone() const override { return !System::FileExists(path_.GetString()); }

    bool Load() override {
        if (!internals_) return false;
        internals_->SetCurrentPreset(index_);
        return internals_->LoadPreset(path_.GetString());
    }

private:
    System::CFilePath path_;
    Core::CCharString name_;
    int index_ = -1;
    IPresetFileLoader* internals_ = nullptr;
};

} // namespace Vantor::Audio::Plugin
