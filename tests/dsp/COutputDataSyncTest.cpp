/*
 * Checks when output data falls due: a sync counts samples until a period of the refresh rate has
 * passed, and a mux does the same on behalf of two filters.
 */
#include "dsp/COutputDataSync.h"

#include "tests/dsp/CTestFilter.h"

#include <gtest/gtest.h>

using namespace Vantor::Audio::DSP;

namespace {

TEST(COutputDataSync, IsDueAfterEveryPeriod) {
    COutputDataSync sync;
    EXPECT_TRUE(sync.IsSyncNeeded());
    sync.SetRefreshRate(50);
    sync.SetSampleRate(44100);
    EXPECT_TRUE(sync.IsSyncNeeded()) << "at once after a new sample rate";

    sync.Reset();
    // At 44100 Hz and 50 refreshes a period is 882 samples: 512 + 369 = 881 is one short.
    sync.AddSamples(512);
    EXPECT_FALSE(sync.IsSyncNeeded());
    sync.AddSamples(369);
    EXPECT_FALSE(sync.IsSyncNeeded());
    sync.AddSamples(1);
    EXPECT_TRUE(sync.IsSyncNeeded());
    // The period grows to 900 samples, and the 882 already counted still stand.
    sync.SetRefreshRate(49);
    EXPECT_FALSE(sync.IsSyncNeeded());
    // A rate that is zero, negative or no number gives no period, so the sync is due at all times.
    for (const double always : {0.0, -1.0, std::numeric_limits<double>::quiet_NaN()}) {
        sync.SetRefreshRate(always);
        EXPECT_TRUE(sync.IsSyncNeeded()) << always;
    }
}

TEST(COutputDataSyncMux, JoinsTheFiltersThatHaveOne) {
    struct : CTestFilter {
        IOutputDataSync* GetOutputDataSync() override { return &sync; }
        COutputDataSync sync;
    } paced;
    CTestFilter plain;

    COutputDataSyncMux none(plain, plain);
    EXPECT_EQ(none.GetActiveSync(), nullptr);
    EXPECT_FALSE(none.IsSyncNeeded());
    EXPECT_EQ(none.GetRefreshRate(), 0);

    COutputDataSyncMux one(plain, paced);
    EXPECT_EQ(one.GetActiveSync(), &one);
    one.SetRefreshRate(50);
    // Set on the filter's own sync, yet the mux reports it as due.
    paced.sync.SetSampleRate(48000);
    EXPECT_EQ(one.GetRefreshRate(), 50);
    EXPECT_TRUE(one.IsSyncNeeded());
    one.Reset();
    EXPECT_FALSE(one.IsSyncNeeded());
}

} // namespace
