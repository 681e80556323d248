/*
 * Implements the parts of an element that need more than its header knows. Attribute reads go to
 * the shared attribute helpers with the caller's default, while the UI, models, parser and log are
 * fetched from the handler on each call, so the element holds no copies that could go stale. A
 * failure is only recorded through Require, and the code that opens the element carries on.
 */
#include "SkinEngine/ui/builder/CElement.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/ui/builder/CSkinUIElementsHandler.h"
#include "datamodel/Objects/texts/CParamValueToText.h"
#include "foundation/Containers/Attributes.h"
#include "graphics/GUI/CResourcesManager.h"

namespace Vantor::AppEngine {

bool CElement::Is(const std::string& name, const char* word) const {
    return Containers::IsAttributeEqual(attributes_, name.c_str(), word);
}

int CElement::GetInt(const std::string& name, int defaultValue) const {
    return Containers::GetIntAttribute(attributes_, name.c_str(), defaultValue);
}

float CElement::GetFloat(const std::string& name, float defaultValue) const {
    return Containers::GetFloatAttribute(attributes_, name.c_str(), defaultValue);
}

double CElement::GetDouble(const std::string& name, double defaultValue) const {
    return Containers::GetDoubleAttribute(attributes_, name.c_str(), defaultValue);
}

// -1 is the default of the read, so a missing attribute, a text without a number and a written
// "-1" all come out as nothing, while "0" counts as given.
std::optional<int> CElement::GetGivenInt(const std::string& name) const {
    constexpr int kNotGiven = -1;
    const int number = GetInt(name, kNotGiven);
    return number == kNotGiven ? std::nullopt : std::optional(number);
}

std::string CElement::GetId() const {
    // A missing attribute gives null, from which a std::string must not be built.
    return Core::OrEmpty(attributes_.GetValue("id"));
}

const CHandlerState& CElement::GetStateAroundItem() const {
    return handler_.GetBaseState();
}

ISkinUI& CElement::GetUI() const {
    return handler_.GetUI();
}

ISkinModel& CElement::GetSkinModel() const {
    // Goes through the skin's UI and not through GetUI(), which inside a collection is the item's
    // own.
    return handler_.GetSkinUI().GetSkinModel();
}

CSkinModelFactory& CElement::GetModelFactory() const {
    return handler_.GetModelFactory();
}

CSkinParser& CElement::GetParser() const {
    return handler_.GetParser();
}

Graphics::CGraphicResourcesManager& CElement::GetPictures() const {
    return GUI::CResourcesManager::GetInstance().GetGraphicResources();
}

Core::IMessageLog* CElement::GetLog() const {
    return handler_.GetLog();
}

void CElement::Fail(const std::string& message) {
    Require(LogError(GetLog(), message.c_str()));
}

void CElement::QueueLink(std::function<bool()> link) {
    GetModelFactory().QueueLink(std::move(link));
}

void CElement::RegisterWindowOpener(GUI::IChildCreate& window) {
    handler_.RegisterOpener(window, state_);
}

Objects::CParamInfo WithFormat(Objects::CParamInfo info, const char* format) {
    info.SetValueToText(new Objects::CParamValueToText(format, false, "{value}"), true);
    return info;
}

} // namespace Vantor::AppEngine
