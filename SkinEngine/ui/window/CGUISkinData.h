#pragma once

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/ui/window/ISkinUI.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/Core/events/TListener.h"

#include <vector>

namespace Vantor::AppEngine {

/// Owns the model, the widgets and the cells of a skin window or of an item, and takes them down in
/// the one order that is safe. User-interface thread only.
class CGUISkinData : public ISkinUI {
public:
    /// See CSkinModel.
    CGUISkinData(System::ITimerProvider* timers, System::IThreadInvoker* invoker,
                 Core::IMessageLog* log);
    ~CGUISkinData() override;

    Core::IEventProvider& GetBeginCaptureEvent() const override { return beginCaptureEvent_; }
    Core::IEventProvider& GetEndCaptureEvent() const override { return endCaptureEvent_; }
    bool IsCaptured() const override { return gestureCount_ > 0; }
    void BeginCapture() override;
    void EndCapture() override;

    void AddFontFile(const char* path) override { fontFiles_.emplace_back(path); }
    void AddNativeWidget(std::unique_ptr<GUI::IChildCreate> widget) override;
    void AddLightWidget(std::unique_ptr<GUI::ILightWidget> widget) override;
    void AddRootLayoutCell(std::unique_ptr<Layout::ILayoutCell> cell) override;
    void AddTableRow(Layout::ITableLayoutRow* row) override { tableRows_.push_back(row); }
    void AddDisconnectCommand(std::function<void()> command) override;
    void AddMeasurement(std::function<void()> measure) override;
    void AddCaptureSource(Core::IConstCapture* source) override;
    void RemoveCaptureSource(Core::IConstCapture* source) override;

    ERefreshPriority GetRefreshPriority() const override { return refreshPriority_; }
    void SetRefreshPriority(ERefreshPriority priority) override { refreshPriority_ = priority; }
    CSkinModel& GetSkinModel() override { return model_; }
    const CSkinModel& GetSkinModel() const override { return model_; }
    std::weak_ptr<void> WatchWidgets() const override { return widgetsLife_; }

    /// Ends the gestures of the controls and pauses the links, those of the items too. So the host
    /// hears the end of an edit, and nothing of the unbinding that follows.
    void Halt();
    /// Breaks every binding and takes all off the screen. Deletes nothing that may be running.
    void Disconnect() override;
    /// Disconnects and deletes. A gesture ends without an event; the refresh priority stays.
    void Clear();

private:
    void StopListeningTo(Core::IConstCapture& source);
    void RunMeasurements();

    CSkinModel model_;
    ERefreshPriority refreshPriority_ = ERefreshPriority::None;
    std::vector<std::unique_ptr<GUI::IChildCreate>> nativeWidgets_;
    std::vector<std::unique_ptr<GUI::ILightWidget>> lightWidgets_;
    std::vector<std::unique_ptr<Layout::ILayoutCell>> rootCells_;
    std::vector<Layout::ITableLayoutRow*> tableRows_;
    std::vector<Core::CCharString> fontFiles_;
    std::vector<Core::IConstCapture*> captureSources_;
    std::vector<std::function<void()>> disconnectCommands_;
    std::vector<std::function<void()>> measurements_;
    Core::TListener<CGUISkinData> enabledListener_{this, &CGUISkinData::RunMeasurements};
    std::shared_ptr<void> widgetsLife_ = std::make_shared<bool>();

    int gestureCount_ = 0;
    mutable Core::CEventProvider beginCaptureEvent_;
    mutable Core::CEventProvider endCaptureEvent_;
    Core::TCommand<CGUISkinData> beginCommand_{this, &CGUISkinData::BeginCapture};
    Core::TCommand<CGUISkinData> endCommand_{this, &CGUISkinData::EndCapture};
};

} // namespace Vantor::AppEngine
