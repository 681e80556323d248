/*
 * Keeps what 3D objects share: visibility, opacity, position, children and one change event.
 * Children are drawn inside the parent's translation, so their positions are relative to it. Their
 * events are passed on by the parent only while it is visible itself.
 */
#include "SkinEngine/widgets/3d/C3DObjectBase.h"

#include <OpenGL/gl.h>

#include <algorithm>
#include <cmath>

namespace Vantor::GUI::OpenGL {

void C3DObjectBase::SetVisible(bool isVisible) {
    if (isVisible == isVisible_) return;
    isVisible_ = isVisible;
    // Notifies directly, since NotifyChangedIfVisible would keep silent about an object that has
    // just been hidden.
    changedEvent_.Notify();
}

void C3DObjectBase::SetOpacity(float opacity) {
    if (!std::isnan(opacity)) SetAndRedraw(opacity_, opacity);
}

void C3DObjectBase::SetPosition(float x, float y, float z) {
    x_ = x;
    y_ = y;
    z_ = z;
    changedEvent_.Notify();
}

void C3DObjectBase::Draw() {
    glPushMatrix();
    glTranslatef(x_, y_, z_);
    DrawObject();
    for (const auto& child : children_)
        if (child->IsVisible()) child->Draw();
    glPopMatrix();
}

void C3DObjectBase::AddChild(std::unique_ptr<I3DObject> child) {
    RedrawOn(child->GetChangedEvent());
    children_.push_back(std::move(child));
    changedEvent_.Notify();
}

std::unique_ptr<I3DObject> C3DObjectBase::RemoveChild(const I3DObject& child) {
    const auto place = std::ranges::find(children_, &child, &std::unique_ptr<I3DObject>::get);
    if (place == children_.end()) return nullptr;
    std::unique_ptr<I3DObject> removed = std::move(*place);
    children_.erase(place);
    // The command belongs to this object, which the removed child may outlive.
    removed->GetChangedEvent().DisconnectAll(&sourceChanged_);
    changedEvent_.Notify();
    return removed;
}

void C3DObjectBase::NotifyChangedIfVisible() {
    if (isVisible_) changedEvent_.Notify();
}

} // namespace Vantor::GUI::OpenGL
