/*
 * Checks how the persistent part of a model is written to XML and read back. The fixture registers
 * its own parameters, text and collection in a model, Save prints the state, and the Load
 * functions parse a text and hand it to the model. Reading sets what the state names, resets the
 * rest to defaults and applies collection counts first, since new items can bring objects that the
 * state also describes.
 */
#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/state/CSkinModelState.h"
#include "datamodel/ICollection.h"
#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "foundation/Core/events/TArgEventProvider.h"
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

#include <functional>

namespace Vantor::AppEngine {
namespace {

using namespace DataModel;
using namespace DataModel::Objects;

// A collection that only remembers its count. onCount lets a test add objects the moment the count
// is set, as new items would. SetCount fires neither event.
struct CCounted : ICollection {
    int GetCount() const override { return count; }
    void SetCount(int newCount) override {
        count = newCount;
        if (onCount) onCount();
    }
    Core::TIArgEventProvider<int>& GetCountChangingEvent() const override { return changing; }
    Core::IEventProvider& GetCountChangedEvent() const override { return changed; }
    void Disconnect() override {}

    int count = 1;
    std::function<void()> onCount;
    // Mutable because the const getters return references that are not const.
    mutable Core::TArgEventProvider<int> changing;
    mutable Core::CEventProvider changed;
};

struct SkinModelState : testing::Test {
    // The defaults differ from the current values, gain 2 instead of 5 and level 0 instead of 6,
    // so a reset can be told from a value that was left alone.
    SkinModelState() {
        gain.GetInfo().SetDefault(2);
        text.GetInfo().SetDefaultValue("none");
        model.AddParam("gain", &gain, kRequestObject, false);
        model.AddParam("Level", &level, kRequestObject, false);
        model.AddString("text", &text, kRequestObject, false);
        model.AddCollection("rows", &rows, false);
        // An object must have been added under its id before it can be made persistent.
        for (const char* id : {"gain", "Level", "text", "rows"})
            model.MakePersistent(id, true);
    }

    std::string Save() const {
        Serialization::CXmlDataObject document("a");
        EXPECT_TRUE(model.Serialize(document));
        Core::CCharString printed;
        document.Print(printed);
        return printed.GetString();
    }

    // Malformed XML fails the test here, so the returned value speaks only for the model.
    bool Load(const std::string& printed) {
        Serialization::CXmlDataObject document("a");
        EXPECT_TRUE(document.Parse(printed.data(), static_cast<int>(printed.size())));
        return model.DeSerialize(document);
    }

    // Builds a state with empty curves, surfaces and strings, for tests that care only about
    // version, parameters and counts.
    bool Load(int version, const std::string& params, const std::string& counts) {
        return Load("<a><state version='" + std::to_string(version) + "'>" + params + counts +
                    "<curves cCount='0'/><surfaces sCount='0'/><strings sCount='0'/></state></a>");
    }

