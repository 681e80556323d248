#pragma once

#include "foundation/Core/events/IEventProvider.h"

#include <memory>

namespace Vantor::GUI::OpenGL {

/// A node of the scene that a 3D viewer shows. User-interface thread only.
class I3DObject {
public:
    virtual ~I3DObject() = default;

    /// A hidden object hides its children too.
    virtual void SetVisible(bool isVisible) = 0;
    virtual bool IsVisible() const = 0;
    /// Of the object alone, not of its children.
    virtual void SetOpacity(float opacity) = 0;
    virtual float GetOpacity() const = 0;
    /// Relative to the parent.
    virtual void SetPosition(float x, float y, float z) = 0;

    /// Into the current OpenGL context, children included. Whether it is visible is for the caller
    /// to ask.
    virtual void Draw() = 0;
    virtual void AddChild(std::unique_ptr<I3DObject> child) = 0;
    /// Hands the child back; null when it is none of this object's.
    virtual std::unique_ptr<I3DObject> RemoveChild(const I3DObject& child) = 0;
    /// Fires when the object or one below it needs drawing again.
    virtual Core::IEventProvider& GetChangedEvent() const = 0;
};

} // namespace Vantor::GUI::OpenGL
