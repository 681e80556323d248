/*
 * Builds popup menus from skin elements and ties their items to actions and parameters of the
 * model. Opening a menu puts it in the element's state, where the item elements find it. An item
 * is not made at once: it queues a link that looks up its action and its check mark parameter and
 * then appends it to the menu. The menu is shown through an action offered as the "Popup"
 * property, and needs an anchor from one of the Create methods first.
 */
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "datamodel/Objects/captured/CAction.h"
#include "gui/light/ILightWidget.h"
#include "gui/osx/menus/Menus.h"
#include "gui/system/SystemServices.h"
#include "gui/widgets/IChildCreate.h"
#include "gui/windows/IWindow.h"

#include <list>

namespace Vantor::AppEngine {

namespace {

/// The menu of a POPUP_MENU. Being created in a widget only tells it where it belongs. Owned by the
/// model that it was built for.
class CPopupMenuWidget : public GUI::CPopupMenu,
                         public GUI::IChildCreate,
                         public Core::IDisconnect {
public:
    /// One MENU_ITEM.
    class CItem {
    public:
        CItem(CPopupMenuWidget& menu, std::string title) : menu_(menu), title_(std::move(title)) {}

        /// The item then goes by the action's name.
        void SetAction(Objects::IConstAction* action) { action_ = action; }

        // Null is allowed and clears the mark.
        void SetCheckedParam(const Objects::IConstCaptureParam* param) {
            checked_ = param;
            checkedListener_.ListenTo(param ? &param->GetValueChangedEvent() : nullptr);
            UpdateCheckMark();
        }

        void AddToMenu() {
            // The index is taken anew at each filling, because Refill clears the menu and the
            // earlier index no longer counts.
            index_ = action_ ? menu_.AddAction(action_, false) : menu_.AddItem(title_.c_str());
            UpdateCheckMark();
        }

    private:
        void UpdateCheckMark() {
            // While a link is being set up the index is still -1. AddToMenu therefore calls this
            // again once the item has its place.
            menu_.SetItemChecked(index_, checked_ && checked_->GetValue() != 0);
        }

        CPopupMenuWidget& menu_;
        const std::string title_;
        int index_ = -1;
        Objects::IConstAction* action_ = nullptr;
        const Objects::IConstCaptureParam* checked_ = nullptr;
        Core::TListener<CItem> checkedListener_{this, &CItem::UpdateCheckMark};
    };

    explicit CPopupMenuWidget(const ISkinModel& model) : model_(model) {}

    // Compares addresses: two models are the same only if they are one object.
    bool BelongsTo(const ISkinModel& model) const { return &model == &model_; }
    CItem& NewItem(std::string title) { return items_.emplace_back(*this, std::move(title)); }

    // Whether an entry stands for an action or for plain text is settled when it is added, so an
    // item that loses its action takes a rebuild of the whole menu. The order of creation is kept.
    void Refill() {
        Clear(true);
        for (CItem& item : items_)
            item.AddToMenu();
    }

    // Does nothing before the menu was created in a parent, after Disconnect, or if the parent has
    // no widget to offer.
    void ShowAtMouse() {
        if (GUI::IWidget* const anchor = getAnchor_ ? getAnchor_() : nullptr)
            Show(anchor, GUI::GetMouseScreenPosition());
    }

    bool CreateInLightWidget(GUI::ILightWidget* parent) override {
        // Asks for the root at each showing, not now, so a root that changes later is still the
        // right anchor.
        getAnchor_ = [parent] { return parent->GetRoot(); };
        return true;
    }
    bool CreateInWidget(GUI::IWidget* parent) override {
        getAnchor_ = [parent] { return parent; };
        return true;
    }
    bool CreateInWindow(GUI::IWindow* parent) override {
        getAnchor_ = [parent] { return parent->GetContentWidget(); };
        return true;
    }

    // Lets go of the model's objects and of the parent. The items stay in the list, but without
    // pointers to actions or parameters.
    void Disconnect() override {
        for (CItem& item : items_) {
            item.SetAction(nullptr);
            item.SetCheckedParam(nullptr);
        }
        Clear(true);
        getAnchor_ = nullptr;
    }

private:
    const ISkinModel& model_;
    // A list, because items must not move: the listener of an item and the callbacks of
    // CMenuItemConnect keep its address.
    std::list<CItem> items_;
    std::function<GUI::IWidget*()> getAnchor_;
};

/// A menu does not reach into the items of a collection inside it: they come and go.
CPopupMenuWidget* GetOpenMenu(const CElement& element) {
    auto* const menu = dynamic_cast<CPopupMenuWidget*>(element.GetState().menu);
    // A menu of another model counts as no menu. An item element in a collection inside a menu is
    // thus refused, while a popup menu of its own may be opened there.
    return menu && menu->BelongsTo(element.GetModel()) ? menu : nullptr;
}

// Makes one item when it is called. The texts are copies, so it does not lean on the element's
// attributes by then; the factory and the menu are references and must still exist.
struct CMenuItemConnect {
    bool operator()() const {
        // With an action id, this title is seen only while no action is set, since AddToMenu
        // prefers the action.
        auto& item = menu.NewItem(actionId.empty() ? name : "Action Not Found");
        // The single & runs both calls. With && a missing action would leave the check mark
        // unconnected.
        const bool isConnected = ConnectAction(item) & ConnectCheckMark(item);
        item.AddToMenu();
        return isConnected;
    }

