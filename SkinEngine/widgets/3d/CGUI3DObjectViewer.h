#pragma once

#include "SkinEngine/widgets/3d/C3DObjectBase.h"
#include "foundation/Core/events/TListener.h"
#include "gui/controls/COpenGLWidget.h"

#include <memory>

namespace Vantor::GUI::OpenGL {

/// Shows a scene of 3D objects, and draws it again whenever something in it changes.
class CGUI3DObjectViewer : public COpenGLWidget {
public:
    explicit CGUI3DObjectViewer(std::unique_ptr<C3DCompositeObject> scene)
        : scene_(std::move(scene)) {
        sceneListener_.ListenTo(&scene_->GetChangedEvent());
    }

    I3DObject& GetScene() const { return *scene_; }

protected:
    void DrawScene() override {
        if (scene_->IsVisible()) scene_->Draw();
    }

private:
    void OnSceneChanged() { Invalidate(); }

    const std::unique_ptr<C3DCompositeObject> scene_;
    Core::TListener<CGUI3DObjectViewer> sceneListener_{this, &CGUI3DObjectViewer::OnSceneChanged};
};

} // namespace Vantor::GUI::OpenGL
