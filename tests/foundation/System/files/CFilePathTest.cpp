/*
 * Checks path handling by comparing text. Tables cover joining, cleaning up and taking apart; the
 * other tests apply single operations and also look at what remains of a path when an operation is
 * refused.
 */
#include "foundation/System/files/CFilePath.h"

#include <gtest/gtest.h>

namespace Vantor::System {
namespace {

TEST(CFilePath, AppendsComponents) {
    // A slash goes between the two only if the text is not empty and does not end in one already.
    // An empty or null component still adds it: /a becomes /a/.
    const char* const cases[][3] = {
        {"", "b", "b"},   {"/a/", "b", "/a/b"}, {"/a", "b", "/a/b"},   {"/a", "", "/a/"},
        {"/", "b", "/b"}, {"", "", ""},         {"/a", nullptr, "/a/"}};
    for (const auto& [text, component, expected] : cases) {
        CFilePath path(text);
        path.Append(component);
        EXPECT_STREQ(path.GetString(), expected);
    }
}

TEST(CFilePath, AppendsItsOwnText) {
    CFilePath path("abc");
    // The argument points into the very text that Append changes, so it must not be lost while the
    // path grows.
    path.Append(path.GetString());
    EXPECT_STREQ(path.GetString(), "abc/abc");
}

TEST(CFilePath, Normalizes) {
    // Backslashes become slashes, runs of either kind shrink to one, and a slash at the end stays.
    const char* const cases[][2] = {{"C:\\x\\\\y", "C:/x/y"},
                                    {"//a///b/", "/a/b/"},
                                    {"name.xml", "name.xml"},
                                    {"\\\\", "/"},
                                    {"", ""},
                                    {"a/\\/b", "a/b"}};
    for (const auto& [text, expected] : cases) {
        CFilePath path(text);
        path.Normalize();
        EXPECT_STREQ(path.GetString(), expected);
    }
}

TEST(CFilePath, TakesPathsApart) {
    // The extension runs from the last dot of the whole text, even across a slash, so /a.b/c gives
    // .b/c while its stem stays c. The name ignores slashes at the end but the folder keeps them:
    // /a/b/ has the name b and the folder /a/b/.
    const struct {
        const char *path, *name, *stem, *extension, *folder;
    } cases[] = {
        {"/p/Factory.alt.preset", "Factory.alt.preset", "Factory.alt", ".preset", "/p/"},
        {"q.xml", "q.xml", "q", ".xml", ""},
        {"/a/b/", "b", "b", "", "/a/b/"},
        {"/a.b/c", "c", "c", ".b/c", "/a.b/"},
        {"/a/.preset", ".preset", "", ".preset", "/a/"},
        {"///", "", "", "", "///"},
        {"", "", "", "", ""},
    };
    for (const auto& [text, name, stem, extension, folder] : cases) {
        const CFilePath path(text);
        EXPECT_EQ(path.GetFileName(), name) << text;
        EXPECT_EQ(path.GetFileNameWithoutExtension(), stem) << text;
        EXPECT_EQ(path.GetExtension(), extension) << text;
        EXPECT_EQ(path.GetFolder(), folder) << text;
    }
}

TEST(CFilePath, InsertsBeforeTheExtension) {
    CFilePath path("/p/a.b.png");
    path.InsertBeforeExtension("_hot");
    EXPECT_STREQ(path.GetString(), "/p/a.b_hot.png");
    CFilePath without("image");
    // Without a dot there is no place to insert, and the text stays as it is.
    without.InsertBeforeExtension("_hot");
    EXPECT_STREQ(without.GetString(), "image");
}

TEST(CFilePath, BecomesAbsoluteAndRelative) {
    CFilePath path("skins/a.xml");
    // True means that the base was put in front, itself normalized. A path that is already
    // absolute is refused and left alone.
    EXPECT_TRUE(path.MakeAbsolute("\\base/"));
    EXPECT_STREQ(path.GetString(), "/base/skins/a.xml");
    EXPECT_FALSE(path.MakeAbsolute("/other"));
    EXPECT_STREQ(path.GetString(), "/base/skins/a.xml");
    CFilePath empty("");
    EXPECT_TRUE(empty.MakeAbsolute("/base"));
    EXPECT_STREQ(empty.GetString(), "/base/");

    // The folder matches without regard to case, and the doubled slash does not show up in the
    // result.
    CFilePath inside("/users/me/data//Skins/a.xml");
    EXPECT_TRUE(inside.MakeRelative("/Users/Me/Data"));
    EXPECT_STREQ(inside.GetString(), "Skins/a.xml");
    // The folder's text matches up to the middle of database, which does not count as lying
    // inside. The path comes out normalized although the answer is false.
    CFilePath beside("/users/me\\database/a.xml");
    EXPECT_FALSE(beside.MakeRelative("/Users/Me/Data"));
    EXPECT_STREQ(beside.GetString(), "/users/me/database/a.xml");
}

} // namespace
} // namespace Vantor::System
