#pragma once

#include "foundation/Core/events/CLifeGuard.h"
#include "foundation/Core/events/TListener.h"

#include <functional>
#include <initializer_list>
#include <list>
#include <vector>

namespace Vantor::Core {
class ICapture;
class IConstEnable;
} // namespace Vantor::Core

namespace Vantor::DataModel::Controls {
class IParamControl;
}

namespace Vantor::DataModel::GUIWidgets {

/// One edit by the user on the controls of a widget, which must outlive it: a drag, a key that is
/// held, a turn of the wheel. It ends with its owner at the latest.
///
/// It ends only the captures that it began. So an edit in the middle of another, such as the wheel
/// during a drag, becomes part of that one instead of cutting it short.
///
/// A begin, a change and an end all reach the host and can set off anything, even the deletion of
/// the widget. After an answer of false the caller must touch no member.
class CGesture {
public:
    explicit CGesture(std::initializer_list<Core::ICapture*> captures);
    CGesture(const CGesture&) = delete;
    CGesture& operator=(const CGesture&) = delete;
    ~CGesture() { End(); }

    /// False when the gesture is over again.
    bool Begin();
    /// False when its owner no longer exists.
    bool End();
    /// Between Begin and End, whoever began the captures.
    bool IsActive() const { return isActive_; }

    /// Makes a change inside the gesture, which begins if it has to: an edit that it was part of
    /// may have ended. False when the gesture is over.
    template <class Change>
    bool Continue(Change change) {
        return Begin() && life_.Survives(change) && isActive_;
    }
    /// Makes the last change.
    template <class Change>
    void Finish(Change change) {
        if (Continue(change)) End();
    }

private:
    struct CEntry {
        Core::ICapture* capture;
        bool isBegunHere;
    };

    std::vector<CEntry> entries_;
    bool isActive_ = false;
    Core::CLifeGuard life_;
};

/// Tells an input control when what the user is doing has lost its meaning: the widget was
/// disabled, or one of its controls was bound to another parameter.
class CInterruptListener {
public:
    CInterruptListener(const Core::IConstEnable& widget,
                       std::initializer_list<const Controls::IParamControl*> controls,
                       std::function<void()> interrupt);

private:
    void OnEnabledChanged();
    void OnRebound() { interrupt_(); }

    const Core::IConstEnable& widget_;
    const std::function<void()> interrupt_;
    std::list<Core::TListener<CInterruptListener>> listeners_;
};

} // namespace Vantor::DataModel::GUIWidgets
