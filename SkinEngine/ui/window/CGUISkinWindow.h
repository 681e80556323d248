#pragma once

#include "SkinEngine/ui/window/CCutShortReporter.h"
#include "SkinEngine/ui/window/CGUISkinData.h"
#include "SkinEngine/ui/window/CSkinRecord.h"
#include "SkinEngine/ui/window/ISkinWindow.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "foundation/System/threads/CThreadInvokerSerializer.h"
#include "foundation/System/timers/CThreadedTimer.h"
#include "foundation/System/timers/CTimerSerializer.h"
#include "gui/input/ForwardingTargets.h"
#include "gui/input/TOwnEventsTarget.h"
#include "gui/widgets/CCustomWidget.h"

#include <atomic>
#include <memory>

namespace Vantor::Serialization {
class IHistoryManager;
}

namespace Vantor::AppEngine {

class CSkinModelFactory;
class CSkinUIFactory;

/// The widget that turns a skin file into a live interface. The skin is loaded when the view is
/// created and unloaded when it goes. The model's persistent state is kept in between, and is what
/// the window serializes.
///
/// It belongs to the thread that created its view. Other threads save and load its record.
class CGUISkinWindow : public GUI::TOwnEventsTarget<GUI::CCustomWidget>,
                       public virtual ISkinWindow,
                       public Serialization::ISerializable,
                       private GUI::CMouseTarget {
public:
    CGUISkinWindow();
    ~CGUISkinWindow() override;

    /// Finds out which objects the skin asks for, so that the owner can add these to the model
    /// before it loads the file. Null, after the report, for a skin with errors.
    ISkinModelExposure* PreParseSkin(const char* skinFile);
    /// When it fails, the window has no view and its model is empty.
    bool LoadInWidget(GUI::IWidget* parent, const char* skinFile, bool isVisible);
    bool IsLoaded() const override { return isLoaded_; }
    Core::IEventProvider& GetLoadedChangedEvent() const override { return loadedChangedEvent_; }

    /// For custom widgets.
    CSkinUIFactory& GetUIFactory() { return *factory_; }
    /// For defines and custom actions.
    CSkinModelFactory& GetModelFactory();
    CGUISkinData& GetSkinUI() override { return data_; }
    const CGUISkinData& GetSkinUI() const override { return data_; }
    CSkinModel& GetSkinModel() { return data_.GetSkinModel(); }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;
    /// Any thread.
    CSkinRecord& GetRecord() { return record_; }
    /// Brings the record up to date with the skin.
    void CollectState() const;
    /// Gives the skin what the record has read since. Counts as no edit of the user's.
    void RestoreModelState();

    /// A persistent object changed. Fires on the window's thread, after the current event.
    Core::IEventProvider& GetStateChangedEvent() const { return stateChangedEvent_; }
    /// A gesture ended during which a tracked object changed.
    Core::IEventProvider& GetTrackedChangeCommittedEvent() const { return committedEvent_; }
    /// Whoever runs these has a change outside the skin count like one of its persistent, or its
    /// tracked, objects. Any thread may.
    Core::ICommand& GetModelStateCommand() { return modelStateCommand_; }
    Core::ICommand& GetTrackedChangeCommand() { return trackedChangeCommand_; }
    /// Gets a step for each committed change. Borrowed; may be null.
    void SetHistoryManager(Serialization::IHistoryManager* history) { history_ = history; }
    void CommitPastChange() override;
    /// A tracked object has changed in the gesture that is open.
    bool IsEdited() const { return data_.IsCaptured() && isModified_; }
    /// What the user is dragging or typing comes to nothing, and what has changed in the gesture so
    /// far makes no step of the history.
    void DropEdits();

    void SetRightClickAction(DataModel::Objects::IConstAction* action) override;
    /// For skins that name none. Borrowed; may be null.
    void SetDefaultRightClickAction(Core::ICommand* command) { defaultRightClick_ = command; }

    void SetWindowOpacity(double opacity) override;
    double GetWindowOpacity() const override;
    Core::IEventProvider& GetWindowOpacityChangedEvent() const { return windowOpacityEvent_; }
    /// After the view has moved to another window.
    void RefreshOpacity() { SetWindowOpacity(windowOpacity_); }

    void SetAuthor(const char* author) override { author_ = author; }
    void SetComment(const char* comment) override { comment_ = comment; }
    void SetName(const char* name) override { name_ = name; }
    void SetLanguageVersion(const char* version) override { languageVersion_ = version; }
    void SetEngineVersion(const char* version) override { engineVersion_ = version; }
    const char* GetAuthor() const { return author_; }
    const char* GetComment() const { return comment_; }
    const char* GetName() const { return name_; }
    const char* GetLanguageVersion() const { return languageVersion_; }
    const char* GetEngineVersion() const { return engineVersion_; }

    void SetShowInfo(bool showsInfo) override { showsInfo_ = showsInfo; }
    void SetShowWarnings(bool showsWarnings) override { showsWarnings_ = showsWarnings; }
    void SetShowReport(bool showsReport) { showsReport_ = showsReport; }
    /// The messages of the last pass, and what was logged since.
    const CoreUtilities::CMemMessageLog& GetLog() const { return log_; }

    void SetRefreshPriority(ERefreshPriority priority) override;
    void SetBackgroundGraphics(std::unique_ptr<Graphics::I2DGraphics> graphics) override;
    Graphics::I2DGraphics* GetGraphics() const override { return background_.get(); }
    GUI::IMouseTarget& GetMouseTarget() override { return *this; }

private:
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;
    void OnSize(const GUI::ISizeEvent& event) override;
    void OnLeftClick(const GUI::IMouseEvent& event) override;
    void OnRightClick(const GUI::IMouseEvent& event) override;

    bool RunPass(bool (CSkinUIFactory::*pass)(const char*), const char* skinFile);
    void StartSkin();
    void UnloadSkin();
    template <class Work>
    void DoWithoutStep(Work work);
    void OnModelStateChanged();
    void OnTrackedStateChanged() { isModified_ = true; }
    void OnCaptureBegun() { isModified_ = false; }
    void OnCaptureEnded();

    Core::CCharString skinFile_;
    Core::CCharString author_;
    Core::CCharString comment_;
    Core::CCharString name_;
    Core::CCharString languageVersion_;
    Core::CCharString engineVersion_;
    bool showsWarnings_ = true;
    bool showsInfo_ = false;
    bool showsReport_ = true;
    bool isParsing_ = false; // or showing the report of a pass
    bool isLoaded_ = false;
    std::atomic<bool> isModified_ = false; // a tracked object changed in this gesture
    double windowOpacity_ = 1;
    std::unique_ptr<Graphics::I2DGraphics> background_;
    Serialization::IHistoryManager* history_ = nullptr;
    Core::ICommand* rightClick_ = nullptr;
    Core::ICommand* defaultRightClick_ = nullptr;
    mutable CSkinRecord record_;

    mutable Core::CEventProvider loadedChangedEvent_;
    mutable Core::CEventProvider stateChangedEvent_;
    mutable Core::CEventProvider committedEvent_;
    mutable Core::CEventProvider windowOpacityEvent_;

    CoreUtilities::CMemMessageLog log_;
    System::CThreadedTimer timerThread_;
    System::CTimerSerializer timers_;
    System::CThreadInvokerSerializer commandQueue_;
    CCutShortReporter cutShortReporter_{commandQueue_};
    CGUISkinData data_;
    const std::unique_ptr<CSkinUIFactory> factory_;

    Core::TCommand<CGUISkinWindow> modelStateCommand_{this, &CGUISkinWindow::OnModelStateChanged};
    Core::TCommand<CGUISkinWindow> trackedChangeCommand_{this,
                                                         &CGUISkinWindow::OnTrackedStateChanged};
    Core::TListener<CGUISkinWindow> beginListener_{this, &CGUISkinWindow::OnCaptureBegun};
    Core::TListener<CGUISkinWindow> endListener_{this, &CGUISkinWindow::OnCaptureEnded};
    Core::TListener<CGUISkinWindow> windowListener_{this, &CGUISkinWindow::RefreshOpacity};
};

} // namespace Vantor::AppEngine
