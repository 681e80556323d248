#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/events/CEventProvider.h"
#include "plugin_host/IPluginEditor.h"

#include <aeffeditor.h>

#include <atomic>
#include <memory>
#include <thread>
#include <vector>

namespace Vantor::Audio::VSTHost {

/// The editor of a VST plug-in that outlives it. Asks for the editor's size at every idle call,
/// until the plug-in shows that it announces changes itself.
class CVSTEditorAdapter : public Plugin::IPluginEditor {
public:
    explicit CVSTEditorAdapter(AEffect& effect) : effect_(effect) {}
    ~CVSTEditorAdapter() override { Close(); }

    Core::C2DSize GetSize() const override { return size_; }
    Core::IEventProvider& GetSizeChangedEvent() const override { return sizeChangedEvent_; }

    bool Open(void* parentView) override;
    void Close() override;
    Core::IEventProvider& GetClosedEvent() const override { return closedEvent_; }
    void Idle() override;

    // For any thread, as plug-ins call their host. A size from another than the editor's waits for
    // the next idle call.
    void SetPluginResizesItself(bool resizesItself) { pollsSize_ = !resizesItself; }
    void OnPluginSizeWindow(const Core::C2DSize& size);
    /// Many plug-ins report no gestures. What changes in their idle call is an edit of the user's,
    /// and gets one that ends when nothing has changed for a while.
    void OnAutomated(DataModel::Objects::ICaptureParam& param);
    /// A gesture that the plug-in itself reports. A parameter that never rests must not hold it up.
    void OnEditEnded();
    /// What the plug-in makes of it in the next idle call is no edit.
    void OnStateRead() { isStateNew_ = true; }

private:
    /// Negative: none.
    struct alignas(8) CAskedSize {
        int width = -1;
        int height = -1;
    };

    void TakeAskedSize();
    void ReadSize();
    void SetSize(const Core::C2DSize& size);
    void EndGestures();

    AEffect& effect_;
    std::vector<DataModel::Objects::ICaptureParam*> edited_; // in gestures of ours
    int idlesSinceEdit_ = 0;
    bool isIdling_ = false;
    bool isStateNew_ = false;
    mutable Core::CEventProvider sizeChangedEvent_;
    mutable Core::CEventProvider closedEvent_;
    Core::C2DSize size_;
    std::unique_ptr<AEffEditorParent> parent_; // while it is open
    std::atomic<std::thread::id> thread_;      // likewise
    std::atomic<CAskedSize> askedSize_{CAskedSize()};
    std::atomic<bool> pollsSize_ = true;
};

} // namespace Vantor::Audio::VSTHost
