#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "plugin_host/IPluginEditor.h"

#include <aeffeditor.h>

#include <memory>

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
    void Idle() override;

    void SetPluginResizesItself(bool resizesItself) { pollsSize_ = !resizesItself; }
    void OnPluginSizeWindow(const Core::C2DSize& size) { SetSize(size); }

private:
    void ReadSize();
    void SetSize(const Core::C2DSize& size);

    AEffect& effect_;
    mutable Core::CEventProvider sizeChangedEvent_;
    Core::C2DSize size_;
    std::unique_ptr<AEffEditorParent> parent_; // while it is open
    bool pollsSize_ = true;
};

} // namespace Vantor::Audio::VSTHost
