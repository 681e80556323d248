/*
 * Checks how vectors and lists of named records are stored as a count plus indexed entries, and
 * what reading them back does to a container that already holds something. The tests store 1, 2, 3
 * in a memory object, damage or remove entries, and read the result as a full document or, through
 * CIncrement, as a change. The return value and the remaining contents are checked separately,
 * because a failed read may still have taken over part of the data.
 */
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/NamedValues.h"
#include "foundation/Serialization/VectorSerializers.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gmock/gmock.h>

#include <list>
#include <vector>

namespace Vantor::Serialization {
namespace {

using ::testing::ElementsAre;
using Vector = Core::TDynamicVector<double>;
using Record = TSerializableNamedValue<int>;

Vector MakeVector(std::initializer_list<double> values) {
    // The length is set first because std::copy overwrites existing elements and does not append;
    // an empty list gives a vector of length 0.
    Vector vector(static_cast<int>(values.size()));
    std::copy(values.begin(), values.end(), vector.begin());
    return vector;
}

std::vector<double> ValuesOf(const Vector& vector) {
    return {vector.begin(), vector.end()};
}

CMemDataObject Store(const ISerialize& object) {
    CMemDataObject stored;
    // A failed expectation does not end the test, so the caller still gets whatever was stored.
    EXPECT_TRUE(object.Serialize(stored));
    return stored;
}

TEST(VectorSerializers, StoreALengthAndIndexedElements) {
    const CMemDataObject stored = Store(TVectorSerializer(MakeVector({1, 2, 3}), "m"));
    // Three elements lie under m0, m1 and m2, so the last index is one less than mCount.
    double last = 0;
    EXPECT_EQ(3, IntOf(stored, "mCount"));
    EXPECT_TRUE(stored.ReadDouble("m2", last) && last == 3);

    // Starting lengths of 0, 1 and 5 make the reader grow the vector twice and shrink it once; a 9
    // left over would show an element that was not replaced.
    for (auto vector : {MakeVector({}), MakeVector({9}), MakeVector({9, 9, 9, 9, 9})}) {
        EXPECT_TRUE(TDynamicVectorDeSerializer(vector, "m").DeSerialize(stored));
        EXPECT_THAT(ValuesOf(vector), ElementsAre(1, 2, 3));
    }
    // This reader keeps the length of its vector: with two elements it takes m0 and m1, ignores m2
    // and still succeeds.
    auto fixed = MakeVector({9, 9});
    EXPECT_TRUE(TVectorDeSerializer(fixed, "m").DeSerialize(stored));
    EXPECT_THAT(ValuesOf(fixed), ElementsAre(1, 2));
}

TEST(VectorSerializers, GrowOnlyByWhatIsThere) {
    // A negative count is refused before an element changes. With 4 the reader takes m0 to m2,
    // misses m3 and fails with three elements; 2,000,000,000 has to end the same way, without
    // first making room for that many.
    for (const int count : {-1, 4, 2'000'000'000}) {
        CMemDataObject stored = Store(TVectorSerializer(MakeVector({1, 2, 3}), "m"));
        stored.WriteInt("mCount", count);
        auto vector = MakeVector({9});
        EXPECT_FALSE(TDynamicVectorDeSerializer(vector, "m").DeSerialize(stored));
        if (count < 0)
            EXPECT_THAT(ValuesOf(vector), ElementsAre(9));
        else
            EXPECT_THAT(ValuesOf(vector), ElementsAre(1, 2, 3));
    }
}

TEST(VectorSerializers, TakeWhatAnIncrementHolds) {
    CMemDataObject stored = Store(TVectorSerializer(MakeVector({1, 2, 3}), "m"));
    stored.RemoveValue("m1");
    auto vector = MakeVector({7, 8, 9});
    // A full document without m1 is an error, while an increment without it means that the element
    // is unchanged, so 8 stays. The vector is compared after both reads, not between them.
    EXPECT_FALSE(TVectorDeSerializer(vector, "m").DeSerialize(stored));
    EXPECT_TRUE(TVectorDeSerializer(vector, "m").DeSerialize(CIncrement(stored)));
    EXPECT_THAT(ValuesOf(vector), ElementsAre(1, 8, 3));

    // Without mCount a full read fails and leaves the vector alone. The increment is reported as
    // failed too, yet its m0 reaches the existing first element.
    stored.RemoveValue("mCount");
    stored.WriteDouble("m0", 5);
    EXPECT_FALSE(TDynamicVectorDeSerializer(vector, "m").DeSerialize(stored));
    EXPECT_THAT(ValuesOf(vector), ElementsAre(1, 8, 3));
    EXPECT_FALSE(TDynamicVectorDeSerializer(vector, "m").DeSerialize(CIncrement(stored)));
    EXPECT_THAT(ValuesOf(vector), ElementsAre(5, 8, 3));

    // The vector has changed since the state that the increment begins at.
    stored.WriteInt("mCount", 3);
    // The count of 3 makes the single element grow to three. No m1 is stored, so the new middle
    // element is 0, while m0 gives 5 and m2 gives 3.
    vector = MakeVector({7});
    EXPECT_TRUE(TDynamicVectorDeSerializer(vector, "m").DeSerialize(CIncrement(stored)));
    EXPECT_THAT(ValuesOf(vector), ElementsAre(5, 0, 3));
}

std::list<Record> MakeRecords(std::initializer_list<int> values) {
    std::list<Record> records;
    // The records share one name, so just their position tells them apart.
    for (const int value : values)
        records.emplace_back("n", value);
    return records;
}

std::vector<int> ValuesOf(const std::list<Record>& records) {
    std::vector<int> values;
    for (const auto& record : records)
        values.push_back(record.GetValue());
    return values;
}

TEST(StdContainerDeSerializer, UpdatesRemovesAndAddsRecords) {
    const CMemDataObject stored = Store(TStdContainerSerializer(MakeRecords({1, 2, 3}), "item"));
    // Starting with 0, 1 and 4 records covers adding alone, updating and adding, and updating and
    // removing the surplus.
    for (auto records : {MakeRecords({}), MakeRecords({7}), MakeRecords({6, 7, 8, 9})}) {
        EXPECT_TRUE(TStdContainerDeSerializer(records, "item").DeSerialize(stored));
        EXPECT_THAT(ValuesOf(records), ElementsAre(1, 2, 3));
    }
}

TEST(StdContainerDeSerializer, DoesNotTrustTheStoredCount) {
    CMemDataObject stored = Store(TStdContainerSerializer(MakeRecords({1, 2, 3}), "item"));
    auto records = MakeRecords({7});
    stored.WriteInt("itemCount", -1);
    EXPECT_FALSE(TStdContainerDeSerializer(records, "item").DeSerialize(stored));
    EXPECT_THAT(ValuesOf(records), ElementsAre(7));
    // The reader takes the three records that exist and reports failure, because the count
    // promises more.
    stored.WriteInt("itemCount", 2'000'000'000);
    EXPECT_FALSE(TStdContainerDeSerializer(records, "item").DeSerialize(stored));
    EXPECT_THAT(ValuesOf(records), ElementsAre(1, 2, 3));
    // The same count passes in an increment, where a missing record is no error, and no record is
    // added for it.
    EXPECT_TRUE(TStdContainerDeSerializer(records, "item").DeSerialize(CIncrement(stored)));
    EXPECT_THAT(ValuesOf(records), ElementsAre(1, 2, 3));
}

TEST(StdContainerDeSerializer, LosesOnlyADamagedRecord) {
    CMemDataObject stored = Store(TStdContainerSerializer(MakeRecords({1, 2, 3}), "item"));
    // An empty object replaces the second record, so it has neither name nor value. It is left
    // out, and the third is still read: 1, 3.
    stored.WriteObject("item1", CMemDataObject());
    auto records = MakeRecords({});
    EXPECT_FALSE(TStdContainerDeSerializer(records, "item").DeSerialize(stored));
    EXPECT_THAT(ValuesOf(records), ElementsAre(1, 3));
}

TEST(StdContainerDeSerializer, TakesWhatAnIncrementHolds) {
    CMemDataObject stored = Store(TStdContainerSerializer(MakeRecords({1, 2, 3}), "item"));
    stored.RemoveValue("item1");
    stored.RemoveValue("itemCount");
    auto records = MakeRecords({7, 8, 9});
    // Without a count the full read changes nothing. The increment goes through the records
    // already held: item0 and item2 replace 7 and 9, and the missing item1 leaves 8.
    EXPECT_FALSE(TStdContainerDeSerializer(records, "item").DeSerialize(stored));
    EXPECT_THAT(ValuesOf(records), ElementsAre(7, 8, 9));
    EXPECT_TRUE(TStdContainerDeSerializer(records, "item").DeSerialize(CIncrement(stored)));
    EXPECT_THAT(ValuesOf(records), ElementsAre(1, 8, 3));
}

TEST(SerializableNamedValue, KeepsWhatIsMissing) {
    CMemDataObject stored;
    stored.WriteString("name", "new");
    TSerializableNamedValue<Core::CCharString> text("old", "value");
    // Only a name is stored. The full read fails for want of a value; the increment succeeds and
    // keeps the text given to the constructor.
    EXPECT_FALSE(text.DeSerialize(stored));
    EXPECT_TRUE(text.DeSerialize(CIncrement(stored)));
    EXPECT_STREQ("new", text.GetName());
    EXPECT_STREQ("value", text.GetValue());

    Record number("old", 3);
    // For an int the missing value fails even in an increment, unlike the text above, but the 3 is
    // kept.
    EXPECT_FALSE(number.DeSerialize(CIncrement(stored)));
    EXPECT_EQ(3, number.GetValue());
}

} // namespace
} // namespace Vantor::Serialization
