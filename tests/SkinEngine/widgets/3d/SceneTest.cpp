/*
 * Drives the 3D objects against a real OpenGL context and checks the geometry they emit, not
 * pixels. The fixture makes the context current and sets a fixed projection. Its Draw runs an
 * object in feedback mode and turns the reported window coordinates back into scene units, and
 * Collect reduces one component of the vertices to a set of rounded values. The tests compare such
 * sets with numbers worked out from curves, steps and positions, or compare a log of change
 * events.
 */
#include "SkinEngine/widgets/3d/C3DColorSurface.h"
#include "SkinEngine/widgets/3d/C3DGrid.h"
#include "SkinEngine/widgets/3d/C3DXYZCurves.h"
#include "tests/SkinEngine/widgets/graphs/TestFunctions.h"
#include "tests/datamodel/EventLog.h"
#include "tests/platform/appkit/TestOpenGL.h"

#include <OpenGL/gl.h>
#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <set>
#include <vector>

namespace Vantor::DataModel::GUIWidgets {
namespace {

using GUI::OpenGL::C3DCompositeObject;
using GUI::OpenGL::I3DObject;

/// Asks OpenGL for the vertices that an object draws, in the scene's own coordinates.
struct Scene : testing::Test {
    struct CVertex {
        float x, y, z, red, green, blue, alpha;
    };
    struct CDrawing {
        std::vector<CVertex> lineEnds;
        std::vector<CVertex> corners; // of triangles, two for a quadrilateral
    };

    // Sixteen pixels span the 16 units from -8 to 8, so one pixel is one unit and Draw recovers x
    // and y by subtracting 8. Geometry beyond that reach is clipped and would be reported cut or
    // not at all.
    static constexpr float kReach = 8;
    static constexpr GLsizei kPixels = 16;

    Scene() {
        context->makeCurrentContext();
        glViewport(0, 0, kPixels, kPixels);
        glMatrixMode(GL_PROJECTION);
        // Near is 8 and far is -8, so depth grows with z. A z of 1 arrives as 0.5625, and Draw
        // computes (2 * 0.5625 - 1) * 8 = 1.
        glOrtho(-kReach, kReach, -kReach, kReach, kReach, -kReach);
        glMatrixMode(GL_MODELVIEW);
    }
    ~Scene() override { NSOpenGLContext::clearCurrentContext(); }

    static CDrawing Draw(I3DObject& object) {
        std::vector<GLfloat> numbers(1 << 16);
        // OpenGL wants the buffer before feedback mode starts. GL_3D_COLOR yields seven numbers
        // for each vertex, the members of CVertex in their order.
        glFeedbackBuffer(static_cast<GLsizei>(numbers.size()), GL_3D_COLOR, numbers.data());
        glRenderMode(GL_FEEDBACK);
        object.Draw();
        const GLfloat* const end = numbers.data() + glRenderMode(GL_RENDER);
        EXPECT_EQ(glGetError(), GL_NO_ERROR);

        CDrawing drawing;
        for (const GLfloat* at = numbers.data(); at < end;) {
            // A polygon token is followed by its number of corners. Any other token is taken for a
            // line, which has two ends and no count, so an object that drew points would be
            // misread here.
            const bool isPolygon = *at++ == GL_POLYGON_TOKEN;
            for (int count = isPolygon ? static_cast<int>(*at++) : 2; count > 0; --count, at += 7)
                (isPolygon ? drawing.corners : drawing.lineEnds)
                    .push_back({at[0] - kReach, at[1] - kReach, (2 * at[2] - 1) * kReach, at[3],
                                at[4], at[5], at[6]});
        }
        return drawing;
    }

    /// The values that occur, in hundredths.
    static std::set<long> Collect(const std::vector<CVertex>& vertices, float CVertex::*member) {
        // Rounding hides float noise, so 0.4999 and 0.5 both become 50. The set drops duplicates,
        // which is why tests that care about the amount check the vector's size.
        std::set<long> values;
        for (const CVertex& vertex : vertices)
            values.insert(std::lround(vertex.*member * 100));
        return values;
    }

