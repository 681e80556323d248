#pragma once

#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/ui/builder/CSkinUIElementsHandler.h"

#include <optional>
#include <string>

namespace Vantor::Layout {
class ILayoutCell;
}

namespace Vantor::AppEngine {

class ISkinWindow;

/// Reads a skin file into its window, in two passes: the first collects the names that the skin
/// asks for, the second builds the model and the interface. A part of that window.
class CSkinUIFactory {
public:
    CSkinUIFactory(Core::IMessageLog* log, ISkinWindow& window);

    bool PreParse(const char* path);
    /// Begins with the first pass unless that was just made over this file. What a failed pass has
    /// built is left to the window's unload.
    bool Parse(const char* path);
    /// The model was cleared, and with it what the first pass had found.
    void ForgetPreParse() { preParsedFile_.reset(); }

    CSkinModelFactory& GetModelFactory() { return handler_.GetModelFactory(); }
    /// From the next pass on.
    void RegisterCustomElement(CCustomElement element) {
        handler_.AddCustomElement(std::move(element));
    }

private:
    bool ReadFile(const char* path);
    bool BuildWidgets();

    Core::IMessageLog* const log_;
    ISkinWindow& window_;
    CSkinParser parser_;
    CSkinUIElementsHandler handler_;
    std::optional<std::string> preParsedFile_;
    Layout::ILayoutCell* rootCell_ = nullptr; // during the second pass
};

} // namespace Vantor::AppEngine