    bool ConnectAction(CPopupMenuWidget::CItem& item) const {
        if (actionId.empty()) return true;
        // If the action goes away, the callback drops it and refills the menu, and the item then
        // reads "Action Not Found". The menu is captured by its own reference, not through this,
        // so the callback does not depend on the life of this functor.
        auto* const action =
            factory.FindObject<Objects::IConstAction>(actionId.c_str(), [&item, &menu = menu] {
                item.SetAction(nullptr);
                menu.Refill();
            });
        item.SetAction(action);
        return action != nullptr;
    }

    bool ConnectCheckMark(CPopupMenuWidget::CItem& item) const {
        // No id means that nothing was asked for, which is no failure.
        if (checkedParamId.empty()) return true;
        const auto* const param = factory.FindObject<Objects::IConstCaptureParam>(
            checkedParamId.c_str(), [&item] { item.SetCheckedParam(nullptr); });
        item.SetCheckedParam(param);
        return param != nullptr;
    }

    CSkinModelFactory& factory;
    CPopupMenuWidget& menu;
    std::string name;
    std::string actionId;
    std::string checkedParamId;
};

} // namespace

void OpenPopupMenu(CElement& element) {
    if (GetOpenMenu(element)) return element.Fail("Cannot instantiate a popup menu within another");
    auto* const menu = new CPopupMenuWidget(element.GetModel());
    // The model takes the menu over here, which is why the rest of the function works with a plain
    // pointer.
    element.GetModel().AddDisconnect(menu, true);
    element.GetState().menu = menu;
    element.RegisterWindowOpener(*menu);
    element.Require(element.GetModelFactory().OfferProperty(element.GetAttributes(), "Popup", [&] {
        auto action = std::make_unique<Objects::CAction>(
            new Core::TCommand<CPopupMenuWidget>(menu, &CPopupMenuWidget::ShowAtMouse), true);
        action->GetInfo().SetName(element.GetText("name"));
        return action;
    }));
}

void OpenMenuItem(CElement& element) {
    CPopupMenuWidget* const menu = GetOpenMenu(element);
    if (!menu) return element.Fail("Cannot instantiate a menu item outside of a menu");
    // Absent attributes become empty texts, because a std::string must not be built from null.
    const auto text = [&](const char* name) { return Core::OrEmpty(element.GetText(name)); };
    element.QueueLink(CMenuItemConnect{element.GetModelFactory(), *menu, text("name"),
                                       text("action_id"), text("checked_param_id")});
}

} // namespace Vantor::AppEngine
