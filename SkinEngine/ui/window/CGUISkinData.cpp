/*
 * Holds what a skin has built and merges the gestures of its capture sources, by a counter, into
 * one begin and one end event. Takedown has three stages, each including the one before: Halt ends
 * gestures and pauses the model, Disconnect breaks the bindings and takes the widgets off the
 * screen, and Clear deletes the objects and unloads the fonts.
 */
#include "SkinEngine/ui/window/CGUISkinData.h"

#include "graphics/text/CFont.h"
#include "gui/Layout/ILayoutCell.h"
#include "gui/light/ILightWidget.h"
#include "gui/widgets/IWidget.h"

#include <ranges>
#include <utility>

namespace Vantor::AppEngine {

namespace {

template <class T>
void DeleteNewestFirst(std::vector<std::unique_ptr<T>>& objects) {
    // The object leaves the list before it is deleted at the end of the pass, so a destructor that
    // reaches the list does not find its own entry.
    while (!objects.empty()) {
        const std::unique_ptr<T> newest = std::move(objects.back());
        objects.pop_back();
    }
}

} // namespace

CGUISkinData::CGUISkinData(System::ITimerProvider* timers, System::IThreadInvoker* invoker,
                           Core::IMessageLog* log)
    : model_(timers, invoker, log) {}

// Not left to the members: the model's items call this object while they go.
CGUISkinData::~CGUISkinData() {
    Clear();
}

void CGUISkinData::BeginCapture() {
    // Two overlapping gestures count 0, 1, 2, 1, 0: only the first step notifies the begin and
    // only the last the end.
    if (gestureCount_++ == 0) beginCaptureEvent_.Notify();
}

void CGUISkinData::EndCapture() {
    // An end without a begin is ignored, so the count stays at 0 or above.
    if (gestureCount_ > 0 && --gestureCount_ == 0) endCaptureEvent_.Notify();
}

void CGUISkinData::AddNativeWidget(std::unique_ptr<GUI::IChildCreate> widget) {
    nativeWidgets_.push_back(std::move(widget));
}

void CGUISkinData::AddLightWidget(std::unique_ptr<GUI::ILightWidget> widget) {
    lightWidgets_.push_back(std::move(widget));
}

void CGUISkinData::AddRootLayoutCell(std::unique_ptr<Layout::ILayoutCell> cell) {
    rootCells_.push_back(std::move(cell));
}

void CGUISkinData::AddDisconnectCommand(std::function<void()> command) {
    disconnectCommands_.push_back(std::move(command));
}

void CGUISkinData::AddMeasurement(std::function<void()> measure) {
    if (model_.IsEnabled()) return;
    // Not earlier, so that what follows "alive" comes first.
    if (measurements_.empty()) enabledListener_.ListenTo(&model_.GetEnabledChangedEvent());
    measurements_.push_back(std::move(measure));
}

void CGUISkinData::RunMeasurements() {
    // While the model is disabled the measurements stay pending.
    if (!model_.IsEnabled() || measurements_.empty()) return;
    for (const auto& cell : rootCells_)
        cell->SetLayoutEnabled(false);
    // The member is emptied first, so each measurement runs once and the list may change
    // meanwhile.
    for (const auto& measure : std::exchange(measurements_, {}))
        measure();
    for (const auto& cell : rootCells_)
        cell->SetLayoutEnabled(true);
}

void CGUISkinData::AddCaptureSource(Core::IConstCapture* source) {
    captureSources_.push_back(source);
    source->GetBeginCaptureEvent().Connect(&beginCommand_);
    source->GetEndCaptureEvent().Connect(&endCommand_);
}

void CGUISkinData::RemoveCaptureSource(Core::IConstCapture* source) {
    StopListeningTo(*source);
    // The source's own end is no longer heard, so its open gesture is counted out here.
    if (std::erase(captureSources_, source) > 0 && source->IsCaptured()) EndCapture();
}

void CGUISkinData::StopListeningTo(Core::IConstCapture& source) {
    source.GetBeginCaptureEvent().DisconnectAll(&beginCommand_);
    source.GetEndCaptureEvent().DisconnectAll(&endCommand_);
}

void CGUISkinData::Halt() {
    for (std::size_t i = 0; i < captureSources_.size(); ++i) { // listeners may remove items
        Core::IConstCapture* source = captureSources_[i];
        // An item is halted as a whole, which pauses its own model too.
        if (auto* item = dynamic_cast<CGUISkinData*>(source))
            item->Halt();
        else if (auto* control = dynamic_cast<Core::ICapture*>(source);
                 control && control->IsCaptured())
            control->EndCapture();
    }
    model_.SetEnabled(false);
}

void CGUISkinData::Disconnect() {
    Halt();
    // Expires the pointers from WatchWidgets now, though the widgets are deleted later.
    widgetsLife_ = std::make_shared<bool>();
    measurements_.clear();
    for (const auto& cell : rootCells_)
        cell->SetLayoutEnabled(false);
    model_.DisconnectAll();
    // This list and the rows are emptied as they are used, so a Clear after Disconnect repeats
    // neither.
    for (const auto& command : std::exchange(disconnectCommands_, {}))
        command();

    for (Layout::ITableLayoutRow* row : std::exchange(tableRows_, {}))
        row->Remove();
    for (const auto& cell : rootCells_)
        cell->Detach();
    for (const auto& widget : std::views::reverse(nativeWidgets_))
        if (auto* native = dynamic_cast<GUI::ISystemObject*>(widget.get())) native->DestroyNative();
    for (const auto& widget : lightWidgets_)
        widget->SetParent(nullptr, false);
}

void CGUISkinData::Clear() {
    // Silences the sources before Disconnect halts them, so their ends raise no event here. Halt
    // still walks the list, which is therefore emptied only afterwards.
    for (Core::IConstCapture* source : captureSources_)
        StopListeningTo(*source);
    gestureCount_ = 0;
    Disconnect();
    captureSources_.clear();

    DeleteNewestFirst(rootCells_);
    DeleteNewestFirst(nativeWidgets_);
    DeleteNewestFirst(lightWidgets_);
    model_.Clear();
    // Fonts go last, after the widgets that may use them.
    for (const Core::CCharString& path : std::exchange(fontFiles_, {}))
        Graphics::UnloadFontFile(path);
}

} // namespace Vantor::AppEngine
