/*
 * Checks the handover of strings, curves, surfaces and custom properties from the threads that
 * edit them to the audio thread. A setter puts a new item into the inputs, and CollectChanges
 * passes the current items to a CFilterProperties and marks what changed. Items are reference
 * counted: a replaced one stays alive while the audio side may still use it, and
 * ReleaseUnusedItems frees it later on another thread. The last test runs all these parties at
 * once.
 */
#include "plugin/io/CInputObjects.h"

#include "math/Constants.h"
#include "math/FunctionsLibrary.h"
#include "tests/MemoryCalls.h"
#include "tests/datamodel/EventLog.h"
#include "tests/plugin/TestFilter.h"

#include <gmock/gmock.h>

#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

using DataModel::CEventLog;

int GetNumber(const DataModel::Objects::ICaptureCustomPropertyFactory& property) {
    // CreateValue hands over ownership, so the pointer must live until the number has been read.
    const std::unique_ptr<DataModel::Objects::IDynamicPropertyValue> value(property.CreateValue());
    return CTestPropertyValue::From(*value).number;
}

class CInputObjectsTest : public testing::Test {
protected:
    CInputObjectsTest() { properties.Resize(filter); }

    /// As the audio thread does it, for which memory is taboo.
    bool Collect() {
        // Flags are cleared first, so that afterwards they tell only what this one collection
        // changed. Clearing stays outside the counted stretch, which covers CollectChanges alone.
        properties.ClearDirty();
        const int calls = GetMemoryCalls();
        const bool isChanged = inputs.CollectChanges(properties, false);
        EXPECT_EQ(calls, GetMemoryCalls());
        return isChanged;
    }

    bool IsMarked(int kind, int index) const {
        return properties.GetDirtyFlags(kind).GetItem(index).IsDirty();
    }

    CTestFilter filter{{.inputObjects = 2}};
    // Built from the filter, so it has to be declared after it.
    CInputObjects inputs{filter};
    DSP::CFilterProperties properties;
};

TEST_F(CInputObjectsTest, StartWithTheDefaultsAndThenTellChanges) {
    EXPECT_FALSE(inputs.IsEmpty());
    EXPECT_STREQ("Text 1", inputs.GetStrings().GetItem(1).GetInfo().GetName());
    EXPECT_TRUE(Collect());
    EXPECT_STREQ("default", properties.GetStrings().GetValue(1)->Get());
    // The first collection marks every object of these kinds, although nobody has set a value,
    // because the filter has not seen the defaults yet.
    for (int kind = DSP::kStrings; kind < DSP::kPropertyKinds; ++kind)
        EXPECT_TRUE(IsMarked(kind, 0) && IsMarked(kind, 1));
    EXPECT_FALSE(Collect());

    inputs.GetStrings().GetItem(1).SetValue("new");
    inputs.GetSurfaces().GetItem(0).SetValue(Math::CConstantBinaryFunction(3));
    EXPECT_TRUE(Collect());
    EXPECT_STREQ("new", properties.GetStrings().GetValue(1)->Get());
    EXPECT_EQ(3, properties.GetSurfaces().GetValue(0)->Get().Evaluate(1, 2));
    EXPECT_TRUE(IsMarked(DSP::kStrings, 1) && IsMarked(DSP::kSurfaces, 0));
    EXPECT_FALSE(IsMarked(DSP::kStrings, 0) || IsMarked(DSP::kCurves, 0));

    inputs.ResetInputObjects();
    EXPECT_EQ("default", GetText(inputs.GetStrings().GetItem(1)));
    EXPECT_TRUE(CInputObjects(CTestFilter()).IsEmpty());
}

TEST_F(CInputObjectsTest, EachKindKnowsWhatIsNew) {
    CEventLog log;
    auto& string = inputs.GetStrings().GetItem(0);
    auto& curve = inputs.GetCurves().GetItem(0);
    auto& property = inputs.GetCustomProperties().GetItem(0);
    log.Listen(string.GetValueChangedEvent(), "string");
    log.Listen(curve.GetValueChangedEvent(), "curve");
    log.Listen(property.GetValueChangedEvent(), "property");

    string.SetValue("a");
    // The same text at another address: strings are compared by content, so there is no second
    // event.
    string.SetValue(std::string("a").c_str());
    EXPECT_EQ("string", log.Take());
    // Null is stored as an empty text, and counts as a change from "a".
    string.SetValue(nullptr);
    EXPECT_EQ("string", log.Take());
    EXPECT_EQ("", GetText(string));

    const Math::CConstantFunction function(2);
    curve.SetValue(function);
    curve.SetValue(function); // functions cannot be compared
    // Setting the very function that is already held is recognised and raises no event, hence two
    // events for three calls.
    curve.SetValue(curve.GetItem()->Get());
    EXPECT_EQ("curve curve", log.Take());

    property.SetValue(CTestPropertyValue(5));
    property.SetValue(CTestPropertyValue(5));
    EXPECT_EQ("property", log.Take());
    EXPECT_EQ(5, GetNumber(property));
}