    const platform::Ref<NSOpenGLContext> context = MakeOpenGLContext({});
    CTestCurve curve;
};

using Values = std::set<long>;

TEST_F(Scene, PassesChangesUpThroughVisibleObjectsOnly) {
    C3DCompositeObject root;
    auto* group = new C3DCompositeObject;
    auto* line = new C3DXYZCurves(curve, curve);
    root.AddChild(std::unique_ptr<I3DObject>(group));
    CEventLog log;
    log.Listen(root.GetChangedEvent(), "root");
    group->AddChild(std::unique_ptr<I3DObject>(line));
    line->SetColor({1, 2, 3});
    line->SetColor({1, 2, 3});
    line->SetOpacity(NAN);
    // One entry is for adding the line and one for the first colour. The repeated colour and the
    // NaN opacity change nothing and stay silent.
    EXPECT_EQ(log.Take(), "root root");
    curve.Set([](double) { return 0; });
    EXPECT_NE(log.Take(), "");

    group->SetVisible(false);
    group->SetVisible(false);
    group->SetOpacity(0.5);
    line->SetPositionsCount(2);
    // Hiding the group is the single change that root reports. Hiding it again, and changes to or
    // below a hidden group, do not reach root.
    EXPECT_EQ(log.Take(), "root");
    EXPECT_TRUE(Draw(root).lineEnds.empty());
}

TEST_F(Scene, DrawsCurvesWithTheirBandWhereTheirParentsPutThem) {
    CTestCurve yCurve(MakeAxis(0, 1, 0.25));
    yCurve.Set([](double) { return 0.75; });
    auto line = std::make_unique<C3DXYZCurves>(curve, yCurve);
    line->SetPositionsCount(3);
    line->SetColor({255, 0, 0});
    line->SetPosition(1, 0, 0);
    C3DCompositeObject root;
    root.SetPosition(0, 1, 0);
    root.SetOpacity(0);
    root.AddChild(std::move(line));

    const auto [lineEnds, corners] = Draw(root);
    EXPECT_EQ(lineEnds.size(), 4u);
    EXPECT_EQ(Collect(lineEnds, &CVertex::x), (Values{100, 150, 200}));
    EXPECT_EQ(Collect(lineEnds, &CVertex::z), (Values{0, 50, 100}));
    // The root's opacity of 0 does not pass down to the line, whereas its position does.
    EXPECT_EQ(Collect(lineEnds, &CVertex::alpha), (Values{100}));
    // The band reaches from the axis default 0.25 to the curve's 0.75, and the root lifts both by
    // 1.
    EXPECT_EQ(Collect(corners, &CVertex::y), (Values{125, 175}));
    EXPECT_EQ(Collect(corners, &CVertex::red), (Values{100}));
    EXPECT_EQ(Collect(corners, &CVertex::alpha), (Values{50}));
}

TEST_F(Scene, DrawsASurfaceAtItsStepsAndLeavesPolygonsFilled) {
    CTestSurface surface([](double x, double y) { return x + y; });
    C3DColorSurface mesh(surface);
    mesh.GetViewer().GetXAxisConfig().SetStepsCount(2);
    mesh.GetViewer().GetYAxisConfig().SetStepsCount(3);
    const auto corners = Draw(mesh).corners;
    // Steps count points, not cells: 2 by 3 points enclose 2 cells, each of two triangles with 6
    // corners.
    EXPECT_EQ(corners.size(), 2u * 6);
    EXPECT_EQ(Collect(corners, &CVertex::z), (Values{0, 50, 100, 150, 200}));
    EXPECT_EQ(Collect(corners, &CVertex::green), (Values{0, 50, 100}));
    mesh.GetViewer().GetYAxisConfig().SetZoom(2);
    EXPECT_EQ(Collect(Draw(mesh).corners, &CVertex::y), (Values{0, 100, 200}));

    mesh.SetDrawStyle(E3DDrawStyle::Wireframe);
    EXPECT_FALSE(Draw(mesh).lineEnds.empty());
    GLint modes[2] = {};
    glGetIntegerv(GL_POLYGON_MODE, modes);
    // The polygon mode belongs to the context, so a wireframe that left it changed would turn
    // filled objects drawn later into lines.
    EXPECT_EQ(modes[0], GL_FILL);

    for (const int steps : {1, INT_MAX}) {
        mesh.GetViewer().GetXAxisConfig().SetStepsCount(steps);
        EXPECT_TRUE(Draw(mesh).lineEnds.empty());
    }
}

TEST_F(Scene, DrawsAGridThroughTheDefaultsUnlessTheyLieNowhere) {
    const auto middle = MakeAxis(0, 1, 0.5);
    const auto positive = MakeAxis(1, 2, 0);
    const auto plain = MakeAxis();
    C3DGrid grid(middle, plain, plain);
    // Three planes each have 11 lines in two directions, and each line has two ends.
    EXPECT_EQ(Draw(grid).lineEnds.size(), 3u * 11 * 4);
    grid.GetXAxisConfig().SetStepsCount(5);
    EXPECT_EQ(Collect(Draw(grid).lineEnds, &CVertex::x), (Values{0, 25, 50, 75, 100}));

    grid.GetYAxisConfig().SetParamInfo(positive);
    EXPECT_TRUE(Collect(Draw(grid).lineEnds, &CVertex::y).contains(-50)) << "out from the default";
    // The default of this axis is 0, which has no logarithm, so there is no place to put the
    // planes.
    grid.GetYAxisConfig().SetLogarithmic(true);
    EXPECT_TRUE(Draw(grid).lineEnds.empty());
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
