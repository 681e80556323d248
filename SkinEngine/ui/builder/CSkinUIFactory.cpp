/*
 * Runs a skin file through one parser twice, with different handlers each time. Parse makes the
 * first pass itself unless preParsedFile_ already names the file; in the second, the root element
 * sets rootCell_ and its closing tag calls BuildWidgets. ReadFile clears the parser and the
 * handler after either pass, failed or not.
 */
#include "SkinEngine/ui/builder/CSkinUIFactory.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/ui/elements/SkinElement.h"
#include "SkinEngine/ui/window/ISkinWindow.h"
#include "gui/Layout/ILayoutCell.h"

#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr const char* kRootTag = "SKIN";

} // namespace

CSkinUIFactory::CSkinUIFactory(Core::IMessageLog* log, ISkinWindow& window)
    : log_(log), window_(window), parser_(log),
      handler_(log, parser_, window.GetSkinUI(), window.GetSkinUI()) {}

bool CSkinUIFactory::PreParse(const char* path) {
    LogInformation(log_, "Pre-Parsing the model...");
    ForgetPreParse();
    parser_.Reset();
    handler_.RegisterPreParseHandlers();
    handler_.RegisterPreParse(kRootTag, PreParseSkin);
    if (!ReadFile(path)) return false;
    // Set only on success, so a failed pass is not taken for a finished one.
    preParsedFile_ = Core::OrEmpty(path);
    return true;
}

bool CSkinUIFactory::Parse(const char* path) {
    if (preParsedFile_ == Core::OrEmpty(path) || PreParse(path)) {
        LogInformation(log_, "Parsing the skin...");
        // The first pass serves one second pass; parsing the same file again repeats both.
        ForgetPreParse();
        parser_.Reset();
        handler_.RegisterElementHandlers();
        handler_.RegisterElement(
            kRootTag, [this](CElement& element) { rootCell_ = &OpenSkin(element, window_); }, true);
        parser_.RegisterCloseHandler(kRootTag, [this] { return BuildWidgets(); });
        if (ReadFile(path)) return true;
    }
    return LogError(log_, "Fatal error: skin parsing failed");
}

bool CSkinUIFactory::ReadFile(const char* path) {
    parser_.SetRootElement(kRootTag);
    GetModelFactory().ApplyDefines();
    const bool isParsed = parser_.ParseFile(path);
    parser_.Reset();
    parser_.ClearFileCache();
    handler_.Clear();
    rootCell_ = nullptr;
    return isParsed;
}

bool CSkinUIFactory::BuildWidgets() {
    if (!rootCell_) return false;
    // A failed link stops neither the layout nor the views; it is returned once they are done.
    const bool isLinked = handler_.LinkObjects();
    std::exchange(rootCell_, nullptr)->SetLayoutEnabled(true);
    handler_.OpenWidgets();
    return isLinked;
}

} // namespace Vantor::AppEngine
