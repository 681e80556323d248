/*
 * Tests two histories of timed entries, one of numbers and one of curves, by driving them side by
 * side. The fixture feeds both the same times and values, the curves being constant, and checks
 * that they agree on each addition and evaluation. Evaluation takes an offset from the time of the
 * newest entry, so 0 is the newest and negative offsets look back. Further tests cover storing,
 * cloning and damaged records.
 */
#include "foundation/Serialization/CMemDataObject.h"
#include "math/CSweptCurvesFunction.h"
#include "math/CSweptValues.h"
#include "math/Constants.h"
#include "math/TFunction.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Vantor::Math;
using namespace Vantor::Serialization;

namespace {

// No entry in these tests has a negative value, so -1 can only come from the default.
constexpr double kDefault = -1;

/// The same history once of values and once of curves that are constant.
class SweptFunctions : public testing::Test {
protected:
    SweptFunctions() {
        values.SetDefaultValue(kDefault);
        curves.SetDefaultFunction(CConstantFunction(kDefault));
    }

    void SetCapacity(unsigned capacity) {
        values.SetCapacity(capacity);
        curves.SetCapacity(capacity);
    }

    bool Add(double time, double value) {
        const bool isAdded = values.AddPoint(time, value);
        EXPECT_EQ(curves.AddCurve(time, CConstantFunction(value)), isAdded);
        return isAdded;
    }

    // The second argument, 7, has no influence because the curves are constant.
    double At(double offset) const {
        const double value = values.Evaluate(offset);
        EXPECT_EQ(curves.Evaluate(offset, 7), value);
        return value;
    }

    // The slot count is read from the stored record, where it appears as a mask one below a power
    // of two: a mask of 3 means 4 slots.
    int GetCapacity() const {
        CMemDataObject stream;
        values.Serialize(stream);
        return IntOf(stream, "mask") + 1;
    }

    CSweptValues values;
    CSweptCurvesFunction curves;
};

/// Reads a stored history in which one number was changed.
template <class History>
bool ReadDamaged(const History& history, const char* name, int value, History& out) {
    CMemDataObject stream;
    EXPECT_TRUE(history.Serialize(stream));
    stream.WriteInt(name, value);
    return out.DeSerialize(stream);
}

} // namespace

TEST_F(SweptFunctions, InterpolateBetweenTheirEntries) {
    SetCapacity(4);
    EXPECT_EQ(At(0), kDefault);
    EXPECT_TRUE(Add(0, 10));
    EXPECT_EQ(At(0), 10);
    EXPECT_EQ(At(-0.001), kDefault);
    EXPECT_TRUE(Add(1, 20));
    EXPECT_TRUE(Add(2, 30));
    // Times must strictly increase. A repeated or earlier time is refused, and the checks below
    // show that the entries stay as they were.
    EXPECT_FALSE(Add(2, 40));
    EXPECT_FALSE(Add(1.5, 40));

    EXPECT_EQ(At(5), 30);
    EXPECT_EQ(At(0), 30);
    // The newest time is 2, so this asks for time 1.5, halfway between 20 and 30.
    EXPECT_EQ(At(-0.5), 25);
    EXPECT_EQ(At(-1), 20);
    EXPECT_EQ(At(-2), 10);
    EXPECT_EQ(At(-2.5), kDefault);
    EXPECT_EQ(At(-HUGE_VAL), kDefault);
    // So small that it gets lost in the time of the newest entry.
    EXPECT_EQ(At(-1e-300), 30);
}

TEST_F(SweptFunctions, ForgetTheirOldestEntries) {
    SetCapacity(2);
    for (int i = 0; i < 5; ++i)
        EXPECT_TRUE(Add(i, i));
    EXPECT_EQ(At(0), 4);
    EXPECT_EQ(At(-1), 3);
    // Only times 3 and 4 are left in two slots. Time 2.5 lies before the oldest, so the default
    // applies.
    EXPECT_EQ(At(-1.5), kDefault);
}

