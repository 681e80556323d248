/*
 * Registers what the parser calls for each tag and keeps a stack of states while elements nest. In
 * the second pass an opening tag pushes a copy of the state around it, and the closing tag pops it
 * and hands back only which view came last. Views are not created on reading: their openers wait
 * in a list that OpenWidgets runs, after LinkObjects. The content of a collection is recorded, and
 * CloseCollection turns the record into a factory for its items.
 */
#include "SkinEngine/ui/builder/CSkinUIElementsHandler.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/ui/actions/BuiltInActions.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/CSkinUICollectionItemFactory.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "gui/widgets/IWidget.h"

#include <utility>

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;

namespace {

/// Layout and drawing recurse as deep as the elements nest.
constexpr int kMaxDepth = 128;

} // namespace

CSkinUIElementsHandler::CSkinUIElementsHandler(Core::IMessageLog* log, CSkinParser& parser,
                                               ISkinUI& ui, ISkinUI& skinUI)
    : log_(log), parser_(parser), ui_(ui), skinUI_(skinUI),
      modelFactory_(std::make_unique<CSkinModelFactory>(log, parser, ui.GetSkinModel())) {
    if (&ui != &skinUI) modelFactory_->SetTargetModel(&skinUI.GetSkinModel());
    RegisterBuiltInActions(*modelFactory_, ui);
}

// Defined here because the unique_ptr needs the complete CSkinModelFactory to delete it.
CSkinUIElementsHandler::~CSkinUIElementsHandler() = default;

void CSkinUIElementsHandler::AddCustomElement(CCustomElement element) {
    customElements_.push_back(std::move(element));
}

// The first pass

void CSkinUIElementsHandler::RegisterPreParseHandlers() {
    if (states_.empty()) states_.emplace_back();
    modelFactory_->RegisterPreParseHandlers();
    for (const CElementType& type : GetElementTypes()) {
        // The lambda refers to the type, so the table behind GetElementTypes() has to outlive the
        // parser's handlers.
        RegisterPreParse(type.tag, [this, &type](CElement& element) {
            for (const char* name : type.requests)
                if (name) modelFactory_->RequestObjectAttribute(element.GetAttributes(), name);
            if (type.preParse) type.preParse(element);
        });
    }
    for (const CCustomElement& custom : customElements_)
        RegisterPreParse(custom.tag.c_str(), custom.preParse);
}

void CSkinUIElementsHandler::RegisterPreParse(const char* tag,
                                              std::function<void(CElement&)> preParse) {
    parser_.RegisterOpenHandler(tag, [this, preParse](const IConstNamedAttributes& attributes) {
        // The first pass keeps no stack: each element works on the base state.
        CElement element(*this, attributes, states_.front());
        preParse(element);
        return !element.HasFailed();
    });
}

// The second pass

void CSkinUIElementsHandler::RegisterElementHandlers() {
    if (states_.empty()) states_.emplace_back();
    modelFactory_->RegisterParseHandlers();
    for (const CElementType& type : GetElementTypes())
        RegisterElement(type.tag, type.open, type.hasStyle);
    for (const char* tag : {"COLLECTION", "FOREACH"})
        parser_.RegisterCloseHandler(tag, [this] { return CloseCollection(); });
    for (const CCustomElement& custom : customElements_)
        RegisterElement(custom.tag.c_str(), custom.open, true);
}

void CSkinUIElementsHandler::RegisterElement(const char* tag, std::function<void(CElement&)> open,
                                             bool hasStyle) {
    parser_.RegisterOpenHandler(tag, [=, this](const IConstNamedAttributes& attributes) {
        CHandlerState& state = states_.emplace_back(CHandlerState(states_.back()));
        // The depth comes with the copied state, so it goes on counting inside collection items,
        // which start from the collection's state. Depth 129 logs the error and fails; a deeper
        // element fails without logging it again.
        if (++state.depth == kMaxDepth + 1) LogError(log_, "Elements are nested too deeply.");
        if (state.depth > kMaxDepth) return false;
        if (hasStyle) state.style = ReadTextStyle(state.style, attributes);
        CElement element(*this, attributes, state);
        open(element);
        return !element.HasFailed();
    });
    parser_.RegisterCloseHandler(tag, [this] { return CloseElement(); });
}

bool CSkinUIElementsHandler::CloseElement() {
    // The base state is never popped.
    if (states_.size() < 2) return true;
    const CHandlerState& closed = states_.back();
    CHandlerState& outer = states_[states_.size() - 2];
    // A changed native parent means that the element has a view of its own, and the next sibling
    // goes above that one. Otherwise the last view inside it counts: after a group without a view
    // that holds A and then B, the outer state gets B.
    const bool hadView = closed.nativeParent != outer.nativeParent;
    outer.previousView = hadView ? closed.nativeParent : closed.previousView;
    states_.pop_back();
    return true;
}

bool CSkinUIElementsHandler::CloseCollection() {
    std::unique_ptr<CRecordedContent> content = modelFactory_->StopRecording();
    if (!content) return true;
    CHandlerState state = states_.back();
    const Containers::CNamedAttributes none;
    // The end works on a copy, so that nothing it changes reaches the state given to the factory.
    CElement end(*this, none, state);
    modelFactory_->SetItemFactory(std::make_unique<CSkinUICollectionItemFactory>(
        *this, states_.back(), CCollectionEnd(end), std::move(content)));
    return true;
}

const std::shared_ptr<CSkinUIElementsHandler::OpenList>&
CSkinUIElementsHandler::GetOpenList() const {
    return sharedOpenList_ ? sharedOpenList_ : openList_;
}

void CSkinUIElementsHandler::RegisterOpener(GUI::IChildCreate& child, const CHandlerState& state,
                                            GUI::IWidget* view) {
    // Does not capture the handler, because that of an item is gone by the time a shared list
    // runs. The life is tested before any of the pointers is used, as they may dangle once it has
    // expired. A light parent is preferred to a native one.
    GetOpenList()->push_back([&child, view, life = ui_.WatchWidgets(), light = state.lightParent,
                              native = state.nativeParent, previous = state.previousView] {
        if (life.expired() || (!light && !native)) return;
        const bool isCreated =
            light ? child.CreateInLightWidget(light) : child.CreateInWidget(native);
        // Openers run in the order of their registration, so an earlier sibling has had its turn
        // by now.
        if (isCreated && view && previous) view->PlaceAbove(previous);
    });
}

bool CSkinUIElementsHandler::LinkObjects() {
    return modelFactory_->LinkObjects();
}

// The list is given up: items that come later see that, and create their views themselves.
void CSkinUIElementsHandler::OpenWidgets() {
    LogInformation(log_, "Building widgets...");
    const OpenList openers = std::move(*openList_);
    openList_ = std::make_shared<OpenList>();
    for (const auto& open : openers)
        open();
}

void CSkinUIElementsHandler::Clear() {
    SetBaseState(CHandlerState());
    // A new list and not an emptied one, so that the weak pointers of the item factories to the
    // old one expire.
    openList_ = std::make_shared<OpenList>();
    modelFactory_->Clean();
}

} // namespace Vantor::AppEngine
