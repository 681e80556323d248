/*
 * Checks the value set of a filter and the pair of sets that describes a changing block. The first
 * fixture fills a test filter with inputs of every kind, from which the sets take their sizes and
 * defaults; the second builds its variations on that same filter. The variation tests edit the end
 * set, let SetBlockLength derive increments per sample, and let ApplyChanges turn the end into the
 * next start. Objects such as strings are reference counted, so many expectations are about who
 * still holds one.
 */
#include "dsp/CFilterProperties.h"

#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"
#include "foundation/Core/CCharString.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"
#include "tests/dsp/Blocks.h"
#include "tests/dsp/CTestFilter.h"

#include <gtest/gtest.h>

using namespace Vantor;
using namespace Vantor::Audio::DSP;

namespace {

/// A filter with an input of every kind, the kinds in different numbers.
class CFilterPropertiesTest : public testing::Test {
protected:
    CFilterPropertiesTest() {
        filter.inputParams_.GetStorage().Resize(3, true);
        // Only index 1 gets a default of its own, so a value that lands in the wrong place is
        // noticed.
        filter.inputParams_.GetStorage()[1].SetDefault(5);
        filter.inputStrings_.GetStorage().Resize(2, true);
        filter.inputStrings_.GetStorage()[1].SetDefaultValue("text");
        filter.inputCurves_.GetStorage().Resize(1, true);
        filter.inputSurfaces_.GetStorage().Resize(1, true);
        filter.inputCustomProperties_.GetStorage().Resize(1, true);
    }

    CTestFilter filter;
    CFilterProperties properties;
};

TEST_F(CFilterPropertiesTest, TakesTheDefaultsOfAFilter) {
    // A new set has no values yet and is not dirty either.
    EXPECT_FALSE(properties.IsDirty(kParams));
    properties.SetDefaults(filter);
    EXPECT_EQ(properties.GetParamsValues().GetCount(), 3);
    EXPECT_EQ(properties.GetParamsValues().GetValue(1), 5);
    EXPECT_STREQ(properties.GetStrings().GetValue(1)->Get(), "text");
    EXPECT_EQ(properties.GetCurves().GetValue(0)->Get().Evaluate(3), 0);
    EXPECT_EQ(properties.GetSurfaces().GetValue(0)->Get().Evaluate(3, 4), 0);
    EXPECT_TRUE(properties.GetCustomProperties().GetValue(0)->Get().IsEqual(
        filter.inputCustomProperties_.GetStorage()[0].GetDefaultValue()));
    // Taking defaults counts as a change of every kind, also where the default is zero.
    for (int kind = 0; kind < kPropertyKinds; ++kind)
        EXPECT_TRUE(properties.IsDirty(kind));
    // A count of 1 means that the set is the only holder of the new item.
    EXPECT_EQ(properties.GetStrings().GetValue(1)->GetRefCount(), 1);

    properties.ClearDirty();
    for (int kind = 0; kind < kPropertyKinds; ++kind)
        EXPECT_FALSE(properties.IsDirty(kind));
    // One flagged item is enough to make its whole kind dirty.
    properties.GetDirtyFlags(kStrings).GetItem(1).SetDirty();
    EXPECT_TRUE(properties.IsDirty(kStrings));
}

TEST_F(CFilterPropertiesTest, WhatWasCutOffDoesNotComeBack) {
    properties.SetDefaults(filter);
    auto& infos = filter.inputStrings_.GetStorage();
    // Cuts the strings to one and then grows them back to two, with the set following each step.
    // Index 1 must come back empty, not with the old item.
    for (const int count : {1, 2}) {
        infos.Resize(count, true);
        properties.Resize(filter);
    }
    EXPECT_EQ(properties.GetStrings().GetValue(1), nullptr);
    // SetDefaults had marked this item dirty, so a clear flag shows that the cut took the flag
    // along with the value.
    EXPECT_FALSE(properties.GetDirtyFlags(kStrings).GetItem(1).IsDirty());
}

TEST_F(CFilterPropertiesTest, CopiesShareTheirItems) {
    properties.SetDefaults(filter);
    // The reference outlives the copy below because the original set keeps holding the item.
    const CStringItem& item = *properties.GetStrings().GetValue(1);
    {
        CFilterProperties copy;
        copy.CopyFrom(properties);
        // The same address, not just the same text: copying adds a reference instead of a new
        // item.
        EXPECT_EQ(copy.GetStrings().GetValue(1), &item);
        EXPECT_TRUE(copy.IsDirty(kCurves));
        EXPECT_EQ(item.GetRefCount(), 2);

        copy.ReleaseObjects();
        EXPECT_EQ(item.GetRefCount(), 1);
        // Releasing gives up the objects but keeps the two slots and the dirty flags.
        EXPECT_EQ(copy.GetStrings().GetCount(), 2);
        EXPECT_EQ(copy.GetStrings().GetValue(1), nullptr);
        EXPECT_TRUE(copy.IsDirty(kStrings));

        // A copy of what was released has nothing to share.
        CFilterProperties second;
        second.CopyFrom(copy);
        EXPECT_EQ(second.GetStrings().GetValue(1), nullptr);
        // Fills the copy again, so that its destructor has a reference to give back. The count of
        // 1 after the scope checks that it does.
        copy.CopyFrom(properties);
    }
    EXPECT_EQ(item.GetRefCount(), 1);
}

TEST_F(CFilterPropertiesTest, GrowsWithTheFilter) {
    properties.SetDefaults(filter);
    properties.ClearDirty();
    filter.inputParams_.GetStorage().Resize(4, true);
    filter.inputStrings_.GetStorage().Resize(3, true);
    properties.Resize(filter);
    // Growing keeps what was there. The new parameter reads 0, the new string is null, and the
    // added parameter flag starts clean.
    EXPECT_EQ(properties.GetParamsValues().GetValue(1), 5);
    EXPECT_EQ(properties.GetParamsValues().GetValue(3), 0);
    EXPECT_STREQ(properties.GetStrings().GetValue(1)->Get(), "text");
    EXPECT_EQ(properties.GetStrings().GetValue(2), nullptr);
    EXPECT_EQ(properties.GetDirtyFlags(kParams).GetCount(), 4);
    EXPECT_FALSE(properties.IsDirty(kParams));
}

class CFilterPropertiesVariationsTest : public CFilterPropertiesTest {
protected:
    CFilterPropertiesVariationsTest() { variations.Initialize(filter, 1); }

