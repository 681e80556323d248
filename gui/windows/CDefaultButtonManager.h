#pragma once

#include <list>

namespace Vantor::GUI {

class IButton;

/// Decides which push button of a window the Return key presses: the one that was named, or the
/// registered one that received the keyboard focus since. Every window owns one. Buttons are not
/// owned, and one that dies is forgotten. User-interface thread only.
class CDefaultButtonManager {
public:
    CDefaultButtonManager();
    ~CDefaultButtonManager();

    IButton* GetDefaultButton() const { return default_; }
    /// Registers the button too. Null only forgets the default button, which keeps its look.
    void SetDefaultButton(IButton* button);

    void RegisterButton(IButton* button);
    /// No button becomes the default by its focus any more; the present one stays.
    void RemoveAllButtons();

private:
    class CEntry;

    void Forget(const IButton* button);

    IButton* default_ = nullptr;
    std::list<CEntry> entries_;
};

} // namespace Vantor::GUI
