/*
 * Checks the map of named texts and the functions that read its entries as numbers, colours and
 * paths, replace references in texts, and store the map. Make builds the maps for the tests
 * through SetValue, so its rules for null, empty and repeated names apply there too. The cases
 * mostly pin down what happens at the edges: which inputs fall back to the default, which leave
 * the target alone and which empty it.
 */
#include "foundation/Containers/CNamedAttributes.h"

#include "foundation/Containers/Attributes.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/NamedAttributes.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>

namespace Vantor::Containers {
namespace {

// Pairs are set in order, so a later pair replaces an earlier one of the same name.
CNamedAttributes Make(std::initializer_list<std::pair<const char*, const char*>> pairs) {
    CNamedAttributes attributes;
    for (const auto& [name, value] : pairs)
        attributes.SetValue(name, value);
    return attributes;
}

TEST(CNamedAttributes, HoldsOneTextPerName) {
    // Of five pairs two entries remain: the empty and the null name are ignored, and the second
    // "a" replaces the first.
    CNamedAttributes attributes =
        Make({{"a", "1"}, {"b", nullptr}, {"", "x"}, {nullptr, "x"}, {"a", "2"}});
    EXPECT_EQ(2, attributes.GetCount());
    EXPECT_STREQ("2", attributes.GetValue("a"));
    // A null value is kept as an empty text, which differs from a missing name: that reads as
    // null.
    EXPECT_STREQ("", attributes.GetValue("b"));
    EXPECT_EQ(nullptr, attributes.GetValue("c"));
    EXPECT_EQ(nullptr, attributes.GetValue(nullptr));

    CNamedAttributes target = Make({{"a", "old"}, {"c", "3"}});
    // Copying merges: "a" is overwritten, "b" is added and "c" stays, which makes three.
    target.CopyFrom(attributes);
    EXPECT_EQ(3, target.GetCount());
    EXPECT_STREQ("2", target.GetValue("a"));
    target.RemoveValue("a");
    target.RemoveValue(nullptr);
    EXPECT_EQ(nullptr, target.GetValue("a"));
}

TEST(Attributes, AreReadAsNumbersColoursAndPaths) {
    const CNamedAttributes attributes = Make({{"px", "12px"},
                                              {"unit", "px"},
                                              {"exp", "1e3"},
                                              {"half", "0.5"},
                                              {"colour", "#FF8000"},
                                              {"plain", "FF8000"},
                                              {"bad", "#zz"},
                                              {"file", "a\\b.png"},
                                              {"on", "true"}});
    // Text after the number is ignored. Without any leading number, or without the attribute, the
    // default 7 is returned.
    EXPECT_EQ(12, GetIntAttribute(attributes, "px", 7));
    EXPECT_EQ(7, GetIntAttribute(attributes, "unit", 7));
    EXPECT_EQ(7, GetIntAttribute(attributes, "none", 7));
    EXPECT_EQ(1000, GetDoubleAttribute(attributes, "exp", 7));
    EXPECT_EQ(0.5f, GetFloatAttribute(attributes, "half", 7));
    // Red sits in the lowest byte and green in the next: FF is 255, 80 is 128 * 256, and blue adds
    // nothing.
    EXPECT_EQ(255u + 128u * 256u, GetColorAttribute(attributes, "colour", 1, 2, 3));
    // Without the leading # the text is no colour and the default 1, 2, 3 is used. With a # but no
    // hex digits the result is 0, not the default.
    EXPECT_EQ(0x030201u, GetColorAttribute(attributes, "plain", 1, 2, 3));
    EXPECT_EQ(0u, GetColorAttribute(attributes, "bad", 1, 2, 3));
    EXPECT_TRUE(IsAttributeEqual(attributes, "on", "true"));
    EXPECT_FALSE(IsAttributeEqual(attributes, "none", "true"));

    System::CFilePath path("/old");
    // A missing attribute leaves the path as it was. A relative one is joined to the folder
    // without doubling the slash, and its backslash becomes a slash.
    EXPECT_FALSE(GetPathAttribute(attributes, "none", "/skin", path));
    EXPECT_STREQ("/old", path.GetString());
    EXPECT_TRUE(GetPathAttribute(attributes, "file", "/skin/", path));
    EXPECT_STREQ("/skin/a/b.png", path.GetString());
}

TEST(Attributes, ReplaceTheirReferences) {
    const CNamedAttributes attributes = Make({{"a", "1"}, {"b", "2"}});
    const struct {
        const char* text;
        // An unknown name keeps its delimiter, and the next one may open a reference: "$x$a$"
        // gives "$x1". One delimiter can also close a reference and open another, so "$a$b$" gives
        // "12".
        const char* result;
    } cases[] = {{"$a$ and $b$", "1 and 2"},
                 {"$x$a$", "$x1"},
                 {"$a$b$", "12"},
                 {"$a$", "1"},
                 {"$a$$b$!", "12!"},
                 {"$", "$"},
                 {"$$", "$$"},
                 {"$a", "$a"},
                 {"a", "a"},
                 {"$x$", "$x$"}};
    for (const auto& [text, result] : cases) {
        Core::CCharString replaced(text);
        // The return value must tell whether the text was changed.
        EXPECT_EQ(std::strcmp(text, result) != 0,
                  ReplaceAttributeReferences(attributes, replaced, '$'));
        EXPECT_STREQ(result, replaced.GetString());
    }

    CNamedAttributes target = Make({{"x", "$a$"}, {"y", "a"}});
    EXPECT_TRUE(ReplaceAttributeReferencesInAll(attributes, target, '$'));
    // The second run finds nothing left to replace, as "x" already reads "1" and "y" never held a
    // reference.
    EXPECT_FALSE(ReplaceAttributeReferencesInAll(attributes, target, '$'));
    EXPECT_STREQ("1", target.GetValue("x"));
}

TEST(CNamedAttributes, AreStoredSortedAndReadBack) {
    using namespace Serialization;
    CMemDataObject stored;
    const CNamedAttributes source = Make({{"b", "2"}, {"a", "1"}});
    EXPECT_TRUE(CNamedAttributesSerializer(source).Serialize(stored));
    // "a" must be item0 although "b" was set first, so the stored order does not depend on the
    // order of insertion.
    CScript first([](const IReadDataStream& stream) { return TextOf(stream, "name") == "a"; });
    CScript list([&](const IReadDataStream& stream) {
        return IntOf(stream, "itemCount") == 2 && stream.ReadObject("item0", first);
    });
    EXPECT_TRUE(stored.ReadObject("namedValues", list));

    CNamedAttributes target = Make({{"old", "0"}});
    EXPECT_TRUE(CSerializableNamedAttributes(target).DeSerialize(stored));
    // Reading replaces the former content: with "old" still there the count would be 3.
    EXPECT_EQ(2, target.GetCount());
    EXPECT_STREQ("2", target.GetValue("b"));

    const CMemDataObject nothing;
    // Through CIncrement an empty store succeeds and keeps both entries; read directly, it fails
    // and clears the target. The order matters, as the first check needs the entries that the
    // second removes.
    EXPECT_TRUE(CNamedAttributesDeSerializer(target).DeSerialize(CIncrement(nothing)));
    EXPECT_EQ(2, target.GetCount());
    EXPECT_FALSE(CNamedAttributesDeSerializer(target).DeSerialize(nothing));
    EXPECT_EQ(0, target.GetCount());
}

} // namespace
} // namespace Vantor::Containers