    const std::string noParams = "<params pCount='0'/>";
    CRangedParam gain{0, 10, 5};
    CRangedParam level{0, 10, 6};
    CCaptureString text;
    CCaptureCurve curve;
    CCounted rows;
    CCounted cells;
    // Declared last, so it is destroyed before the objects whose addresses it holds.
    CSkinModel model{nullptr, nullptr, nullptr};
};

// "Level" was added after "gain" but is written first, as capitals sort before small letters.
TEST_F(SkinModelState, IsWrittenInTheOrderOfItsIdentifiers) {
    const std::string saved = Save();
    // Each search starts where the last piece was found, so a piece in the wrong place is missed
    // and fails the test.
    size_t at = 0;
    for (const char* piece :
         {"<state version=\"3\"", "<params pCount=\"2\"", "<p0 name=\"Level\"", "<p1 name=\"gain\"",
          "<curves cCount", "<surfaces sCount", "<s0 name=\"text\"", "<collectionCounts cCount",
          "<c0 name=\"rows.count\" value=\"1\"", "<properties pCount"})
        ASSERT_NE(std::string::npos, at = saved.find(piece, at)) << piece << " in " << saved;
}

TEST_F(SkinModelState, ComesBackWhileLinksArePaused) {
    model.AddCurve("curve", &curve, kRequestObject, false);
    model.MakePersistent("curve", true);
    curve.SetValue(Math::CConstantFunction(7));
    text.SetValue("hello");
    const std::string saved = Save();
    curve.SetValue(Math::CConstantFunction(8));
    text.SetValue("");
    gain.SetValue(9);
    // Written directly to the field, so no callback runs.
    rows.count = 4;

    model.SetEnabled(true);
    CEventLog events;
    events.Listen(model.GetEnabledChangedEvent(), "switch");
    events.ListenTo(gain);
    EXPECT_TRUE(Load(saved));
    // The model is disabled, gain is set, and the model is enabled again. Links therefore cannot
    // overwrite values while they are being restored.
    EXPECT_EQ("switch value switch", events.Take());
    EXPECT_EQ(5, gain.GetValue());
    EXPECT_EQ(7, curve.GetValue().Evaluate(0));
    EXPECT_STREQ("hello", text.GetValue());
    EXPECT_EQ(1, rows.count);
}

// Only Level is in the state, so gain and text go to their defaults and not to their earlier
// values.
TEST_F(SkinModelState, ResetsWhatItDoesNotName) {
    EXPECT_TRUE(Load(1, "<params pCount='1'><p0 name='Level' value='3'/></params>", ""));
    EXPECT_EQ(3, level.GetValue());
    EXPECT_EQ(2, gain.GetValue());
    EXPECT_STREQ("none", text.GetValue());

    // Without a state element the result is false, but the objects are reset all the same: level
    // goes from 3 to 0.
    EXPECT_FALSE(Load("<a/>"));
    EXPECT_EQ(0, level.GetValue());
}

// Setting the count of rows creates cells, and setting the count of cells creates the parameter
// "cell".
TEST_F(SkinModelState, ReachesTheObjectsOfNewItems) {
    rows.onCount = [&] {
        model.AddCollection("cells", &cells, false);
        model.MakePersistent("cells", true);
    };
    cells.onCount = [&] {
        model.AddParam("cell", &level, kRequestObject, false);
        model.MakePersistent("cell", true);
    };
    // The count of cells is listed first, when cells does not exist yet. It has to be applied once
    // rows has created it, and the parameters have to wait for both.
    EXPECT_TRUE(Load(2, "<params pCount='1'><p0 name='cell' value='8'/></params>",
                     "<collectionCounts cCount='2'><c0 name='cells.count' value='3'/>"
                     "<c1 name='rows.count' value='2'/></collectionCounts>"));
    EXPECT_EQ(3, cells.count);
    EXPECT_EQ(8, level.GetValue());
}

TEST_F(SkinModelState, DoesNotTrustStoredCounts) {
    // The second entry repeats the name with a 9 that must never be used: the first entry wins.
    const auto counts = [](const std::string& first) {
        return "<collectionCounts cCount='2'><c0 name='rows.count' value='" + first +
               "'/><c1 name='rows.count' value='9'/></collectionCounts>";
    };
    // Counts are read only from version 2 on, so the old count of 1 stays. Later, -1 is raised to
    // 0 and a huge count is cut to the maximum.
    Load(1, noParams, counts("5"));
    EXPECT_EQ(1, rows.count);
    Load(2, noParams, counts("-1"));
    EXPECT_EQ(0, rows.count);
    Load(2, noParams, counts("2000000000"));
    EXPECT_EQ(CSkinModelState::kMaxCollectionCount, rows.count);
}

// Undo goes back from the second saved state to the first. level did not change between them and
// has to keep its 6, not fall to its default of 0.
TEST_F(SkinModelState, FollowsTheUndoHistory) {
    Serialization::CIncrementalHistoryManager history(&model);
    history.SetIncremental(true);
    history.SaveState();
    gain.SetValue(9);
    history.SaveState();
    history.Undo();
    EXPECT_EQ(5, gain.GetValue());
    EXPECT_EQ(6, level.GetValue());
}

} // namespace
} // namespace Vantor::AppEngine
