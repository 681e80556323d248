#pragma once

#include "foundation/Core/events/TListener.h"

#include <string>

namespace Vantor::AppEngine {
class ISkinModel;
}

namespace Vantor::Audio::Plugin {

/// Keeps the state of a model in a file: reads it once, and writes it after every change. A file
/// that cannot be read or written is no error. The model owns it.
class CGlobalModelAutoLoadSaveUtility {
public:
    CGlobalModelAutoLoadSaveUtility(AppEngine::ISkinModel& model, const char* path);

private:
    void Save();

    AppEngine::ISkinModel& model_;
    const std::string path_;
    const std::string elementName_;
    Core::TListener<CGlobalModelAutoLoadSaveUtility> listener_;
};

} // namespace Vantor::Audio::Plugin
