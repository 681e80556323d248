#pragma once

#include "SkinEngine/ui/builder/CHandlerState.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::GUI {
class IChildCreate;
}

namespace Vantor::AppEngine {

class CElement;
class CSkinModelFactory;
class CSkinParser;
class ISkinUI;

/// A tag that the owner of a skin window adds to the language. It has a style like any widget.
struct CCustomElement {
    std::string tag;
    std::function<void(CElement&)> preParse;
    std::function<void(CElement&)> open;
};

/// Stands between a parser and the functions that open the elements. It keeps what the open ones
/// hand down, and what has to wait until all is read: the links to the model and the creation of
/// the views. A skin window has one, and one is made for each item of a collection. It owns nothing
/// of what is built.
class CSkinUIElementsHandler {
public:
    using OpenList = std::vector<std::function<void()>>;

    /// For an item, `ui` is its own and `skinUI` that of the whole skin; else they are the same.
    CSkinUIElementsHandler(Core::IMessageLog* log, CSkinParser& parser, ISkinUI& ui,
                           ISkinUI& skinUI);
    ~CSkinUIElementsHandler();

    void AddCustomElement(CCustomElement element);
    const std::vector<CCustomElement>& GetCustomElements() const { return customElements_; }
    void RegisterPreParseHandlers();
    void RegisterElementHandlers();
    /// Make the function open the tag, in the first pass and in the second.
    void RegisterPreParse(const char* tag, std::function<void(CElement&)> preParse);
    void RegisterElement(const char* tag, std::function<void(CElement&)> open, bool hasStyle);

    /// Before the first element: what stands outside all of them.
    void SetBaseState(const CHandlerState& state) { states_.assign(1, state); }
    const CHandlerState& GetBaseState() const { return states_.front(); }
    /// That of this handler, or the one it shares.
    const std::shared_ptr<OpenList>& GetOpenList() const;
    /// Leaves the creation of the views to the handler that this list belongs to.
    void ShareOpenList(std::shared_ptr<OpenList> list) { sharedOpenList_ = std::move(list); }
    /// Has the child created in the parent of that state, if the UI still has it by then.
    void RegisterOpener(GUI::IChildCreate& child, const CHandlerState& state,
                        GUI::IWidget* view = nullptr);

    /// These two end a pass, with the layout in between.
    bool LinkObjects();
    void OpenWidgets();
    /// Forgets what a pass has left, however far it got.
    void Clear();

    ISkinUI& GetUI() const { return ui_; }
    ISkinUI& GetSkinUI() const { return skinUI_; }
    CSkinModelFactory& GetModelFactory() const { return *modelFactory_; }
    CSkinParser& GetParser() const { return parser_; }
    Core::IMessageLog* GetLog() const { return log_; }

private:
    bool CloseElement();
    bool CloseCollection();

    Core::IMessageLog* const log_;
    CSkinParser& parser_;
    ISkinUI& ui_;
    ISkinUI& skinUI_;
    const std::unique_ptr<CSkinModelFactory> modelFactory_;
    std::vector<CCustomElement> customElements_;
    // The base, then one for each open element. Empty before the first pass: a state has a font,
    // and a window that is never shown is to need none.
    std::vector<CHandlerState> states_;
    std::shared_ptr<OpenList> openList_ = std::make_shared<OpenList>();
    std::shared_ptr<OpenList> sharedOpenList_;
};

} // namespace Vantor::AppEngine
