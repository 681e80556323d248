/*
 * Builds a 3D view from a skin and fills it with grids, curves and surfaces. The view puts its
 * scene in the element's state; Add3DObject takes its parent from there, attaches the new object
 * and leaves that object in the parent's place, so nested elements become its children. Two
 * constant tables drive both the attributes of the view and its exposed properties. For a
 * persistent viewpoint, PreParseView3D requests the same object ids under which ReadTransform
 * later marks the properties as persistent, so both must agree on the condition and on the ids.
 */
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/attributes/GraphAttributes.h"
#include "SkinEngine/ui/attributes/ReadKeyword.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/3d/C3DColorSurface.h"
#include "SkinEngine/widgets/3d/C3DGrid.h"
#include "SkinEngine/widgets/3d/C3DXYZCurves.h"
#include "SkinEngine/widgets/3d/CGUI3DObjectViewer.h"

namespace Vantor::AppEngine {

using namespace DataModel::GUIWidgets;
using DataModel::MakeFloatInfo;
using DataModel::WrapParam;
using GUI::OpenGL::I3DObject;
using View = GUI::OpenGL::COpenGLWidget;

namespace {

// Each of these is an attribute of VIEW_3D and a property of the same name.

struct CRatio {
    const char* name;
    float (View::*get)() const;
    void (View::*set)(float);
};

// All members have the same types, so a getter of one axis beside a setter of another would still
// compile. Check the rows by eye when changing them.
constexpr CRatio kRatios[] = {{"x_ratio", &View::GetXRatio, &View::SetXRatio},
                              {"y_ratio", &View::GetYRatio, &View::SetYRatio},
                              {"z_ratio", &View::GetZRatio, &View::SetZRatio}};

struct CTransformValue {
    const char* name;
    // The limits apply to the exposed property. The attribute goes to the view without being
    // checked against them.
    float min;
    float max;
    // Taken when the attribute is absent.
    float defaultValue;
    float (View::*get)() const;
    void (View::*set)(float);
    void (View::*setDefault)(float);
    // Raised for this one value, so a change of rx need not wake the properties of the other five.
    Core::IEventProvider& (View::*getEvent)() const;
};

// Without attributes the view starts unrotated and unshifted in x and y, at -2 in z, which lies
// within that row's range of -20 to 0.
constexpr CTransformValue kTransform[] = {
    {"transform.rx", -180, 180, 0, &View::GetRotationX, &View::SetRotationX,
     &View::SetDefaultRotationX, &View::GetRotationXChangedEvent},
    {"transform.ry", -180, 180, 0, &View::GetRotationY, &View::SetRotationY,
     &View::SetDefaultRotationY, &View::GetRotationYChangedEvent},
    {"transform.rz", -180, 180, 0, &View::GetRotationZ, &View::SetRotationZ,
     &View::SetDefaultRotationZ, &View::GetRotationZChangedEvent},
    {"transform.tx", -10, 10, 0, &View::GetTranslationX, &View::SetTranslationX,
     &View::SetDefaultTranslationX, &View::GetTranslationXChangedEvent},
    {"transform.ty", -10, 10, 0, &View::GetTranslationY, &View::SetTranslationY,
     &View::SetDefaultTranslationY, &View::GetTranslationYChangedEvent},
    {"transform.tz", -20, 0, -2, &View::GetTranslationZ, &View::SetTranslationZ,
     &View::SetDefaultTranslationZ, &View::GetTranslationZChangedEvent}};

// An id is required because the object ids are built from it. With an empty one, two views would
// both claim ".transform.rx".
bool HasPersistentViewpoint(const CElement& element) {
    return element.Is("persistent_viewpoint", "true") && !element.GetId().empty();
}

// The id "scope" and the value transform.rx give "scope.transform.rx".
std::string GetObjectId(const CElement& element, const CTransformValue& value) {
    return element.GetId() + '.' + value.name;
}

void ReadRatios(CElement& element, View& view) {
    for (const CRatio& ratio : kRatios) {
        (view.*ratio.set)(element.GetFloat(ratio.name, 1));
        // Exposed after the setter has run, so the info starts from the attribute's value, or from
        // 1 without one.
        element.Expose(ratio.name, [&] {
            return WrapParam(MakeFloatInfo(0, 1, (view.*ratio.get)()), view, ratio.get, ratio.set);
        });
    }
}

// Works in two passes: all six defaults are set and applied first, then the properties are exposed
// with the values that the view has by then.
void ReadTransform(CElement& element, View& view) {
    for (const CTransformValue& value : kTransform)
        (view.*value.setDefault)(element.GetFloat(value.name, value.defaultValue));
    // Makes the defaults the current transform. Without it, the getters below would not report
    // what the skin asked for.
    view.ResetTransform();

    // One capture serves all six values, since a single drag can change several of them.
    Core::CCapture& gesture = view.GetTransformCapture();
    // A view without an id is not added as a capture source.
    if (!element.GetId().empty()) element.GetUI().AddCaptureSource(&gesture);
    for (const CTransformValue& value : kTransform) {
        const bool isExposed = element.Expose(value.name, [&] {
            // Each property gets its own change event, but the begin and end of the shared
            // gesture.
            return WrapParam(MakeFloatInfo(value.min, value.max, (view.*value.get)()), view,
                             value.get, value.set,
                             {&(view.*value.getEvent)(), &gesture.GetBeginCaptureEvent(),
                              &gesture.GetEndCaptureEvent()});
        });
        // Depends on the result of Expose: a property that was not exposed is not marked as
        // persistent.
        if (isExposed && HasPersistentViewpoint(element))
            element.GetModelFactory().AddPersistentObjectId(GetObjectId(element, value).c_str());
    }
}

void ExposeRenderer(CElement& element, View& view) {
    // Takes getters only, so these properties cannot be written.
    const auto expose = [&](const char* property, const char* (View::*get)() const) {
        element.Expose(property, [&] {
            return DataModel::WrapConstString(Objects::CStringInfo(), view, get);
        });
    };
    expose("vendor", &View::GetVendor);
    expose("renderer", &View::GetRenderer);
    expose("version", &View::GetVersion);
}

void Read3DObjectAttributes(CElement& element, I3DObject& object) {
    object.SetOpacity(element.GetFloat("opacity", 1));
    // Only the text "false" hides the object. An absent attribute leaves it visible.
    object.SetVisible(!element.Is("visible", "false"));
    object.SetPosition(element.GetFloat("x_position", 0), element.GetFloat("y_position", 0),
                       element.GetFloat("z_position", 0));
    // The properties come after the setters, so that their infos start from the values just read.
    element.Expose("opacity", [&] {
        return WrapParam(MakeFloatInfo(0, 1, object.GetOpacity()), object, &I3DObject::GetOpacity,
                         &I3DObject::SetOpacity);
    });
    element.Expose("visible", [&] {
        return WrapParam(DataModel::MakeBooleanInfo("false;true", object.IsVisible()), object,
                         &I3DObject::IsVisible, &I3DObject::SetVisible);
    });
}

/// An object of a collection's item in a scene that outlives the item. It leaves the scene when the
/// item is disconnected, and is deleted with the item's model, which owns this.
class CObjectOfItem : public Core::IDisconnect {
public:
    CObjectOfItem(I3DObject& scene, const I3DObject& object) : scene_(scene), object_(object) {}