    // Returns the first increments of a kind as a plain vector. An empty vector means that the
    // kind has no variations at all, which differs from a vector of zeros.
    std::vector<double> GetBlock(int kind) {
        const auto& blocks = variations.GetVariations(kind);
        std::vector<double> values;
        if (blocks.GetCount() == 0) return values;
        for (int i = 0; i < blocks.GetItem(0).GetCount(); ++i)
            values.push_back(blocks.GetItem(0).GetValue(i));
        return values;
    }

    CFilterPropertiesVariations variations;
};

TEST_F(CFilterPropertiesVariationsTest, SpreadsAChangeOverTheBlock) {
    // After Initialize the defaults are flagged in the start set only, so a flag in the end set
    // marks a change within the block.
    EXPECT_TRUE(variations.GetStartProperties().IsDirty(kParams));
    EXPECT_FALSE(variations.GetEndProperties().IsDirty(kParams));

    SetParam(variations.GetEndProperties(), 1, 6);
    variations.SetBlockLength(4);
    // The parameter goes from 5 to 6 over 4 samples: (6 - 5) / 4 = 0.25 for each. The other two do
    // not move.
    EXPECT_EQ(GetBlock(kParams), (std::vector<double>{0, 0.25, 0}));
    EXPECT_EQ(variations.GetVariations(kStrings).GetCount(), 0);

    const CFilterProperties* const end = &variations.GetEndProperties();
    variations.ApplyChanges();
    // The address shows that the old end set itself becomes the start. The other set then takes
    // over the new value, so both read 6.
    EXPECT_EQ(&variations.GetStartProperties(), end);
    EXPECT_EQ(variations.GetStartProperties().GetParamsValues().GetValue(1), 6);
    EXPECT_EQ(variations.GetEndProperties().GetParamsValues().GetValue(1), 6);
    EXPECT_EQ(variations.GetVariations(kParams).GetCount(), 0);
    for (int kind = 0; kind < kPropertyKinds; ++kind) {
        EXPECT_FALSE(variations.GetStartProperties().IsDirty(kind));
        EXPECT_FALSE(variations.GetEndProperties().IsDirty(kind));
    }
}

TEST_F(CFilterPropertiesVariationsTest, TellsWhichObjectsChange) {
    auto* const item = new Core::RefCountItem<const char*, Core::CCharString>("new");
    variations.GetEndProperties().GetStrings().SetValue(1, item);
    variations.GetEndProperties().GetDirtyFlags(kStrings).GetItem(1).SetDirty();
    // Gives back the reference of the creator. From here on the pointer is valid only because the
    // end set holds the item, so this must come after SetValue.
    item->Release();
    variations.SetBlockLength(8);
    // Objects have no difference to divide, so a changed one is marked with 1 / 8 = 0.125 and an
    // unchanged one with 0.
    EXPECT_EQ(GetBlock(kStrings), (std::vector<double>{0, 0.125}));
    EXPECT_TRUE(GetBlock(kParams).empty());

    CFilterPropertiesVariations copy;
    copy.CopyFrom(variations);
    EXPECT_EQ(copy.GetVariations(kStrings).GetItem(0).GetValue(1), 0.125);
    EXPECT_EQ(copy.GetEndProperties().GetStrings().GetValue(1), item);
    copy.ReleaseObjects();

    variations.ApplyChanges();
    EXPECT_EQ(variations.GetStartProperties().GetStrings().GetValue(1), item);
    EXPECT_EQ(variations.GetEndProperties().GetStrings().GetValue(1), item);
    // One reference for the start and one for the end set; the copy has released its own above.
    EXPECT_EQ(item->GetRefCount(), 2);
}

TEST_F(CFilterPropertiesVariationsTest, AnEmptyBlockHasNoIncrements) {
    SetParam(variations.GetEndProperties(), 0, 100);
    variations.SetBlockLength(0);
    // A change of 100 over no samples gives zeros, not infinity, and the three increments are
    // still there.
    EXPECT_EQ(GetBlock(kParams), (std::vector<double>{0, 0, 0}));
}

} // namespace
