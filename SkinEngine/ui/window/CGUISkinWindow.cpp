#include "SkinEngine/ui/window/CGUISkinWindow.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/model/state/CSkinModelState.h"
#include "SkinEngine/parser/objects/CDynamicObject.h"
#include "SkinEngine/ui/builder/CSkinUIFactory.h"
#include "SkinEngine/ui/window/ShowSkinParsingReport.h"
#include "foundation/Serialization/history/IHistoryManager.h"
#include "foundation/System/threads/Invoke.h"
#include "graphics/GUI/CResourcesManager.h"
#include "graphics/images/CPixelAllowance.h"
#include "gui/system/SystemServices.h"

#include <algorithm>
#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr int kCommandPeriodMs = 50;
/// Of a skin that has no size.
constexpr int kSmallestSide = 20;

/// At 0 a trace of the window stays, so that the user finds it again.
float ToWindowAlpha(double opacity) {
    return static_cast<float>(220 * opacity + 35.5) * (1.0f / 255);
}

void PurgePictures() {
    GUI::CResourcesManager::GetInstance().Purge(false);
}

} // namespace

CGUISkinWindow::CGUISkinWindow()
    : GUI::CMouseTarget(&CCustomWidget::GetMouseTarget()), timerThread_(GetThreadInvoker(), false),
      timers_(GetTimerProvider()), commandQueue_(GetThreadInvoker(), &timers_, kCommandPeriodMs),
      data_(&timers_, &commandQueue_, &log_),
      factory_(std::make_unique<CSkinUIFactory>(&log_, *this)) {
    // The window does that itself, once the saved state is back.
    GetModelFactory().SetEnableAfterLink(false);
    beginListener_.ListenTo(&data_.GetBeginCaptureEvent());
    endListener_.ListenTo(&data_.GetEndCaptureEvent());
    windowListener_.ListenTo(&GetWindowChangedEvent());
}

CGUISkinWindow::~CGUISkinWindow() {
    UnloadSkin();
    PurgePictures();
}

CSkinModelFactory& CGUISkinWindow::GetModelFactory() {
    return factory_->GetModelFactory();
}

// Loading and unloading

ISkinModelExposure* CGUISkinWindow::PreParseSkin(const char* skinFile) {
    if (isParsing_) return nullptr;
    if (RunPass(&CSkinUIFactory::PreParse, skinFile)) return &GetSkinModel().GetExposure();
    if (!isLoaded_) UnloadSkin();
    return nullptr;
}

bool CGUISkinWindow::LoadInWidget(GUI::IWidget* parent, const char* skinFile, bool isVisible) {
    if (isParsing_) return false;
    skinFile_ = skinFile;
    SetVisible(isVisible);
    if (CreateInWidget(parent)) return true;
    UnloadSkin();
    return false;
}

bool CGUISkinWindow::OnCreate(const GUI::IWindowCreateEvent& event) {
    SetWindowOpacity(1);
    if (!CWidgetEventsTarget::OnCreate(event)) return false;
    // The root of a skin in native mode has set these on the window itself.
    SetFocusOnMouseOver(false);
    SetOpacity(1);
    SetCursor(nullptr);
    // The skin's author may have added a picture that was missing last time.
    GUI::CResourcesManager::GetInstance().GetGraphicResources().ForgetFailures();

    auto modelThread = std::make_unique<Runtime::CDynamicObject>();
    modelThread->AddInterface<Core::IRefreshTime>(commandQueue_);
    GetSkinModel().GetObjects().Add("model_thread", modelThread.release(), true);

    const bool isSound = RunPass(&CSkinUIFactory::Parse, skinFile_);
    const Core::C2DSize size = GetSize();
    if (size.GetWidth() == 0 || size.GetHeight() == 0) SetSize({kSmallestSide, kSmallestSide});
    if (!isSound || !IsCreated()) return false;
    StartSkin();
    return true;
}

// False when there were errors. While the report is shown the host runs, and may close the editor
// or try to open it again.
bool CGUISkinWindow::RunPass(bool (CSkinUIFactory::*pass)(const char*), const char* skinFile) {
    log_.Clear();
    isParsing_ = true;
    const bool isSound =
        (*factory_.*pass)(skinFile) && log_.GetMessagesCountOfKind(Core::kErrorMessage) == 0;
    if (showsReport_) ShowSkinParsingReport(log_, this, showsWarnings_, showsInfo_);
    isParsing_ = false;
    return isSound;
}

void CGUISkinWindow::StartSkin() {
    if (showsReport_) cutShortReporter_.Start();
    PurgePictures();
    CSkinModel& model = GetSkinModel();
    model.ApplyState(*record_.TakeValues(), false);
    model.SetEnabled(true);
    model.GetStateChangedEvent().Connect(&modelStateCommand_);
    model.GetTrackedStateChangedEvent().Connect(&trackedChangeCommand_);
    commandQueue_.Start();
    timerThread_.SetEnabled(data_.GetRefreshPriority() != ERefreshPriority::None);
    isLoaded_ = true;
    CollectState();
    loadedChangedEvent_.Notify();
}