TEST_F(CInputObjectsTest, KeepReplacedValuesWhileTheAudioThreadHasThem) {
    auto& string = inputs.GetStrings().GetItem(0);
    string.SetValue("heard");
    Collect();
    DSP::CStringItem* const heard = properties.GetStrings().GetValue(0);
    string.SetValue("never heard");
    string.SetValue("next");
    EXPECT_STREQ("heard", heard->Get());
    // One reference belongs to the properties, the other to the inputs. Without the second, the
    // next collection would drop the last reference and free memory on the audio thread.
    EXPECT_EQ(2, heard->GetRefCount());
    Collect();
    // The properties have moved on to "next", so only the inputs still hold this item. The pointer
    // must not be used after ReleaseUnusedItems.
    EXPECT_EQ(1, heard->GetRefCount());
    inputs.ReleaseUnusedItems(); // the sanitizer sees what is left
    // Held by the inputs as their current value and by the properties.
    EXPECT_EQ(2, properties.GetStrings().GetValue(0)->GetRefCount());
}

TEST_F(CInputObjectsTest, PrepareAndDisconnectCustomProperties) {
    auto& property = inputs.GetCustomProperties().GetItem(1);
    CTestPropertyValue value(7);
    // Any pointer other than null will do, as the test only checks whether it is set.
    value.preferences = reinterpret_cast<Runtime::INamedObjectsFactory*>(&value);
    property.SetValue(value);
    // Uses up the change made by SetValue, so that the next collection can return true only
    // because of the preparation.
    Collect();
    inputs.InitCustomProperties({.sampleRate = 96000, .maxBlockSize = 64, .connectedInputs = 2});
    EXPECT_TRUE(Collect());
    EXPECT_FALSE(IsMarked(DSP::kCustomProperties, 0)); // holds nothing that processes

    const auto& prepared =
        CTestPropertyValue::From(properties.GetCustomProperties().GetValue(1)->Get());
    EXPECT_EQ(7, prepared.number);
    EXPECT_EQ(96000, prepared.sampleRate);
    EXPECT_EQ(64, prepared.settings.maxBlockSize);
    EXPECT_TRUE(prepared.preferences);
    // Reaches the item that the properties already hold, without another collection.
    inputs.DisconnectPreferences();
    EXPECT_FALSE(prepared.preferences);
}

TEST_F(CInputObjectsTest, KeepAnEditMadeWhileTheyArePrepared) {
    auto& property = inputs.GetCustomProperties().GetItem(1);
    std::thread editor;
    CTestPropertyValue value(7);
    value.onInit = [&] {
        // The edit starts in the middle of the preparation. It must not be joined here: if the
        // setter waits for the preparation to end, both would wait forever.
        editor = std::thread([&] { property.SetValue(CTestPropertyValue(8)); });
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    };
    property.SetValue(value);
    inputs.InitCustomProperties({.sampleRate = 96000});
    editor.join();
    // Storing the prepared 7 over the newer 8 would lose the user's edit.
    EXPECT_EQ(8, CTestPropertyValue::From(property.GetItem()->Get()).number);
}

// The editor, a loading preset, the clean-up and the audio thread at once.
TEST(CInputObjectsThreads, ExchangeValuesWithoutWaitingForEachOther) {
    constexpr int kRounds = 2000;
    const CTestFilter filter({.inputObjects = 1});
    CInputObjects inputs(filter);
    auto& string = inputs.GetStrings().GetItem(0);
    auto& property = inputs.GetCustomProperties().GetItem(0);

    std::atomic<int> setters = 2;
    const auto set = [&](int sign) {
        for (int i = 1; i <= kRounds; ++i) {
            // One thread sets positive numbers and the other negative ones, so the two never write
            // the same text.
            string.SetValue(std::to_string(sign * i).c_str());
            property.SetValue(CTestPropertyValue(sign * i));
        }
        --setters;
    };
    std::thread editor(set, 1);
    std::thread preset(set, -1);
    std::thread cleaner([&] {
        while (setters > 0) {
            inputs.ReleaseUnusedItems();
            GetText(string);
        }
    });

    DSP::CFilterProperties properties;
    properties.Resize(filter);
    int memoryCalls = 0;
    while (setters > 0) {
        const int calls = GetMemoryCalls();
        inputs.CollectChanges(properties, false);
        // The other threads create values meanwhile, so the sum can stay 0 only if calls are
        // counted for each thread separately.
        memoryCalls += GetMemoryCalls() - calls;
        const auto* const item = properties.GetStrings().GetValue(0);
        // Before the first successful collection there may be no item. After that no text is
        // empty, so an empty one would mean a damaged item.
        EXPECT_TRUE(!item || *item->Get());
    }
    editor.join();
    preset.join();
    cleaner.join();
    EXPECT_EQ(0, memoryCalls);
    // Either setter may have come last, so the result is compared with what the inputs hold now
    // and not with a fixed number.
    inputs.CollectChanges(properties, true);
    EXPECT_EQ(GetText(string), properties.GetStrings().GetValue(0)->Get());
    EXPECT_EQ(GetNumber(property),
              CTestPropertyValue::From(properties.GetCustomProperties().GetValue(0)->Get()).number);
}

} // namespace
} // namespace Vantor::Audio::Plugin
