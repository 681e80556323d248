/*
 * Checks a set of named, typed values and the form in which it is stored. WriteSample and
 * ExpectSample are a pair: one writes a value of each kind, the other reads them back, from the
 * original, a restored copy and a nested object. The stored form is again such a set, so
 * MakeStored can build it by hand with wrong types, sizes and counts. The last tests cover
 * CDataBuffer, which holds a single value.
 */
#include "foundation/Serialization/CMemDataObject.h"

#include "foundation/Runtime/CObjectsFactory.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>

#include <memory>

namespace Vantor::Serialization {
namespace {

// Must match ExpectSample name by name. It covers the pairs that are easily confused: empty text
// and null, no data and data with a zero byte inside.
bool WriteSample(IWriteDataStream& stream) {
    bool ok = stream.WriteBool("bool", true) && stream.WriteInt("int", -7);
    ok &= stream.WriteFloat("float", 0.1f) && stream.WriteDouble("double", 0.1);
    ok &= stream.WriteString("text", "a b") && stream.WriteString("empty", "");
    ok &= stream.WriteString("null", nullptr) && stream.WriteData("none", nullptr, 0);
    return ok && stream.WriteData("data", "a\0b", 3);
}

void ExpectSample(const IReadDataStream& stream) {
    bool isSet = false;
    float single = 0;
    double number = 0;
    EXPECT_TRUE(stream.ReadBool("bool", isSet) && isSet);
    EXPECT_EQ(-7, IntOf(stream, "int"));
    // Compared exactly: neither 0.1f nor 0.1 may lose a bit on the way.
    EXPECT_TRUE(stream.ReadFloat("float", single) && single == 0.1f);
    EXPECT_TRUE(stream.ReadDouble("double", number) && number == 0.1);
    EXPECT_EQ("a b", TextOf(stream, "text"));
    EXPECT_EQ("", TextOf(stream, "empty"));

    // Starts as a non-null pointer, so that the read must really set it to null.
    char* text = const_cast<char*>("");
    EXPECT_TRUE(stream.ReadString("null", text));
    EXPECT_EQ(nullptr, text) << "the null string is not the empty text";

    // Pointer and size start with wrong values for the same reason.
    void* data = &number;
    int size = -1;
    EXPECT_TRUE(stream.ReadData("none", data, size));
    EXPECT_EQ(nullptr, data);
    EXPECT_EQ(0, size);
    // Asserted because the next line takes ownership of the pointer. The caller has to release
    // what ReadData returns.
    ASSERT_TRUE(stream.ReadData("data", data, size));
    const std::unique_ptr<char[]> bytes(static_cast<char*>(data));
    EXPECT_EQ(std::string("a\0b", 3), std::string(bytes.get(), size));
}

TEST(CMemDataObject, KeepsEveryKindThroughItsStoredForm) {
    CMemDataObject values;
    EXPECT_TRUE(WriteSample(values));
    EXPECT_TRUE(values.WriteObject("object", CScript(CScript::Writer(WriteSample))));
    ExpectSample(values);

    CMemDataObject stored, copy;
    EXPECT_TRUE(values.Serialize(stored));
    // A value from before, which DeSerialize must remove rather than merge with the new ones.
    copy.WriteInt("old", 1);
    EXPECT_TRUE(copy.DeSerialize(stored));
    EXPECT_FALSE(copy.HasValue("old"));
    ExpectSample(copy);
    // The script runs on the stream of the nested object, which holds the same sample one level
    // down.
    CScript nested([](const IReadDataStream& stream) {
        ExpectSample(stream);
        return true;
    });
    EXPECT_TRUE(copy.ReadObject("object", nested));
}

TEST(CMemDataObject, ReadsAValueOnlyAsTheKindItWasWrittenAs) {
    CMemDataObject values;
    values.WriteInt("x", 5);
    double number = 7;
    bool isSet = true;
    char* text = nullptr;
    // The object must not even be asked to read, since "x" is not an object.
    CScript object([](const IReadDataStream&) {
        ADD_FAILURE();
        return true;
    });
    EXPECT_FALSE(values.ReadDouble("x", number));
    EXPECT_FALSE(values.ReadBool("x", isSet));
    EXPECT_FALSE(values.ReadString("x", text));
    EXPECT_FALSE(values.ReadObject("x", object));
    EXPECT_FALSE(values.ReadDouble("unknown", number));
    // A failed read leaves the caller's variable alone.
    EXPECT_EQ(7, number);

    // Replaces the int under the same name, along with its kind.
    values.WriteDouble("x", 2.5);
    EXPECT_EQ(-1, IntOf(values, "x")) << "a name holds one value";
    EXPECT_TRUE(values.ReadDouble("x", number) && number == 2.5);
    EXPECT_TRUE(values.RemoveValue("x"));
    // Removing a name that is no longer there also counts as success.
    EXPECT_TRUE(values.RemoveValue("x"));
    EXPECT_FALSE(values.HasValue("x"));
}

/// A stored set of one value, "x", of the given kind and bytes.
CMemDataObject MakeStored(int type, const std::string& bytes) {
    CMemDataObject stored;
    // The layout of a stored set: the count, then a name and an object with type and value for
    // each index.
    stored.WriteInt("ItemsCount", 1);
    stored.WriteString("ItemName0", "x");
    stored.WriteObject("Item0", CScript([&](IWriteDataStream& stream) {
                           return stream.WriteInt("type", type) &&
                                  stream.WriteData("value", bytes.data(), bytes.size());
                       }));
    return stored;
}

TEST(CMemDataObject, ReadsForeignBytesSafely) {
    CMemDataObject values;
    // Type 2 reads back as an int, here from four bytes with the lowest first.
    EXPECT_TRUE(values.DeSerialize(MakeStored(2, std::string("\x05\0\0\0", 4))));
    EXPECT_EQ(5, IntOf(values, "x"));
    // Three bytes are too few for an int. The set is still accepted, but reading the value fails
    // and IntOf gives -1.
    EXPECT_TRUE(values.DeSerialize(MakeStored(2, "abc")));
    EXPECT_EQ(-1, IntOf(values, "x"));

    // Type 5 reads back as a text. Its end must come from the size, as no zero byte follows.
    EXPECT_TRUE(values.DeSerialize(MakeStored(5, "no terminator")));
    EXPECT_EQ("no terminator", TextOf(values, "x"));

    bool isSet = false;
    // Any byte other than zero has to become a proper true; 2 must not get into a bool as it is.
    EXPECT_TRUE(values.DeSerialize(MakeStored(1, "\x02")));
    EXPECT_TRUE(values.ReadBool("x", isSet) && isSet);

    // An unknown type makes the call fail and leaves no value behind, not even the "x" from
    // before.
    EXPECT_FALSE(values.DeSerialize(MakeStored(99, "abc")));
    EXPECT_FALSE(values.HasValue("x"));
}

TEST(CMemDataObject, DoesNotTrustTheStoredCount) {
    CMemDataObject values;
    // One item is present in each round. With -1 nothing is read. With 2 the item is kept and the
    // missing second one is reported. With two billion the result is the same, and the count must
    // not decide how much memory is taken or how long the loop runs.
    for (const int count : {-1, 2, 2'000'000'000}) {
        CMemDataObject stored = MakeStored(2, std::string("\x05\0\0\0", 4));
        stored.WriteInt("ItemsCount", count);
        EXPECT_FALSE(values.DeSerialize(stored));
        EXPECT_EQ(count > 0, values.HasValue("x"));
    }
    // A set without a count fails too, and clears the value left by the last round.
    EXPECT_FALSE(values.DeSerialize(CMemDataObject()));
    EXPECT_FALSE(values.HasValue("x"));
}

TEST(CMemDataObject, SkipsABrokenItemAndKeepsTheFirstOfTwoAlike) {
    CMemDataObject source, stored, values;
    for (const char* name : {"a", "b", "c"})
        source.WriteString(name, name);
    source.Serialize(stored);
    // Item 0 loses its name and item 2 takes the name of item 1. So "a" is skipped, and "b" must
    // keep its own text instead of getting "c".
    stored.RemoveValue("ItemName0");
    stored.WriteString("ItemName2", "b");
    EXPECT_FALSE(values.DeSerialize(stored));
    EXPECT_FALSE(values.HasValue("a"));
    EXPECT_EQ("b", TextOf(values, "b"));
}

TEST(CDataBuffer, ComparesItsValue) {
    CDataBuffer buffer;
    buffer.SetString("");
    EXPECT_TRUE(buffer.Equals(""));
    // The cast selects the overload for texts. Null and the empty text differ in both directions.
    EXPECT_FALSE(buffer.Equals(static_cast<const char*>(nullptr)));
    buffer.SetString(nullptr);
    EXPECT_TRUE(buffer.Equals(static_cast<const char*>(nullptr)));
    EXPECT_FALSE(buffer.Equals(""));
    buffer.SetDouble(0.0);
    EXPECT_TRUE(buffer.Equals(-0.0));
    // An int never equals a stored double, even where the numbers agree.
    EXPECT_FALSE(buffer.Equals(0));
    buffer.SetData("ab", 2);
    EXPECT_TRUE(buffer.Equals("ab", 2));
    EXPECT_FALSE(buffer.Equals("abc", 3));
    // Empty data differs from the stored two bytes, and the null pointer must not be read.
    EXPECT_FALSE(buffer.Equals(nullptr, 0));
    EXPECT_FALSE(buffer.SetData("ab", -1));
}

TEST(CDataBuffer, CanBeCreatedByItsIdentifier) {
    const auto buffer = Runtime::CreateObject<CDataBuffer>(CDataBuffer::kClassId);
    ASSERT_TRUE(buffer);
    CMemDataObject stored;
    // A buffer that was never set can be stored as well, and still writes a "value" entry.
    EXPECT_TRUE(buffer->Serialize(stored));
    EXPECT_EQ(-1, IntOf(stored, "type"));
    EXPECT_TRUE(stored.HasValue("value"));
}

} // namespace
} // namespace Vantor::Serialization
