#pragma once

#include "SkinEngine/ui/window/ISkinUI.h"
#include "gui/widgets/IWidget.h"

#include <memory>

namespace Vantor::DataModel::Objects {
class IConstAction;
}

namespace Vantor::AppEngine {

/// The widget that a skin is built into, as the skin's root element sees it.
class ISkinWindow : public virtual GUI::ICreatableWidget {
public:
    virtual void SetAuthor(const char* author) = 0;
    virtual void SetComment(const char* comment) = 0;
    virtual void SetName(const char* name) = 0;
    virtual void SetLanguageVersion(const char* version) = 0;
    virtual void SetEngineVersion(const char* version) = 0;

    /// What the report of a load lists besides the errors.
    virtual void SetShowInfo(bool showsInfo) = 0;
    virtual void SetShowWarnings(bool showsWarnings) = 0;

    virtual ISkinUI& GetSkinUI() = 0;
    virtual const ISkinUI& GetSkinUI() const = 0;
    virtual void SetRefreshPriority(ERefreshPriority priority) = 0;
    virtual bool IsLoaded() const = 0;
    virtual Core::IEventProvider& GetLoadedChangedEvent() const = 0;

    /// Makes a step of undo of a change that is heard of only afterwards. A gesture cannot: its
    /// beginning takes all that has changed so far for the state before the step.
    virtual void CommitPastChange() = 0;

    /// Null: the widget draws nothing itself.
    virtual void SetBackgroundGraphics(std::unique_ptr<Graphics::I2DGraphics> graphics) = 0;
    /// Of the whole native window around the widget, from 0 to 1. It never vanishes altogether.
    virtual void SetWindowOpacity(double opacity) = 0;
    virtual double GetWindowOpacity() const = 0;
    /// Borrowed; null for none.
    virtual void SetRightClickAction(DataModel::Objects::IConstAction* action) = 0;
};

} // namespace Vantor::AppEngine
