/*
 * Checks a proxy that mirrors a source living on another thread, with each thread replaced by a
 * queue that the test empties by hand. Writes to the proxy show there at once and travel through
 * the source's queue, while news from the source comes back through the target's queue. Running
 * the queues in a chosen order reproduces crossings, echoes and late deliveries without real
 * threads.
 */
#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/proxies/TCaptureValueMTProxy.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <optional>

namespace Vantor::DataModel::Objects {
namespace {

using System::CManualInvoker;
using CProxy = TCaptureValueMTProxy<double, IConstParamInfo>;

struct MTProxy : testing::Test {
    void Settle() {
        // Work run on one queue may post to the other, so both are drained in turn until neither
        // holds anything.
        while (!sourceThread.queue.empty() || !targetThread.queue.empty()) {
            sourceThread.RunAll();
            targetThread.RunAll();
        }
    }
    void TearDown() override {
        // The proxy goes first, and the work it leaves behind runs while the source and both
        // queues still exist.
        proxy.reset();
        Settle();
    }

    CRangedParam source{0, 10, 1};
    CManualInvoker sourceThread;
    CManualInvoker targetThread;
    std::optional<CProxy> proxy{std::in_place, &source, &targetThread, &sourceThread};
};

TEST_F(MTProxy, DeliversTheLastValueInsideItsGesture) {
    CEventLog log;
    log.ListenTo(*proxy);
    source.BeginCapture();
    for (const double value : {2, 3, 4})
        source.SetValue(value);
    source.EndCapture();
    EXPECT_EQ(1, proxy->GetValue());

    // Five changes make three tasks: begin, one for the values 2, 3 and 4 together, and end.
    EXPECT_EQ(3u, targetThread.queue.size());
    targetThread.RunAll();
    EXPECT_EQ("begin value end", log.Take());
    EXPECT_EQ(4, proxy->GetValue());
    EXPECT_EQ(10, proxy->GetInfo().GetMax());
}

TEST_F(MTProxy, HearsNoEchoOfItsOwnGesture) {
    CEventLog log;
    log.ListenTo(*proxy);
    log.ListenTo(source, "source ");
    proxy->BeginCapture();
    proxy->SetValue(2);
    sourceThread.RunAll();
    proxy->SetValue(3);
    proxy->EndCapture();
    // The notices caused by writing 2 arrive after the proxy has moved on to 3. They must neither
    // raise events nor bring the 2 back.
    targetThread.RunAll();
    EXPECT_EQ(3, proxy->GetValue());
    Settle();
    EXPECT_EQ("begin value source begin source value value end source value source end",
              log.Take());
}

TEST_F(MTProxy, ShowsWhatTheSourceMadeOfAWrite) {
    // With the source already at its maximum, writing 99 leaves it at 10. The proxy must still
    // learn of this, or it would go on showing 99.
    source.SetValue(10);
    Settle();
    proxy->SetValue(99);
    Settle();
    EXPECT_EQ(10, proxy->GetValue());
}

TEST_F(MTProxy, CatchesUpWhenRefreshingIsEnabledAgain) {
    proxy->SetRefreshEnabled(false);
    source.SetValue(2);
    Settle();
    EXPECT_EQ(1, proxy->GetValue());
    proxy->SetRefreshEnabled(true);
    Settle();
    EXPECT_EQ(2, proxy->GetValue());
}

TEST_F(MTProxy, FinishesItsWritesAndItsGestureWhenItGoes) {
    source.SetValue(2);
    proxy->BeginCapture();
    proxy->SetValue(3);
    // Nothing has run yet, so the write of 3 and the end of the gesture must be carried out after
    // the proxy is gone.
    proxy.reset();
    Settle();
    EXPECT_EQ(3, source.GetValue());
    EXPECT_FALSE(source.IsCaptured());
}

TEST_F(MTProxy, OutlivesItsSourceAndTheSourcesThread) {
    auto param = std::make_unique<CRangedParam>(0, 10, 1);
    auto thread = std::make_unique<CManualInvoker>();
    CProxy reader(param.get(), nullptr, thread.get());
    param->SetValue(2);
    reader.BeginCapture();
    // Cuts the link before the parameter is destroyed, since the thread's queue is run only
    // afterwards. From then on the reader keeps its own value.
    reader.GetSourceSide().lock()->Disconnect();
    param.reset();
    thread->RunAll();
    thread.reset();
    EXPECT_EQ(2, reader.GetValue());
    reader.SetValue(3);
    EXPECT_EQ(3, reader.GetValue());
}

TEST_F(MTProxy, TakesNoCurveOfItsOwnForAChange) {
    CCaptureCurve curve;
    {
        TCaptureValueMTProxy<const Math::IFunction&, IConstCurveInfo> shown(&curve, &targetThread,
                                                                            &sourceThread);
        CEventLog log;
        log.ListenTo(shown);
        // The function is a temporary that no longer exists when Settle() runs the queued write,
        // yet the curve has to end up with its value.
        shown.SetValue(Math::CConstantFunction(7));
        Settle();
        EXPECT_EQ("value", log.Take());
        EXPECT_EQ(7, curve.GetValue().Evaluate(0));
        curve.SetValue(Math::CConstantFunction(8));
        Settle();
        EXPECT_EQ(8, shown.GetValue().Evaluate(0));
    }
    Settle();
}

} // namespace
} // namespace Vantor::DataModel::Objects
