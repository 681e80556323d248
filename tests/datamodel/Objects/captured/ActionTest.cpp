#include "datamodel/Controls/CActionControl.h"
#include "datamodel/Objects/captured/CAction.h"
#include "graphics/drawers/I2DGraphics.h"
#include "tests/datamodel/EventLog.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

TEST(Action, RunsItsCommandWhileEnabled) {
    int count = 0;
    CAction action(new System::CLambda([&] { ++count; }), true);
    action.Execute();
    action.SetEnabled(false);
    action.Execute();
    EXPECT_EQ(count, 1);
    action.SetEnabled(true);
    action.Disconnect();
    action.Execute();
    EXPECT_EQ(count, 1);
}

TEST(ActionInfo, KeepsItsIcon) {
    struct CIcon : Graphics::I2DGraphics {
        explicit CIcon(int& deleted) : deleted(deleted) {}
        ~CIcon() override { ++deleted; }
        void Draw(Graphics::IDrawSurface&, const Graphics::ISimple2DRegion*) override {}
        bool HitTest(const Core::C2DPoint&) const override { return false; }
        Core::C2DSize GetSize() const override { return {}; }
        Core::IEventProvider& GetSizeChangedEvent() const override { std::abort(); }
        void SetSize(const Core::C2DSize&) override {}
        RedrawEvent& GetRedrawEvent() const override { std::abort(); }
        bool IsTransparent() const override { return false; }
        int& deleted;
    };
    int deleted = 0;
    CActionInfo info;
    CEventLog log;
    log.Listen(info.GetChangedEvent(), "changed");
    info.SetGraphics(std::make_shared<CIcon>(deleted));
    EXPECT_EQ(log.Take(), "");
    info.SetName("Undo");
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_TRUE(info.GetGraphics());
    EXPECT_EQ(deleted, 0);
    info.SetGraphics(nullptr);
    EXPECT_EQ(deleted, 1);
}

TEST(ActionControl, FollowsTheEnableStateOfItsAction) {
    CAction enabled(nullptr, false), disabled(nullptr, false), other(nullptr, false);
    disabled.SetEnabled(false);
    Controls::CActionControl control(&enabled);
    CEventLog log;
    log.Listen(control.GetActionChangedEvent(), "action");
    log.Listen(control.GetEnabledChangedEvent(), "enabled");

    control.Connect(other);
    EXPECT_EQ(log.Take(), "action");
    control.Connect(disabled);
    EXPECT_EQ(log.Take(), "action enabled");
    EXPECT_FALSE(control.IsEnabled());
    disabled.SetEnabled(true);
    enabled.SetEnabled(false);
    EXPECT_EQ(log.Take(), "enabled");
}

} // namespace
} // namespace Vantor::DataModel::Objects
