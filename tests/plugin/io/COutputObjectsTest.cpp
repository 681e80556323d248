/*
 * Checks how strings and curves made by the filter become readable for other threads. Publish runs
 * the given update, takes over the objects whose dirty flags are set, clears those flags and
 * raises their change events. Readers ask for a copy of the value at any time. If a reader is in
 * the way, Publish may return false instead of waiting, and the caller tries again later.
 */
#include "plugin/io/COutputObjects.h"

#include "tests/MemoryCalls.h"
#include "tests/datamodel/EventLog.h"
#include "tests/plugin/TestFilter.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

double GetLevel(const DataModel::Objects::IConstCaptureCurveFactory& curve) {
    // The copy belongs to the caller and is freed at the end of the statement. Any argument would
    // do, since the tests use constant functions.
    return std::unique_ptr<Math::IFunction>(curve.CreateValue())->Evaluate(0);
}

TEST(COutputObjects, ShowWhatTheFilterMarksAsChanged) {
    CTestFilter filter({.outputObjects = 2});
    COutputObjects outputs(filter);
    DataModel::CEventLog log;
    log.Listen(outputs.GetStrings().GetItem(1).GetValueChangedEvent(), "string");
    log.Listen(outputs.GetCurves().GetItem(1).GetValueChangedEvent(), "curve");
    const auto publish = [&](auto update) { return outputs.Publish(filter, false, update); };

    EXPECT_TRUE(publish([] {})); // the first time everything is new
    EXPECT_EQ("string curve", log.Take());
    publish([&] { filter.SetOutputString(1, "now"); });
    EXPECT_EQ("string", log.Take());
    EXPECT_EQ("now", GetText(outputs.GetStrings().GetItem(1)));
    EXPECT_FALSE(filter.GetOutputStringsDirty().GetItem(1).IsDirty());

    // Set before the count is taken, because creating the function may allocate while publishing
    // it must not.
    filter.outputCurves.Set(1, Math::CConstantFunction(4));
    const int calls = GetMemoryCalls();
    publish([] {});
    EXPECT_EQ(calls, GetMemoryCalls());
    EXPECT_EQ("curve", log.Take());
    EXPECT_EQ(4, GetLevel(outputs.GetCurves().GetItem(1)));
    publish([] {});
    EXPECT_EQ("", log.Take());
}

TEST(COutputObjects, CanHoldACopyInPlaceOfTheFiltersObject) {
    CTestFilter filter({.outputObjects = 1});
    COutputObjects outputs(filter);
    auto& string = outputs.GetStrings().GetItem(0);
    outputs.Publish(filter, true, [] {});
    DataModel::CEventLog log;
    log.ListenTo(string);

    string.SetValue("copy");
    // Unlike an input string, this one does not compare: setting the same text again raises a
    // second event.
    string.SetValue(std::string("copy").c_str());
    EXPECT_EQ("value value", log.Take());
    EXPECT_EQ("copy", GetText(string));
    EXPECT_STREQ("", filter.outputStrings.GetValue(0));
    string.BeginCapture();
    // Captures nest, and only the outermost pair is announced.
    string.BeginCapture();
    string.EndCapture();
    string.EndCapture();
    EXPECT_EQ("begin end", log.Take());
}

TEST(COutputObjectsThreads, NeverShowHalfAnUpdateNorHoldUpTheAudioThread) {
    CTestFilter filter({.outputObjects = 1});
    COutputObjects outputs(filter);
    std::atomic<bool> isDone = false;
    std::thread reader([&] {
        double last = 0;
        while (!isDone) {
            const double level = GetLevel(outputs.GetCurves().GetItem(0));
            // Levels only rise, so a smaller one would be an outdated or half-written curve. The
            // first read may come before any publication and relies on the curve having a value
            // from the start.
            EXPECT_GE(level, last);
            last = level;
        }
    });
    // The reader may hold the lock each time it is tried; in the end the audio thread gets through.
    for (int published = 0, level = 0; published < 1000; ++level) {
        const bool isPublished = outputs.Publish(
            filter, false, [&] { filter.outputCurves.Set(0, Math::CConstantFunction(level)); });
        if (isPublished)
            ++published;
        else
            std::this_thread::yield();
    }
    isDone = true;
    reader.join();
}

} // namespace
} // namespace Vantor::Audio::Plugin
