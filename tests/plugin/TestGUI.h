#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Serialization/DataStreams.h"
#include "plugin/editor/CGUIConnections.h"
#include "plugin/editor/IPluginGUI.h"

#include <atomic>
#include <functional>

namespace Vantor::Audio::Plugin {

/// An editor without a window. Its state is the name of a skin.
class CTestGUI : public IPluginGUI {
public:
    void Connect(const IPluginGUIConnections* newConnections) override {
        connections.CopyFrom(newConnections);
        if (!newConnections) onDisconnect();
    }
    bool Open(id) override { return true; }
    void Close() override {}
    void SetVisible(bool) override {}
    Core::C2DSize GetSize() const override { return {320, 200}; }
    void SetRect(const Core::C2DRectangle&) override {}
    void Redraw() override {}
    const char* GetSkinName() const override { return ""; }
    double GetOpacity() const override { return 1; }
    Core::IEventProvider& GetOpacityChangedEvent() const override { return event_; }
    id GetNativeHandle() const override { return nullptr; }
    Core::IEventProvider& GetSizeChangedEvent() const override { return event_; }
    Core::IEventProvider& GetStateChangedEvent() const override { return event_; }
    Core::IEventProvider& GetEditedEvent() const override { return event_; }

    void BeginStateLoad() override {
        ++loading;
        onLoad();
    }
    void EndStateLoad() override { --loading; }
    void MakeWayForHost() override {}

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteInt("skin", skin) && canSave;
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        int stored = 0;
        if (stream.ReadInt("skin", stored) || !stream.IsIncremental()) skin = stored;
        return true;
    }

    CGUIConnections connections;
    std::atomic<int> skin = 0;
    std::atomic<int> loading = 0;
    bool canSave = true;
    std::function<void()> onLoad = [] {};
    std::function<void()> onDisconnect = [] {};

private:
    mutable Core::CEventProvider event_;
};

} // namespace Vantor::Audio::Plugin
