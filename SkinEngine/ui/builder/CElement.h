#pragma once

#include "SkinEngine/model/AddSkinObject.h"
#include "SkinEngine/ui/builder/CHandlerState.h"
#include "SkinEngine/ui/window/ISkinUI.h"
#include "SkinEngine/wrappers/WrapValue.h"

#include <functional>
#include <optional>
#include <string>

namespace Vantor::Graphics {
class CGraphicResourcesManager;
}

namespace Vantor::AppEngine {

class CSkinModelFactory;
class CSkinParser;
class CSkinUIElementsHandler;

/// One element of a skin's interface while it is being opened: its attributes, what it inherits,
/// and the skin that it is built into. Lives for that one call; what must happen later takes what
/// it needs out of it.
///
/// An element that fails is still built as far as it can be, and so is the rest of the file; the
/// load fails at the end. So the functions that open elements return nothing.
class CElement {
public:
    CElement(CSkinUIElementsHandler& handler, const Containers::IConstNamedAttributes& attributes,
             CHandlerState& state)
        : handler_(handler), attributes_(attributes), state_(state) {}
    CElement(const CElement&) = delete;
    CElement& operator=(const CElement&) = delete;

    const Containers::IConstNamedAttributes& GetAttributes() const { return attributes_; }
    /// Null when it is absent.
    const char* GetText(const std::string& name) const {
        return attributes_.GetValue(name.c_str());
    }
    bool Has(const std::string& name) const { return GetText(name) != nullptr; }
    /// Case matters, and an absent attribute is no word.
    bool Is(const std::string& name, const char* word) const;
    /// The default is for an attribute that is absent or begins with no number.
    int GetInt(const std::string& name, int defaultValue) const;
    float GetFloat(const std::string& name, float defaultValue) const;
    double GetDouble(const std::string& name, double defaultValue) const;
    /// For sizes and counts, which skins leave open with -1 as well as by leaving them out.
    std::optional<int> GetGivenInt(const std::string& name) const;
    /// "" when there is none.
    std::string GetId() const;

    /// What the element has inherited, with its own font and text colour if it is a widget or a
    /// cell. What it changes in here holds for the elements inside it.
    CHandlerState& GetState() const { return state_; }
    const CTextStyle& GetStyle() const { return state_.style; }
    /// Inside an item, the state in which its collection stands: what that points to outlives the
    /// item, which has to take back what it puts there. Outside of items it points to nothing.
    const CHandlerState& GetStateAroundItem() const;

    CSkinUIElementsHandler& GetHandler() const { return handler_; }
    /// These two are the item's own inside a collection.
    ISkinUI& GetUI() const;
    ISkinModel& GetModel() const { return GetUI().GetSkinModel(); }
    /// Where identifiers are looked up and requests are kept: always the model of the whole skin.
    ISkinModel& GetSkinModel() const;
    CSkinModelFactory& GetModelFactory() const;
    CSkinParser& GetParser() const;
    Graphics::CGraphicResourcesManager& GetPictures() const;
    Core::IMessageLog* GetLog() const;

    /// Fails the element unless it is true.
    void Require(bool succeeded) { hasFailed_ = hasFailed_ || !succeeded; }
    /// Fails it with an error message.
    void Fail(const std::string& message);
    bool HasFailed() const { return hasFailed_; }

    /// Runs when the model is linked, in the order of the file. False fails the load.
    void QueueLink(std::function<bool()> link);
    /// Has a tool tip or a menu created in the widget around the element, once the whole skin is
    /// laid out. It must belong to the UI or the model.
    void RegisterWindowOpener(GUI::IChildCreate& window);

    /// Offers the skin "<id>.<property>". Only if the element has an id and the skin asks for that
    /// name is `wrap` called; it returns one of the wrappers of WrapValue.h:
    ///
    ///     element.Expose("reflow", "Reflow", [&] {
    ///         return WrapParam(info, cell, &Cell::IsReflow, &Cell::SetReflow);
    ///     });
    ///
    /// The title is the name in its description. A name that is taken fails the element, which then
    /// offers no more. Returns whether there is such an object now.
    template <class Wrap>
    bool Expose(const std::string& property, const char* title, Wrap wrap) {
        const std::string id = GetId();
        return !id.empty() && ExposeAs(id + '.' + property, title, wrap);
    }
    /// With its whole name as the title.
    template <class Wrap>
    bool Expose(const std::string& property, Wrap wrap) {
        return Expose(property, nullptr, wrap);
    }
    /// Under a name without the id.
    template <class Wrap>
    bool ExposeAs(const std::string& name, const char* title, Wrap wrap) {
        using Wrapper = typename decltype(wrap())::element_type;
        const int request = GetRequest<Wrapper>(GetSkinModel().GetExposure(), name.c_str());
        return request != 0 && !hasClashed_ && AddExposed(name, title, wrap(), request);
    }

private:
    template <class Wrapper>
    bool AddExposed(const std::string& name, const char* title, std::unique_ptr<Wrapper> wrapper,
                    int request) {
        wrapper->GetInfo().SetName(title ? title : name.c_str());
        hasClashed_ = !AddSkinObject(GetModel(), name.c_str(), std::move(wrapper), request);
        Require(!hasClashed_);
        return !hasClashed_;
    }

    CSkinUIElementsHandler& handler_;
    const Containers::IConstNamedAttributes& attributes_;
    CHandlerState& state_;
    bool hasFailed_ = false;
    bool hasClashed_ = false;
};

/// The description, showing its values by a format such as "%.0f".
Objects::CParamInfo WithFormat(Objects::CParamInfo info, const char* format);

} // namespace Vantor::AppEngine