TEST_F(SweptFunctions, FindUnevenlySpacedEntries) {
    SetCapacity(8);
    // Each value equals its time, so interpolation must return the time asked for: offset -50 from
    // the newest entry at 100 gives 50.
    for (double time : {0.0, 0.001, 0.002, 5.0, 5.001, 100.0})
        EXPECT_TRUE(Add(time, time));
    for (double time : {0.0005, 0.0015, 1.0, 5.0005, 50.0, 99.0})
        EXPECT_NEAR(At(time - 100), time, 1e-9);
}

TEST_F(SweptFunctions, HaveSlotsOnlyAfterTheirCapacityIsSet) {
    EXPECT_FALSE(Add(0, 1));
    EXPECT_EQ(At(0), kDefault);
    // Slot counts are powers of two, never below the number asked for: 3 gives 4 and 200 gives
    // 256. Asking for 0 still gives one slot.
    const unsigned capacities[][2] = {{0, 1}, {1, 2}, {2, 2}, {3, 4}, {200, 256}, {256, 256}};
    for (const auto& [asked, given] : capacities) {
        SetCapacity(asked);
        EXPECT_EQ(GetCapacity(), static_cast<int>(given));
        // Time 0 is accepted again in every round, which shows that setting the capacity drops the
        // earlier entries, even when the slot count stays 2.
        EXPECT_TRUE(Add(0, 1));
        EXPECT_EQ(At(0), 1);
    }
}

TEST_F(SweptFunctions, AreStored) {
    SetCapacity(4);
    Add(0, 10);
    Add(1, 20);
    CMemDataObject storedValues;
    CMemDataObject storedCurves;
    EXPECT_TRUE(values.Serialize(storedValues));
    EXPECT_TRUE(curves.Serialize(storedCurves));
    // Empties both histories, so the values below can only come from the stored records.
    SetCapacity(1);

    EXPECT_TRUE(values.DeSerialize(storedValues));
    EXPECT_TRUE(curves.DeSerialize(storedCurves));
    EXPECT_EQ(At(-0.5), 15);
    EXPECT_EQ(At(-2), kDefault);
    Add(2, 30);
    EXPECT_EQ(At(-0.5), 25);
}

TEST_F(SweptFunctions, KeepCurvesOfTheirOwn) {
    curves.SetCapacity(2);
    TFunction<FunctionsLibrary::Identity> x;
    CConstantFunction six(6);
    curves.AddCurve(0, x);
    curves.AddCurve(1, six);
    // The history must hold its own copy of the curve, and the clone must outlive the emptying of
    // the original. Halfway between x = 2 and 6 the result is then 4.
    six.SetValue(0);
    const std::unique_ptr<IBinaryFunction> clone(curves.Clone());
    curves.SetCapacity(2);
    EXPECT_EQ(clone->Evaluate(-0.5, 2), 4);
}

TEST_F(SweptFunctions, RefuseRecordsWhosePositionsLieOutsideTheRing) {
    SetCapacity(4);
    Add(0, 10);
    Add(1, 20);
    // With four slots the index must be 0 to 3, the count 0 to 4 and the mask 3. Each row breaks
    // one of these.
    const struct {
        const char* name;
        int value;
    } cases[] = {{"currentIndex", 4}, {"currentIndex", -1}, {"currentIndex", -1000000},
                 {"pointsCount", 5},  {"pointsCount", -3},  {"mask", 7}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        CSweptValues readValues;
        EXPECT_FALSE(ReadDamaged(values, c.name, c.value, readValues));
        EXPECT_EQ(readValues.Evaluate(-0.5), 0);
        // After a refused record the object has no slots, so it takes no entries either.
        EXPECT_FALSE(readValues.AddPoint(5, 5));

        CSweptCurvesFunction readCurves;
        EXPECT_FALSE(ReadDamaged(curves, c.name, c.value, readCurves));
        EXPECT_EQ(readCurves.Evaluate(-0.5, 1), 0);
        EXPECT_FALSE(readCurves.AddCurve(5, CConstantFunction(5)));
    }
    // Entries that have no curve.
    CSweptCurvesFunction readCurves;
    // A count of 4 fits the four slots, but only two of them hold curves, so a range check alone
    // would accept it.
    EXPECT_FALSE(ReadDamaged(curves, "pointsCount", 4, readCurves));
    EXPECT_EQ(readCurves.Evaluate(-0.5, 1), 0);
}
