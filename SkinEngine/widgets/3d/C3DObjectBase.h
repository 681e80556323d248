#pragma once

#include "SkinEngine/widgets/3d/I3DObject.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TCommand.h"

#include <vector>

namespace Vantor::GUI::OpenGL {

/// All of a 3D object but its geometry. Belongs to its parent, or to the viewer.
class C3DObjectBase : public I3DObject {
public:
    C3DObjectBase() = default;
    C3DObjectBase(const C3DObjectBase&) = delete;
    C3DObjectBase& operator=(const C3DObjectBase&) = delete;

    void SetVisible(bool isVisible) override;
    bool IsVisible() const override { return isVisible_; }
    void SetOpacity(float opacity) override;
    float GetOpacity() const override { return opacity_; }
    void SetPosition(float x, float y, float z) override;

    void Draw() override;
    void AddChild(std::unique_ptr<I3DObject> child) override;
    std::unique_ptr<I3DObject> RemoveChild(const I3DObject& child) override;
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }

protected:
    virtual void DrawObject() = 0;

    /// For the event of something that the object shows and owns: it is never left again.
    void RedrawOn(Core::IEventProvider& event) { event.Connect(&sourceChanged_); }
    void NotifyChangedIfVisible();

    template <class T>
    void SetAndRedraw(T& member, const T& value) {
        if (member == value) return;
        member = value;
        NotifyChangedIfVisible();
    }

private:
    Core::TCommand<C3DObjectBase> sourceChanged_{this, &C3DObjectBase::NotifyChangedIfVisible};
    float opacity_ = 1;
    bool isVisible_ = true;
    float x_ = 0;
    float y_ = 0;
    float z_ = 0;
    mutable Core::CEventProvider changedEvent_;
    std::vector<std::unique_ptr<I3DObject>> children_;
};

/// Only holds others: the root of a scene.
class C3DCompositeObject : public C3DObjectBase {
protected:
    void DrawObject() override {}
};

} // namespace Vantor::GUI::OpenGL
