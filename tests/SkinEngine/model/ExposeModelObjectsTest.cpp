/*
 * Checks how the objects that one skin model exposes appear in another under the source's name, as
 * in "m.gain". On a single thread, the manual invoker holds posted work in a queue until the test
 * runs it. The thread tests give each model a message loop of its own and destroy the models while
 * values are under way. The last test asks the proxy factory for objects directly.
 */
#include "SkinEngine/model/exposure/ExposeModelObjects.h"

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/exposure/CAppNamedObjectsMTProxyFactory.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "foundation/System/threads/CMessageLoop.h"
#include "foundation/System/threads/Invoke.h"
#include "tests/datamodel/RangedParam.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <optional>
#include <thread>

namespace Vantor::AppEngine {
namespace {

using System::CManualInvoker;
using namespace DataModel;
using namespace DataModel::Objects;
using Runtime::CreateNamedObject;

// Yields null also when the object exists but lacks the interface, which lets a test check that
// something is read-only.
template <typename Interface>
Interface* Find(ISkinModel& model, const char* id) {
    return FindSkinObject<Interface>(model.GetObjects(), id);
}

/// A model named "m" that exposes "gain", "path" and the read-only "meter", but not "secret".
struct CSourceModel : CSkinModel {
    explicit CSourceModel(System::IThreadInvoker& thread) : CSkinModel(nullptr, &thread, nullptr) {
        SetName("m");
        AddParam("gain", &gain, kRequestObject, true);
        // meter is the same object as gain, seen through its read-only interface, so a change of
        // gain shows in both.
        AddParam("meter", static_cast<IConstCaptureParam*>(&gain), kRequestObject, false);
        AddParam("secret", &gain, kRequestObject, false);
        AddString("path", &path, kRequestObject, true);
        for (const char* id : {"gain", "meter", "path"})
            Expose(id);
    }

    // Members are initialized before the constructor's body runs, so these references are valid
    // when it registers the objects.
    CRangedParam& gain = *new CRangedParam(0, 1000, 1);
    CCaptureString& path = *new CCaptureString;
};

TEST(ExposeModelObjects, AddsWhatIsExposedAndRequested) {
    CManualInvoker thread;
    CSourceModel source(thread);
    CSkinModel target(nullptr, &thread, nullptr);
    // m.secret is requested but not exposed, and m.path is exposed but not requested. An object
    // must be both to be added.
    for (const char* id : {"m.gain", "m.gain.max", "m.meter", "m.secret"})
        target.GetExposure().AddRequest(id);
    ExposeModelObjects(target, source, &target.GetExposure());

    EXPECT_FALSE(target.GetObjects().Find("m.secret"));
    EXPECT_FALSE(target.GetObjects().Find("m.path"));
    EXPECT_FALSE(Find<ICaptureParam>(target, "m.meter"));
    EXPECT_EQ(1000, Find<IConstCaptureParam>(target, "m.gain.max")->GetValue());
    Find<ICaptureParam>(target, "m.gain")->SetValue(7);
    // Runs what the change of gain has put into the queue, so that it arrives at m.meter.
    thread.RunAll();
    EXPECT_EQ(7, Find<IConstCaptureParam>(target, "m.meter")->GetValue());
}

TEST(ExposeModelObjects, LetsGoOfAnObjectThatIsRemoved) {
    CManualInvoker thread;
    CSourceModel source(thread);
    // The test keeps the ownership, so that it can destroy the object as soon as the model has let
    // go of it.
    auto item = std::make_unique<CRangedParam>(0, 10, 4);
    source.AddParam("item", item.get(), kRequestObject, false);
    source.Expose("item");
    CSkinModel target(nullptr, &thread, nullptr);
    ExposeModelObjects(target, source, nullptr);

    source.RemoveObject("item");
    item.reset();
    // The target still has its m.item and accepts the value, but must post nothing for the object
    // that is gone.
    Find<ICaptureParam>(target, "m.item")->SetValue(5);
    EXPECT_TRUE(thread.queue.empty());
}

TEST(ExposeModelObjectsThreads, EitherModelMayGoWhileValuesTravel) {
    for (int round = 0; round < 20; ++round) {
        System::CMessageLoopThread sourceThread;
        System::CMessageLoopThread targetThread;
        // Being optional, each model can be destroyed early and on its own thread, and later work
        // can see that it is gone.
        std::optional<CSourceModel> source(sourceThread);
        std::optional<CSkinModel> target(std::in_place, nullptr, &targetThread, nullptr);
        System::InvokeAndWait(targetThread,
                              [&] { ExposeModelObjectsMT(*target, *source, nullptr); });
        for (int i = 0; i < 100; ++i) {
            // The work runs later, so it needs its own copy of i. The rest may be captured by
            // reference, as both loops are stopped before the round ends.
            System::Post(sourceThread, [&, i] {
                if (source) source->gain.SetValue(i);
                if (i == 50 && round % 2) source.reset();
            });
            System::Post(targetThread, [&, i] {
                if (!target) return;
                Find<ICaptureString>(*target, "m.path")->SetValue(std::to_string(i).c_str());
                // Together with the condition above, the rounds cover all cases: in round 0
                // neither model goes early, in 1 both, in 2 the target and in 3 the source.
                if (i == 50 && round % 3) target.reset();
            });
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(round % 4));
        // Each model is destroyed on its own thread, and this must come before Stop, while the
        // loops still take work. A model that is already gone is left as it is.
        System::InvokeAndWait(targetThread, [&] { target.reset(); });
        System::InvokeAndWait(sourceThread, [&] { source.reset(); });
        sourceThread.Stop();
        targetThread.Stop();
    }
}

TEST(NamedObjectsProxyFactoryThreads, HandsOutTextsThatOutliveTheModel) {
    std::unique_ptr<IConstCaptureString> path;
    {
        System::CMessageLoopThread thread;
        std::optional<CSourceModel> source(thread);
        CAppNamedObjectsMTProxyFactory factory(&*source, nullptr);
        // gain is exposed, but the factory hands it out neither as a parameter nor as a text. path
        // can be had writable and read-only.
        EXPECT_FALSE(CreateNamedObject<ICaptureParam>(factory, "gain"));
        EXPECT_FALSE(CreateNamedObject<ICaptureString>(factory, "gain"));
        EXPECT_FALSE(CreateNamedObject<ICaptureString>(factory, "unknown"));
        EXPECT_TRUE(CreateNamedObject<ICaptureString>(factory, "path"));
        path = CreateNamedObject<IConstCaptureString>(factory, "path");
        // The text changes and the model goes in a single step on its thread. The object in path,
        // declared outside the block, must still have the last text after the factory and the
        // thread are gone too.
        System::InvokeAndWait(thread, [&] {
            source->path.SetValue("/plug-ins");
            source.reset();
        });
    }
    EXPECT_STREQ("/plug-ins", path->GetValue());
}

} // namespace
} // namespace Vantor::AppEngine
