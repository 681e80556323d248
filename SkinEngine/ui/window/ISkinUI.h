#pragma once

#include "datamodel/Core/ICapture.h"
#include "foundation/Core/IConnect.h"

#include <functional>
#include <memory>

namespace Vantor::GUI {
class IChildCreate;
class ILightWidget;
} // namespace Vantor::GUI

namespace Vantor::Layout {
class ILayoutCell;
class ITableLayoutRow;
} // namespace Vantor::Layout

namespace Vantor::AppEngine {

class ISkinModel;

/// With any but None, the skin's timers are measured on a thread of their own. With High its views
/// also redraw right after each event.
enum class ERefreshPriority { None, Normal, High };

/// Everything that was built for one skin, or for one item of a collection in it. Its gesture lasts
/// as long as that of any of its sources; unlike others, gestures on it are counted.
class ISkinUI : public virtual Core::ICapture, public virtual Core::IDisconnect {
public:
    virtual void AddFontFile(const char* path) = 0;
    /// Also tool tips. The newest goes first, and all of them before the light widgets.
    virtual void AddNativeWidget(std::unique_ptr<GUI::IChildCreate> widget) = 0;
    virtual void AddLightWidget(std::unique_ptr<GUI::ILightWidget> widget) = 0;
    /// A cell that has no parent, or one that belongs to somebody else.
    virtual void AddRootLayoutCell(std::unique_ptr<Layout::ILayoutCell> cell) = 0;
    /// A row in somebody else's table.
    virtual void AddTableRow(Layout::ITableLayoutRow* row) = 0;
    /// Runs once, when the skin is disconnected, while all widgets and model objects are alive.
    virtual void AddDisconnectCommand(std::function<void()> command) = 0;
    /// Runs once, when the model is enabled after a load or a state; the layout follows all of them
    /// at once. While the model runs there is nothing to wait for, and it is dropped.
    virtual void AddMeasurement(std::function<void()> measure) = 0;

    /// The source must stay until it is removed or the skin is cleared.
    virtual void AddCaptureSource(Core::IConstCapture* source) = 0;
    virtual void RemoveCaptureSource(Core::IConstCapture* source) = 0;

    virtual ERefreshPriority GetRefreshPriority() const = 0;
    virtual void SetRefreshPriority(ERefreshPriority priority) = 0;
    virtual ISkinModel& GetSkinModel() = 0;
    virtual const ISkinModel& GetSkinModel() const = 0;

    /// Expires when the widgets and cells that are there now are disconnected.
    virtual std::weak_ptr<void> WatchWidgets() const = 0;
};

} // namespace Vantor::AppEngine
