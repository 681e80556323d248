/*
 * Keeps one entry for each known button, through which the manager hears from it: gaining the
 * focus makes the button the default, and its deletion removes the entry. Naming a default button
 * registers it too, so default_ has an entry that clears it in time.
 */
#include "gui/windows/CDefaultButtonManager.h"

#include "foundation/Core/events/TListener.h"
#include "gui/controls/IButton.h"

#include <algorithm>

namespace Vantor::GUI {

/// A button that is registered, or is the default one, or both.
class CDefaultButtonManager::CEntry {
public:
    CEntry(CDefaultButtonManager& manager, IButton& button) : manager_(manager), button_(button) {
        deleteListener_.ListenTo(&button.GetDeleteEvent());
    }

    bool IsFor(const IButton* button) const { return button == &button_; }
    void FollowFocus(bool follows) {
        focusListener_.ListenTo(follows ? &button_.GetFocusEvent() : nullptr);
    }

private:
    void OnFocusChanged() {
        // The event comes for a loss of focus as well, which must not change the default.
        if (button_.HasFocus()) manager_.SetDefaultButton(&button_);
    }
    // This destroys the entry itself, so none of its members may be used after the call.
    void OnDeleted() { manager_.Forget(&button_); }

    CDefaultButtonManager& manager_;
    IButton& button_;
    Core::TListener<CEntry> focusListener_{this, &CEntry::OnFocusChanged};
    Core::TListener<CEntry> deleteListener_{this, &CEntry::OnDeleted};
};

// Constructor and destructor are defined here because the list needs the complete CEntry, which
// the header only declares.
CDefaultButtonManager::CDefaultButtonManager() = default;
CDefaultButtonManager::~CDefaultButtonManager() = default;

void CDefaultButtonManager::SetDefaultButton(IButton* button) {
    IButton* const previous = std::exchange(default_, button);
    if (!button) return;
    RegisterButton(button);
    // The old button is reset before the new one is set, so naming the present default again
    // leaves it marked.
    if (previous) previous->SetDefault(false);
    button->SetDefault(true);
}

void CDefaultButtonManager::RegisterButton(IButton* button) {
    // A button registered twice keeps its one entry, which merely follows the focus again. Entries
    // hold listeners that point back at them, so they must not move in memory; a list guarantees
    // that.
    const auto found = std::ranges::find_if(
        entries_, [button](const CEntry& entry) { return entry.IsFor(button); });
    (found != entries_.end() ? *found : entries_.emplace_back(*this, *button)).FollowFocus(true);
}

void CDefaultButtonManager::RemoveAllButtons() {
    // The default button's entry stays for its delete listener, without which default_ could
    // dangle. With no default, all entries go.
    entries_.remove_if([this](const CEntry& entry) { return !entry.IsFor(default_); });
    for (CEntry& entry : entries_)
        entry.FollowFocus(false);
}

void CDefaultButtonManager::Forget(const IButton* button) {
    if (default_ == button) default_ = nullptr;
    entries_.remove_if([button](const CEntry& entry) { return entry.IsFor(button); });
}

} // namespace Vantor::GUI