    void Disconnect() override {
        // RemoveChild gives the ownership back. Keeping the result delays the deletion until this
        // object is destroyed, and a second call finds it set and does nothing.
        if (!removed_) removed_ = scene_.RemoveChild(object_);
    }

private:
    // Must still exist when Disconnect is called.
    I3DObject& scene_;
    // Stays valid after the removal, as the object then lives on in removed_.
    const I3DObject& object_;
    std::unique_ptr<I3DObject> removed_;
};

/// A new object in the scene, which takes those inside the element. Null outside of a scene.
template <class Object, class... Sources>
Object* Add3DObject(CElement& element, const Sources&... sources) {
    // A reference to the pointer in the state, not a copy: the assignment further down changes
    // what nested elements find as their parent.
    I3DObject*& parent = element.GetState().scene;
    if (!parent) {
        element.Fail("Cannot create 3D Object outside of a 3D Viewer");
        return nullptr;
    }
    auto owned = std::make_unique<Object>(sources...);
    // Kept because the scene owns the object from the next line on.
    Object* const object = owned.get();
    parent->AddChild(std::move(owned));
    // Equal pointers mean that the object hangs directly in the scene around the item, which would
    // keep it after the item is gone. An object nested in another one of the same item has that
    // one as its parent and leaves along with it. The test needs the old parent, so it stands
    // before the assignment.
    if (parent == element.GetStateAroundItem().scene)
        element.GetModel().AddDisconnect(new CObjectOfItem(*parent, *object), true);
    parent = object;
    Read3DObjectAttributes(element, *object);
    return object;
}

// Solid is the default, which is why it has no keyword in the list.
E3DDrawStyle ReadDrawStyle(const CElement& element) {
    using enum E3DDrawStyle;
    return ReadKeyword(element.GetAttributes(), "draw_style", Solid,
                       {{"points", Points}, {"wireframe", Wireframe}});
}

} // namespace

void PreParseView3D(CElement& element) {
    // Uses the same test as ReadTransform. If the two differed, ids could be requested that are
    // not marked as persistent, or the other way round.
    if (!HasPersistentViewpoint(element)) return;
    for (const CTransformValue& value : kTransform)
        element.GetSkinModel().GetExposure().AddRequest(GetObjectId(element, value).c_str());
}

void OpenView3D(CElement& element) {
    // A scene in the state means that a view is already open around this element.
    if (element.GetState().scene)
        return element.Fail("Cannot instantiate a 3D viewer within another");
    auto view = std::make_unique<GUI::OpenGL::CGUI3DObjectViewer>(
        std::make_unique<GUI::OpenGL::C3DCompositeObject>());
    // Points into the view. It stays valid when the unique_ptr is moved into AddNativeWidget,
    // because the view itself does not move.
    element.GetState().scene = &view->GetScene();
    ReadRatios(element, *view);
    ReadTransform(element, *view);
    ExposeRenderer(element, *view);
    const CPlacement placement = ReadAreaPlacement(element, kIgnoresMouse);
    view->SetSize(placement.size);
    AddNativeWidget(element, std::move(view), placement);
}

void OpenGrid3D(CElement& element) {
    // One info describes all three axes until ReadDescribedAxis has been through them.
    const auto& missing = element.GetModel().GetMissingParam().GetInfo();
    auto* const grid = Add3DObject<C3DGrid>(element, missing, missing, missing);
    // Add3DObject has already reported the failure.
    if (!grid) return;
    ReadDescribedAxis(element, grid->GetXAxisConfig(), "x_");
    ReadDescribedAxis(element, grid->GetYAxisConfig(), "y_");
    ReadDescribedAxis(element, grid->GetZAxisConfig(), "z_");
}

void OpenXYCurves3D(CElement& element) {
    const auto& missing = element.GetModel().GetMissingCurve();
    // Both viewers start on the same missing curve, and ReadCurvePair then reads the pair.
    auto* const curves = Add3DObject<C3DXYZCurves>(element, missing, missing);
    if (!curves) return;
    ReadCurvePair(element, curves->GetXViewer(), curves->GetYViewer());
    curves->SetColor(ReadLineColor(element));
    ReadPositionsCount(element, *curves);
}

void OpenColorSurface3D(CElement& element) {
    auto* const surface =
        Add3DObject<C3DColorSurface>(element, element.GetModel().GetMissingSurface());
    if (!surface) return;
    // The surface is already in the scene at this point and shows the model's missing surface
    // until the link provides another.
    LinkSurface(element, surface->GetViewer());
    ReadSurfaceViewerOptions(element, surface->GetViewer());
    ReadGradient(element, *surface);
    surface->SetDrawStyle(ReadDrawStyle(element));
    // The property lists wireframe and solid, while the attribute also knows points.
    element.Expose("draw_style", [&] {
        const auto info = DataModel::MakeEnumerationInfo("wireframe;solid",
                                                         static_cast<int>(surface->GetDrawStyle()),
                                                         static_cast<int>(E3DDrawStyle::Wireframe));
        return WrapParam(info, *surface, &C3DColorSurface::GetDrawStyle,
                         &C3DColorSurface::SetDrawStyle);
    });
}

} // namespace Vantor::AppEngine
