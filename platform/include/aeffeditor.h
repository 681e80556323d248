#pragma once

#include "aeffectx.h"

#include <memory>

class AudioEffect;
namespace platform::appkit {
class ChildWindow;
}

// For hosts: the place of an effect's editor in one of their views. It has to outlast the open
// editor. For the thread of the user interface.
class AEffEditorParent {
public:
    explicit AEffEditorParent(void* view);
    ~AEffEditorParent();

    // What effEditOpen takes.
    void* get() const;

private:
    const std::unique_ptr<platform::appkit::ChildWindow> window_;
};

// An effect's editor in a view of the host. Derive from it and hand it to AudioEffect::setEditor,
// which owns it. All calls come from the thread that owns the host's window; only when the effect
// is closed with its editor open may close come from another, while that thread is kept waiting.
class AEffEditor {
public:
    explicit AEffEditor(AudioEffect* effect = nullptr) : effect_(effect) {}
    virtual ~AEffEditor() = default;
    AEffEditor(const AEffEditor&) = delete;
    AEffEditor& operator=(const AEffEditor&) = delete;

    // The rectangle stays the editor's. False leaves the host without a size.
    virtual bool getRect(ERect** rect) {
        *rect = nullptr;
        return false;
    }
    // Takes the host's parent view. An override calls this first.
    virtual bool open(void* parent) {
        systemWindow_ = parent;
        return false;
    }
    virtual void close() { systemWindow_ = nullptr; }
    virtual void idle() {}

    virtual AudioEffect* getEffect() { return effect_; }
    virtual bool isOpen() { return systemWindow_ != nullptr; }

private:
    AudioEffect* effect_;
    void* systemWindow_ = nullptr;
};
