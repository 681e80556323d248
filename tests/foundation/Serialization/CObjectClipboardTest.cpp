/*
 * Checks copying objects to a clipboard and pasting them as XML. The format name carries a
 * category in brackets and, for typed objects, an identifier behind it, so the clipboard can be
 * searched without parsing the data. A typed object can be created again from its class
 * identifier, which needs the registration of CRed below. The fixture uses a clipboard in memory
 * and looks at its entries directly.
 */
#include "foundation/Serialization/CObjectClipboard.h"

#include "foundation/Runtime/RegisterObjects.h"
#include "tests/foundation/Serialization/CMemClipboard.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>

namespace Vantor::Serialization {
namespace {

// The interface is what a typed object is pasted as; CRed is the class that gets created for it.
class IColour : public virtual ITypeSerializable {
public:
    static constexpr const char* kInterfaceId = "{33333333-aaaa-AAAA-0000-000000000001}";
    int red = 0;
};

class CRed : public IColour {
public:
    static constexpr const char* kClassId = "{33333333-aaaa-AAAA-0000-000000000002}";
    // CopyTypedObject puts this identifier into the format name when no other name is given.
    const char* GetClassId() const override { return kClassId; }
    bool Serialize(IWriteDataStream& stream) const override { return stream.WriteInt("red", red); }
    bool DeSerialize(const IReadDataStream& stream) override { return stream.ReadInt("red", red); }
};

// Allows CreatePastedObject to find CRed by its identifier and return it as an IColour.
const Runtime::TRegisterObjects<IColour, CRed> kRegistered;

class CObjectClipboardTest : public ::testing::Test {
protected:
    CObjectClipboardTest() { red.red = 7; }

    // Declared before objects, which refers to it and so must be built later and destroyed
    // earlier.
    System::CMemClipboard clipboard;
    CObjectClipboard objects{clipboard};
    CRed red, pasted;
};

TEST_F(CObjectClipboardTest, FindsAnObjectByItsCategory) {
    EXPECT_FALSE(objects.CanPasteObject(nullptr, nullptr));
    EXPECT_TRUE(objects.CopyObject(red, nullptr, "Preset"));
    ASSERT_EQ(1u, clipboard.entries.size());
    // Nothing follows the last dash, because the object was copied without a name.
    EXPECT_EQ("_MirevalAudio_-[Preset]-", clipboard.entries[0].first);
    // The stored bytes include the terminating zero, which is added here since the comparison
    // covers the whole entry.
    EXPECT_EQ(
        std::string(R"(<?xml version="1.0" encoding="utf-8" ?><ClipboardData><Data red="7" />)"
                    "</ClipboardData>") +
            '\0',
        clipboard.entries[0].second);

    EXPECT_TRUE(objects.CanPasteObject(nullptr, "Preset"));
    // A null category also finds the entry, while a given one must match in case.
    EXPECT_TRUE(objects.CanPasteObject(nullptr, nullptr));
    EXPECT_FALSE(objects.CanPasteObject(nullptr, "preset"));
    EXPECT_FALSE(objects.CanPasteObject("x", "Preset"));
    EXPECT_TRUE(objects.PasteObject(pasted, nullptr, "Preset"));
    EXPECT_EQ(7, pasted.red);
    // The entry has no identifier, so it does not count as a typed object, even though a CRed
    // wrote it.
    EXPECT_FALSE(objects.CanPasteTypedObject(IColour::kInterfaceId, "Preset"));
    EXPECT_TRUE(objects.Clear());
    EXPECT_FALSE(objects.PasteObject(pasted, nullptr, "Preset"));
}

TEST_F(CObjectClipboardTest, CreatesATypedObjectAgain) {
    // Copied under its class, or under the interface that it is pasted as.
    for (const char* name : {static_cast<const char*>(nullptr), IColour::kInterfaceId}) {
        objects.Clear();
        EXPECT_TRUE(objects.CopyTypedObject(red, name, nullptr));
        // With null the format names the class, which is found for IColour through its
        // registration. With the interface the format says nothing about the class, which must
        // then come from the data.
        EXPECT_EQ(std::string("_MirevalAudio_-[]-") + (name ? name : CRed::kClassId),
                  clipboard.entries[0].first);
        EXPECT_TRUE(objects.CanPasteTypedObject(IColour::kInterfaceId, nullptr));
        const auto created = objects.CreatePastedObject<IColour>(nullptr);
        ASSERT_TRUE(created);
        // red is 0 in a new object, so the 7 below has to come from the clipboard.
        EXPECT_TRUE(objects.PasteObject(*created, IColour::kInterfaceId, nullptr));
        EXPECT_EQ(7, created->red);
    }
}

TEST_F(CObjectClipboardTest, TakesNothingFromForeignFormatsAndBrokenData) {
    // The right format for an IColour without a category; some entries below spoil it, others
    // spoil the data.
    const std::string format = "_MirevalAudio_-[]-" + std::string(IColour::kInterfaceId);
    // Left without its closing tag, so that the text serves as broken data as it stands and as
    // valid data once "</Root>" is added. DataType holds the identifier of CRed.
    const std::string good =
        "<Root DataType='{33333333-aaaa-AAAA-0000-000000000002}'><Data red='1'/>";
    // In order: a character before the prefix, a name cut off in the bracket, a foreign format, no
    // data, an unclosed root, and a class that is not registered.
    for (const System::CMemClipboard::Entry& entry :
         std::initializer_list<System::CMemClipboard::Entry>{{"x" + format, good + "</Root>"},
                                                             {"_MirevalAudio_-[", good + "</Root>"},
                                                             {"text/plain", "text"},
                                                             {format, ""},
                                                             {format, good},
                                                             {format, "<Root DataType='{?}'/>"}}) {
        clipboard.entries = {entry};
        EXPECT_FALSE(objects.CanPasteTypedObject(IColour::kInterfaceId, nullptr));
        EXPECT_FALSE(objects.CreatePastedObject<IColour>(nullptr));
        EXPECT_FALSE(objects.PasteObject(pasted, IColour::kInterfaceId, nullptr));
    }
    // The same parts put together correctly are accepted, so the failures above come from what was
    // spoiled. Unlike the bytes that CopyObject writes, these do not end with a zero.
    clipboard.entries = {{format, good + "</Root>"}};
    EXPECT_TRUE(objects.PasteObject(pasted, IColour::kInterfaceId, nullptr))
        << "no terminator needed";
}

} // namespace
} // namespace Vantor::Serialization
