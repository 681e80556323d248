/*
 * Checks how objects are stored together with their class and read back through an interface,
 * where the stored class decides whether an object is reused or replaced. Two small shapes,
 * registered under different class ids, stand for such objects. Store writes one into a memory
 * object; the tests then alter that and read it into a holder, a raw pointer or a named pointer.
 * Besides the values they check ownership, since borrowed objects must stay unchanged and a failed
 * read must leave the held object in place.
 */
#include "foundation/Serialization/TypedObjects.h"

#include "foundation/Runtime/RegisterObjects.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/NamedValues.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>

namespace Vantor::Serialization {
namespace {

class IShape : public virtual ITypeSerializable {
public:
    static constexpr const char* kInterfaceId = "{22222222-aaaa-AAAA-0000-000000000001}";
    virtual IShape* Clone() const = 0;
    int size = 0;
    int colour = 0;

    bool Serialize(IWriteDataStream& stream) const override {
        // The single & runs both writes even if the first fails; && would skip colour.
        return stream.WriteInt("size", size) & stream.WriteInt("colour", colour);
    }
    bool DeSerialize(const IReadDataStream& stream) override {
        // Both members are attempted here as well. A missing one fails a full read, but is
        // accepted in an increment and keeps its value.
        return (stream.ReadInt("size", size) & stream.ReadInt("colour", colour)) ||
               stream.IsIncremental();
    }
};

template <char id>
class TShape : public IShape {
public:
    // Builds the class id from the template argument, so 'c' gives "{c}". The array is static
    // because kClassId points into it.
    static constexpr char kId[] = {'{', id, '}', '\0'};
    static constexpr const char* kClassId = kId;
    const char* GetClassId() const override { return kClassId; }
    IShape* Clone() const override { return new TShape(*this); }
};
using CCircle = TShape<'c'>;
using CSquare = TShape<'s'>;
// Constructed before main runs, so both classes are known by the time a test reads a stored id.
const Runtime::TRegisterObjects<IShape, CCircle, CSquare> kRegistered;

using Holder = Core::TOwnershipWithClone<IShape>;
using HolderReader = TOwnershipWithCloneTypeDeSerializer<IShape>;

template <class Shape>
CMemDataObject Store(int size) {
    CMemDataObject stored;
    Shape shape;
    shape.size = size;
    EXPECT_TRUE(CTypeSerializer(&shape).Serialize(stored));
    return stored;
}

TEST(TypedObjects, AreStoredWithTheirClass) {
    const CMemDataObject stored = Store<CCircle>(3);
    EXPECT_EQ("{c}", TextOf(stored, "type"));
    // The content of a circle lies under this key; later tests remove or overwrite it to damage a
    // stored circle.
    EXPECT_TRUE(stored.HasValue("Y29udGVudHtjfQ=="));

    CMemDataObject none;
    // A null pointer is stored as the isNull mark without a type, so readers can tell it from an
    // object whose type is missing.
    EXPECT_TRUE(CTypeSerializer(nullptr).Serialize(none));
    bool isNull = false;
    EXPECT_TRUE(none.ReadBool("isNull", isNull) && isNull);
    EXPECT_FALSE(none.HasValue("type"));
}

TEST(TypedObjects, ReadIntoAnObjectOfTheSameClass) {
    // The raw pointer is kept to show that the very same object is read into. The holder owns it,
    // so once a square is read the checks go through holder instead.
    CCircle* const circle = new CCircle;
    Holder holder(circle, true);
    EXPECT_TRUE(HolderReader(holder).DeSerialize(Store<CCircle>(3)));
    EXPECT_EQ(circle, holder.GetObject());
    EXPECT_EQ(3, circle->size);

    EXPECT_TRUE(HolderReader(holder).DeSerialize(Store<CSquare>(4)));
    EXPECT_STREQ("{s}", holder->GetClassId());
    EXPECT_EQ(4, holder->size);

    CMemDataObject none;
    CTypeSerializer(nullptr).Serialize(none);
    EXPECT_TRUE(HolderReader(holder).DeSerialize(none));
    EXPECT_EQ(nullptr, holder.GetObject());
}

TEST(TypedObjects, NeverChangeABorrowedObject) {
    CCircle shared;
    shared.colour = 9;
    // Passing false makes the holder borrow the object on the stack; IsOwned later tells that it
    // has moved on to one of its own.
    Holder full(&shared, false);
    EXPECT_TRUE(HolderReader(full).DeSerialize(Store<CCircle>(3)));
    EXPECT_TRUE(full.IsOwned());
    EXPECT_EQ(0, full->colour) << "a full document makes a new object";

    // The change has a content with a size but no type, so the class comes from the object held.
    // Its clone brings colour 9 along and takes size 5.
    CMemDataObject change;
    change.WriteObject(
        "content", CScript([](IWriteDataStream& stream) { return stream.WriteInt("size", 5); }));
    Holder changed(&shared, false);
    EXPECT_TRUE(HolderReader(changed).DeSerialize(CIncrement(change)));
    EXPECT_TRUE(changed.IsOwned());
    EXPECT_EQ(5, changed->size);
    EXPECT_EQ(9, changed->colour) << "an increment changes a clone";
    // Neither the 3 of the full document nor the 5 of the increment may have reached the borrowed
    // circle.
    EXPECT_EQ(0, shared.size);

    CMemDataObject none;
    none.WriteBool("isNull", true);
    Holder emptied(&shared, false);
    EXPECT_TRUE(HolderReader(emptied).DeSerialize(CIncrement(none)));
    EXPECT_EQ(nullptr, emptied.GetObject());
}

TEST(TypedObjects, KeepWhatIsHeldWhenNothingUsableIsStored) {
    CMemDataObject unknown = Store<CCircle>(3), withoutContent = Store<CCircle>(3);
    CMemDataObject nullType = Store<CCircle>(3);
    // Each document has one fault: a class that is not registered, no content for its class, or a
    // null type. The holder has a square, so a circle could not be read into it in any case.
    unknown.WriteString("type", "{x}");
    withoutContent.RemoveValue("Y29udGVudHtjfQ==");
    nullType.WriteString("type", nullptr);
    for (const auto* stored : {&unknown, &withoutContent, &nullType}) {
        CSquare* const square = new CSquare;
        Holder holder(square, true);
        EXPECT_FALSE(HolderReader(holder).DeSerialize(*stored));
        EXPECT_EQ(square, holder.GetObject());
    }
}

TEST(TypedObjects, GiveNewObjectsToTheCommandBeforeReadingThem) {
    class CPaint : public Core::TIArgCommand<IShape&> {
        void Execute(IShape& shape) override { shape.colour = 7 + shape.size; }
    } paint;
    // Colour 1 is stored under "content" alone, as the object under the other key writes nothing.
    // The command sees size 0 and sets colour 7, which reading then replaces with 1. Called after
    // reading, it would leave 7 + 3 = 10.
    CMemDataObject stored = Store<CCircle>(3);
    stored.WriteObject("Y29udGVudHtjfQ==", CScript([](IWriteDataStream&) { return true; }));
    stored.WriteObject("content", CScript([](IWriteDataStream& stream) {
                           return stream.WriteInt("size", 3) & stream.WriteInt("colour", 1);
                       }));
    IShape* shape = nullptr;
    EXPECT_TRUE(TRuntimeDeSerializer<IShape>(shape, &paint).DeSerialize(stored));
    // The reader hands back a raw pointer that the caller has to delete.
    const std::unique_ptr<IShape> owned(shape);
    EXPECT_EQ(1, shape->colour);
}

TEST(SerializableNamedTypedPointer, ReplacesItsObject) {
    TSerializableNamedTypedPointer<IShape> source("n", std::make_unique<CCircle>()), target;
    CMemDataObject stored;
    EXPECT_TRUE(source.Serialize(stored));
    EXPECT_TRUE(target.DeSerialize(stored));
    EXPECT_STREQ("n", target.GetName());
    ASSERT_TRUE(target.GetObject());
    EXPECT_STREQ("{c}", target.GetObject()->GetClassId());

    // Without a value the increment keeps the object, while the full read fails and also drops it.
    stored.RemoveValue("value");
    EXPECT_TRUE(target.DeSerialize(CIncrement(stored)));
    EXPECT_TRUE(target.GetObject());
    EXPECT_FALSE(target.DeSerialize(stored));
    EXPECT_FALSE(target.GetObject());
}

} // namespace
} // namespace Vantor::Serialization