void CGUISkinWindow::OnDestroy(const GUI::IEvent& event) {
    // A momentary switch lets go before the state is kept. The history may be what is replacing the
    // skin.
    if (isLoaded_) DoWithoutStep([this] { data_.Halt(); });
    CollectState();
    CWidgetEventsTarget::OnDestroy(event);
    if (!isParsing_) UnloadSkin();
}

void CGUISkinWindow::UnloadSkin() {
    cutShortReporter_.Stop();
    timerThread_.SetEnabled(false);
    commandQueue_.Stop();
    commandQueue_.DiscardPending();
    GetSkinModel().GetStateChangedEvent().DisconnectAll(&modelStateCommand_);
    GetSkinModel().GetTrackedStateChangedEvent().DisconnectAll(&trackedChangeCommand_);
    // From here on the model is in no state to be saved.
    const bool wasLoaded = std::exchange(isLoaded_, false);
    data_.Clear();
    background_.reset();
    // Its pictures wait for it to be opened again, unless the next skin may need their room.
    using Graphics::CPixelAllowance;
    if (CPixelAllowance::GetBytesLeft() < CPixelAllowance::kTotalBytes / 2) PurgePictures();
    rightClick_ = nullptr;
    factory_->ForgetPreParse();
    commandQueue_.DiscardPending();
    if (wasLoaded) loadedChangedEvent_.Notify();
}

void CGUISkinWindow::SetRefreshPriority(ERefreshPriority priority) {
    if (priority == data_.GetRefreshPriority()) return;
    data_.SetRefreshPriority(priority);
    timers_.SetTimerProvider(priority == ERefreshPriority::None ? GetTimerProvider()
                                                                : &timerThread_);
}

// The state

void CGUISkinWindow::CollectState() const {
    // What a skin that failed had built must not replace the values for the next.
    if (!isLoaded_) return;
    auto live = std::make_shared<CSkinModelState>();
    data_.GetSkinModel().CollectState(*live);
    record_.Keep(std::move(live));
}

bool CGUISkinWindow::Serialize(Serialization::IWriteDataStream& stream) const {
    CollectState();
    record_.Serialize(stream);
    return true;
}

bool CGUISkinWindow::DeSerialize(const Serialization::IReadDataStream& stream) {
    CollectState();
    record_.DeSerialize(stream);
    RestoreModelState();
    return true;
}

void CGUISkinWindow::RestoreModelState() {
    const auto read = isLoaded_ ? record_.TakeReadValues() : std::nullopt;
    if (!read) return;
    Core::IEventProvider& trackedEvent = GetSkinModel().GetTrackedStateChangedEvent();
    trackedEvent.DisconnectAll(&trackedChangeCommand_);
    GetSkinModel().ApplyState(*read->values, read->isIncremental);
    trackedEvent.Connect(&trackedChangeCommand_);
    CollectState();
}

void CGUISkinWindow::OnModelStateChanged() {
    System::Post(*GetThreadInvoker(), [this] { stateChangedEvent_.Notify(); });
}

/// The gestures that end meanwhile leave the history alone.
template <class Work>
void CGUISkinWindow::DoWithoutStep(Work work) {
    endListener_.ListenTo(nullptr);
    work();
    endListener_.ListenTo(&data_.GetEndCaptureEvent());
}

void CGUISkinWindow::DropEdits() {
    DoWithoutStep([this] { GUI::DropEdits(GetWindow()); });
    isModified_ = false;
}

void CGUISkinWindow::CommitPastChange() {
    isModified_ = true;
    if (!data_.IsCaptured()) OnCaptureEnded();
}

void CGUISkinWindow::OnCaptureEnded() {
    if (!isModified_.exchange(false)) return;
    committedEvent_.Notify();
    if (history_) history_->SaveState();
}

// The look

void CGUISkinWindow::SetWindowOpacity(double opacity) {
    // A link writes any number, and the window is the host's.
    const double previous = std::exchange(windowOpacity_, opacity > 0 ? std::min(opacity, 1.0) : 0);
    if (!GetWindow()) return;
    GUI::SetNativeWindowOpacity(GetWindow(), ToWindowAlpha(windowOpacity_));
    if (windowOpacity_ != previous) windowOpacityEvent_.Notify();
}

double CGUISkinWindow::GetWindowOpacity() const {
    return GetWindow() && GUI::IsNativeWindowOpaque(GetWindow()) ? 1 : windowOpacity_;
}

void CGUISkinWindow::SetBackgroundGraphics(std::unique_ptr<Graphics::I2DGraphics> graphics) {
    background_ = std::move(graphics);
    if (background_) background_->SetSize(GetSize());
}

void CGUISkinWindow::OnSize(const GUI::ISizeEvent& event) {
    if (background_) background_->SetSize(event.GetSize());
    CWidgetEventsTarget::OnSize(event);
}

// The mouse

void CGUISkinWindow::SetRightClickAction(DataModel::Objects::IConstAction* action) {
    rightClick_ = action;
}

void CGUISkinWindow::OnLeftClick(const GUI::IMouseEvent& event) {
    if (event.IsModifierDown(GUI::EModifierKey::Control)) OnRightClick(event);
}

void CGUISkinWindow::OnRightClick(const GUI::IMouseEvent&) {
    if (Core::ICommand* command = rightClick_ ? rightClick_ : defaultRightClick_)
        command->Execute();
}

} // namespace Vantor::AppEngine
