/*
 * Checks the XML form of a data object: what is printed, what is read back in the different
 * layouts, and which documents and files are refused. Most tests write values, print and parse
 * them again, since the text has to carry each value unchanged. Others feed damaged, deeply nested
 * or very crowded documents, which must fail quickly and leave the object usable for another
 * parse. The file tests work in a temporary folder and also count its entries, so that a failed
 * write can neither harm the old file nor leave another behind.
 */
#include "foundation/Serialization/xml/CXmlDataObject.h"

#include "foundation/Serialization/CMemDataObject.h"
#include "tests/Repeat.h"
#include "tests/TemporaryFolder.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <limits>
#include <memory>
#include <sstream>

namespace Vantor::Serialization {
namespace {

std::string PrintOf(CXmlDataObject& document) {
    Core::CCharString text;
    EXPECT_TRUE(document.Print(text));
    return text.GetString();
}

bool Parse(CXmlDataObject& document, const std::string& text) {
    // An exact copy on the heap shows every read beyond its end.
    const auto bytes = std::make_unique<char[]>(text.size());
    // Copies the characters without a closing zero, so the parser has to go by the size it is
    // given.
    text.copy(bytes.get(), text.size());
    return document.Parse(bytes.get(), static_cast<int>(text.size()));
}

constexpr std::string_view kDeclaration = R"(<?xml version="1.0" encoding="utf-8" ?>)";

TEST(CXmlDataObject, PrintsValuesAsAttributesAndObjectsAsElements) {
    CXmlDataObject document("Preset");
    EXPECT_EQ(std::string(kDeclaration) + "<Preset />", PrintOf(document));

    document.WriteInt("version", 4);
    document.WriteString("progName", "A");
    document.WriteObject("model", CScript([](IWriteDataStream& stream) {
                             // The double comes out with 20 significant digits and the float with
                             // 11, more than the 17 and 9 that suffice to restore them exactly.
                             // The bool becomes 1 and the block Base64 text.
                             return stream.WriteBool("on", true) & stream.WriteDouble("gain", 0.1) &
                                    stream.WriteFloat("mix", 0.1f) &
                                    stream.WriteData("data", "abcd", 4);
                         }));
    EXPECT_EQ(std::string(kDeclaration) +
                  R"(<Preset version="4" progName="A"><model on="1" gain="0.10000000000000000555")"
                  R"( mix="0.10000000149" data="YWJjZA==" /></Preset>)",
              PrintOf(document));
}

// Runs the tests written with TEST_P once for each layout, which GetParam returns.
class XmlLayouts : public ::testing::TestWithParam<EXmlLayout> {};
INSTANTIATE_TEST_SUITE_P(All, XmlLayouts,
                         ::testing::Values(EXmlLayout::Attributes, EXmlLayout::Elements,
                                           EXmlLayout::TypedElements));

TEST_P(XmlLayouts, TextsReadBackAsTheyWere) {
    // These are texts that XML tends to alter: blanks and line breaks, markup, text that looks
    // like a character reference, control characters, and bytes that are not UTF-8. "&#x41;" must
    // come back as these six characters and not as A. The literal is split before its last e
    // because that letter would otherwise belong to the hexadecimal escape.
    for (const std::string text :
         {"", "plain", " a  b ", "\t\r\n", "<&>\"'", "&#x41; &#65; &amp;", "\x01\x1f",
          "Gr\xc3\xbc\xc3\x9f"
          "e",
          "Mac \x8a\x9f", "\xe9", "]]>"}) {
        CXmlDataObject source("Preset", GetParam()), target("Preset", GetParam());
        source.WriteString("text", text.c_str());
        // Follows the text to show that no character in it disturbed what comes after.
        source.WriteInt("next", 5);
        // Reading before printing tells an error in storing from one in printing or parsing.
        EXPECT_EQ(text, TextOf(source, "text"));
        ASSERT_TRUE(Parse(target, PrintOf(source))) << text;
        EXPECT_EQ(text, TextOf(target, "text"));
        EXPECT_EQ(5, IntOf(target, "next"));
    }
}

TEST_P(XmlLayouts, NumbersReadBackBitForBit) {
    using Double = std::numeric_limits<double>;
    using Float = std::numeric_limits<float>;
    CXmlDataObject document("Preset", GetParam());
    // A third has no finite binary or decimal form, and the others are the ends of the range, down
    // to the smallest denormal. EXPECT_EQ compares exactly, so one lost bit fails.
    for (const double value : {0.1, -1.0 / 3, Double::max(), Double::min(), Double::denorm_min()}) {
        double read = 0;
        document.WriteDouble("x", value);
        EXPECT_TRUE(document.ReadDouble("x", read));
        EXPECT_EQ(value, read);
    }
    for (const float value : {0.1f, -1.0f / 3, Float::max(), Float::min(), Float::denorm_min()}) {
        float read = 0;
        document.WriteFloat("x", value);
        EXPECT_TRUE(document.ReadFloat("x", read));
        EXPECT_EQ(value, read);
    }
}

TEST_P(XmlLayouts, ANameHoldsOneValue) {
    CXmlDataObject document("Preset", GetParam());
    const CScript nothing([](IWriteDataStream&) { return true; });
    // An object, a number and a text take turns under one name, and each has to replace the one
    // before. A leftover would show up after RemoveValue, when x must be gone entirely.
    document.WriteObject("x", nothing);
    document.WriteInt("x", 3);
    document.WriteString("x", "xyz");
    EXPECT_EQ("xyz", TextOf(document, "x"));
    int number = 7;
    // The read succeeds because x exists, but "xyz" holds no number, so the variable keeps its 7.
    EXPECT_TRUE(document.ReadInt("x", number)) << "text has no kind";
    EXPECT_EQ(7, number);

    EXPECT_TRUE(document.RemoveValue("x"));
    EXPECT_FALSE(document.HasValue("x"));
    document.WriteInt("y", 1);
    document.WriteObject("z", nothing);
    document.Clear();
    EXPECT_FALSE(document.HasValue("y") || document.HasValue("z"));
}

TEST_P(XmlLayouts, BlocksReadBackAndWhatIsNoBlockFails) {
    CXmlDataObject document("Preset", GetParam());
    // The second block is built with a length because it begins with a zero byte. The empty one
    // must be read as a block of size 0 and not as a failure.
    for (const std::string& bytes : {std::string(), std::string("\0\xff", 2), std::string("abc")}) {
        void* data = nullptr;
        int size = -1;
        EXPECT_TRUE(document.WriteData("data", bytes.data(), static_cast<int>(bytes.size())));
        ASSERT_TRUE(document.ReadData("data", data, size));
        // The block that ReadData returns belongs to the caller and is released with delete[].
        const std::unique_ptr<char[]> copy(static_cast<char*>(data));
        EXPECT_EQ(bytes, std::string(copy.get(), size));
    }
    // Base64 comes in groups of four with up to two = at the end. These texts have a wrong length,
    // a blank, too much padding, padding in the middle, a foreign character or a line break at the
    // end.
    for (const char* text : {"abc", "ab c", "====", "a===", "ab=c", "ab*c", "abcd\n"}) {
        // The address of marker and the 7 show that a failed read leaves both outputs untouched.
        int marker = 0;
        void* data = &marker;
        int size = 7;
        document.WriteString("data", text);
        EXPECT_FALSE(document.ReadData("data", data, size)) << text;
        EXPECT_EQ(&marker, data);
        EXPECT_EQ(7, size);
    }
}

TEST(CXmlDataObject, ReadsTheNumberThatATextBeginsWith) {
    CXmlDataObject document("Preset");
    // The value starts at 7, so a text without a usable number shows as 7 while the read itself
    // still succeeds.
    const auto readInt = [&](const char* text) {
        int value = 7;
        document.WriteString("x", text);
        EXPECT_TRUE(document.ReadInt("x", value));
        return value;
    };
    // A leading blank and plus sign are accepted, and reading stops at the first character that
    // does not fit: "0.5" gives 0. The last number is beyond the range of int and counts as none.
    EXPECT_EQ(12, readInt(" +12px"));
    EXPECT_EQ(0, readInt("0.5"));
    EXPECT_EQ(7, readInt("px"));
    EXPECT_EQ(7, readInt("99999999999"));

    const auto readDouble = [&](const char* text) {
        double value = 7;
        document.WriteString("x", text);
        EXPECT_TRUE(document.ReadDouble("x", value));
        return value;
    };
    EXPECT_EQ(1.5, readDouble("1.5,"));
    // Neither nan nor a number beyond the range of double gets through; both leave the 7.
    EXPECT_EQ(7, readDouble("nan"));
    EXPECT_EQ(7, readDouble("1e999"));

    bool isSet = false;
    // Bools are written as 1, and the word does not set one.
    document.WriteString("x", "true");
    EXPECT_TRUE(document.ReadBool("x", isSet));
    EXPECT_FALSE(isSet);
}

TEST(CXmlDataObject, TakesADocumentWithAnyRootAndIgnoresWhatFollows) {
    CXmlDataObject document("Preset");
    // Full of traps for a simple search: tags inside comments, a > inside a quoted value, an
    // attribute without quotes, and a closing tag that is commented out. The value '1>' reads as 1
    // because a number may be followed by other text.
    const std::string root =
        "<!-- <a> --><!DOCTYPE x><Other x='1>' y=2><!-- </Other> <b> --></Other>";
    // A byte order mark may precede the declaration, and the tag in its version must not be taken
    // for the root.
    EXPECT_TRUE(Parse(document, "\xef\xbb\xbf<?xml version='<a>'?>\n" + root));
    for (const char* rest : {"", "\n", "garbage", "<second x='3'/>", "<", "\0"}) {
        // The same object is parsed again and again, so each parse has to replace the contents of
        // the last.
        ASSERT_TRUE(Parse(document, root + rest));
        EXPECT_EQ(1, IntOf(document, "x"));
        EXPECT_EQ(2, IntOf(document, "y"));
    }
}

TEST(CXmlDataObject, RefusesDamagedAndHostileDocumentsAtOnce) {
    const std::string good = "<?xml version='1.0' encoding='utf-8'?><P a='1'><b c='2'>x</b></P>";
    std::vector<std::string> documents = {
        "",
        " ",
        "text",
        "<",
        "</a>",
        "<a b='1' b='2'/>",
        "<a b='1/>",
        "<a><b></a></b>",
        "<a>" + std::string(1, '\0') + "</a>",
        // Nested beyond any stack, plainly and hidden from a simple count.
        Repeat("<a>", 100'000),
        Repeat("<a>", 257) + Repeat("</a>", 257),
        "<a>" + Repeat("<b c=\xEF\xBB\xBF\"/>\">", 100'000) + "</a>",
        "<a>" + Repeat("<b c=\xEF\xBF\xBE'/>'>", 100'000) + "</a>",
        "<a>" + Repeat("<b c= \xEF\xBF\xBF '/>'>", 100'000) + "</a>",
        "<a>" +
            Repeat(Repeat("<b>", 200) + "<?xml version=\">" + Repeat("</b>", 199) + "\"?>", 500),
        "<a>" + Repeat("<b c='>' d=\"'</b>\">", 100'000),
        "<a>" + Repeat("<!-- > --><b c=/ >", 100'000),
        "<a>" + Repeat("<b>&#x</b&#x41;>", 100'000),
        "<a>" + Repeat("<b>&#</b&#65;>", 100'000),
        "<a>" + Repeat("<b c='&#x' d='&#x41;>", 100'000),
        // More attributes than can be compared with each other.
        "<a" + Repeat(" b='1'", 1'000'000) + "/>",
    };
    // Twelve elements with 16,000 different attributes each. Comparing all pairs for duplicates
    // would take about 128 million steps for one element and 1.5 billion for all.
    std::string crowded = "<b";
    for (int i = 0; i < 16'000; ++i)
        crowded += " c" + std::to_string(i) + "=''";
    documents.push_back("<a>" + Repeat(crowded + "/>", 12) + "</a>");
    // Adds each shortened form of the good document, from the empty text to the one that lacks
    // just the final >.
    for (std::size_t length = 0; length < good.size(); ++length)
        documents.push_back(good.substr(0, length));

    for (const std::string& text : documents) {
        CXmlDataObject document("Preset");
        const bool isLoaded = Parse(document, text);
        EXPECT_FALSE(isLoaded) << text.substr(0, 80);
        // After a failed parse nothing can be written or found, until a good document is parsed
        // into the same object.
        EXPECT_FALSE(document.WriteInt("x", 1));
        EXPECT_FALSE(document.HasValue("x"));
        EXPECT_TRUE(Parse(document, good));
        EXPECT_EQ(1, IntOf(document, "a"));
    }
}

TEST(CXmlDataObject, ReadsReasonablyDeepDocuments) {
    CXmlDataObject document("Preset");
    // 256 levels are the most that is accepted; the test above has 257 refused.
    EXPECT_TRUE(Parse(document, Repeat("<a>", 256) + Repeat("</a>", 256)));
}

TEST(CXmlDataObject, ReadsLongListsInTime) {
    std::string text = "<list>";
    for (int i = 0; i < 50'000; ++i)
        text += "<item" + std::to_string(i) + " x='1'/>";
    CXmlDataObject document("Preset");
    ASSERT_TRUE(Parse(document, text + "</list>"));
    // Each item adds 1, so the sum tells whether all were found. Searching from the start for each
    // name would take about 1.25 billion steps.
    int sum = 0;
    CScript item([&](const IReadDataStream& stream) {
        sum += IntOf(stream, "x");
        return true;
    });
    for (int i = 0; i < 50'000; ++i)
        document.ReadObject(IndexedKey("item", i), item);
    EXPECT_EQ(50'000, sum);
}

TEST(CXmlDataObject, GivesUpOnAnEndlessListOfNumbersInTime) {
    CXmlDataObject document("Preset"), loaded("Preset");
    document.WriteInt("x", 1);
    EXPECT_TRUE(document.IsComplete());
    document.WriteObject("history", CScript([](IWriteDataStream& stream) {
                             // The results are ignored and the script returns true, so the loss
                             // has to show in IsComplete. What is left must still print and parse,
                             // with x intact.
                             for (int i = 0; i < 500'000; ++i)
                                 stream.WriteInt(IndexedKey("v", i), i);
                             return true;
                         }));
    EXPECT_FALSE(document.IsComplete());
    EXPECT_TRUE(Parse(loaded, PrintOf(document)));
    EXPECT_EQ(1, IntOf(loaded, "x"));
}

TEST(CXmlDataObject, CarriesAMemoryObject) {
    CMemDataObject source, target;
    source.WriteDouble("x", 0.1);
    source.WriteString("null", nullptr);
    source.WriteObject("o",
                       CScript([](IWriteDataStream& stream) { return stream.WriteInt("y", 2); }));
    CXmlDataObject document("Preset");
    EXPECT_TRUE(source.Serialize(document));
    EXPECT_TRUE(target.DeSerialize(document));
    double number = 0;
    // The double has passed through text, yet it is compared exactly.
    EXPECT_TRUE(target.ReadDouble("x", number) && number == 0.1);
    CScript nested([](const IReadDataStream& stream) { return IntOf(stream, "y") == 2; });
    EXPECT_TRUE(target.ReadObject("o", nested));
}

class XmlFiles : public ::testing::Test {
protected:
    std::string ReadFile() const {
        std::ostringstream text;
        text << std::ifstream(path).rdbuf();
        return text.str();
    }

    long CountFiles() const {
        // The braces make an end iterator, so this counts the entries of the folder itself and not
        // those of subfolders.
        return std::distance(std::filesystem::directory_iterator(folder), {});
    }

    // Has to stay before path, whose initializer uses it.
    const TemporaryFolder folder;
    const std::filesystem::path path = folder / "a.preset";
};

TEST_F(XmlFiles, AreWrittenAndLoaded) {
    CXmlDataObject document("Preset");
    document.WriteInt("x", 1);
    // A parser turns raw line breaks in an attribute into blanks, so both characters have to be
    // written as references. Unlike Print, the file form is also indented and broken into lines.
    document.WriteObject("o", CScript([](IWriteDataStream& stream) {
                             return stream.WriteString("text", "a\r\nb");
                         }));
    EXPECT_TRUE(document.WriteFile(path.c_str()));
    EXPECT_EQ(std::string(kDeclaration) +
                  "\n<Preset x=\"1\">\n    <o text=\"a&#x0D;&#x0A;b\" />\n</Preset>\n",
              ReadFile());
    // A count of 1 means that no temporary file stayed behind.
    EXPECT_EQ(1, CountFiles());

    CXmlDataObject loaded("Other");
    EXPECT_TRUE(loaded.LoadFile(path.c_str()));
    EXPECT_EQ(1, IntOf(loaded, "x"));

    // The cut falls right after the < that opens the inner element, so the root is never closed.
    std::filesystem::resize_file(path, 60);
    EXPECT_FALSE(loaded.LoadFile(path.c_str()));
    EXPECT_FALSE(loaded.LoadFile(folder.c_str()));
    EXPECT_FALSE(loaded.LoadFile((folder / "none").c_str()));
    // This link leads to a source without end, so loading must give up instead of reading until
    // the end of the file.
    std::filesystem::create_symlink("/dev/zero", folder / "endless");
    EXPECT_FALSE(loaded.LoadFile((folder / "endless").c_str()));
    // The failed loads left nothing in the object, and writing it must not replace a file with an
    // empty one.
    EXPECT_FALSE(loaded.WriteFile(path.c_str())) << "nothing to write";
}

TEST_F(XmlFiles, StayWhenTheyAreWriteProtected) {
    std::ofstream(path) << "old";
    // Renaming a new file over this one would need no right to write to it, just to the folder, so
    // the protection has to be respected explicitly.
    std::filesystem::permissions(path, std::filesystem::perms::owner_read);
    EXPECT_FALSE(CXmlDataObject("Preset").WriteFile(path.c_str()));
    EXPECT_EQ("old", ReadFile());
}

TEST_F(XmlFiles, LeaveOutWhatWouldKeepThemFromLoading) {
    // Counts down to 0 as the script calls itself, giving 300 nested objects, beyond the 256
    // levels that can be loaded. It is set again for each document, since a count that starts at 0
    // would go negative and miss its end.
    int levels = 300;
    const CScript deep(
        [&](IWriteDataStream& stream) { return --levels == 0 || stream.WriteObject("o", deep); });
    // Long names crowd an element as many short ones do, and take less time.
    const auto key = [](int i) { return "v" + std::to_string(i) + std::string(3200, 'x'); };
    const auto crowd = [&](int count) {
        // Copies count and key into the script, which is run after crowd has returned.
        return CScript([=](IWriteDataStream& stream) {
            bool isWritten = true;
            for (int i = 0; i < count; ++i)
                isWritten &= stream.WriteInt(key(i).c_str(), 1);
            return isWritten;
        });
    };
    const auto holds = [&](const CXmlDataObject& document, const char* name) {
        // Looks at the first value alone, which is enough to tell a kept object from one that was
        // left out.
        CScript reader(
            [&](const IReadDataStream& stream) { return IntOf(stream, key(0).c_str()) == 1; });
        return document.ReadObject(name, reader);
    };

    for (const bool isFile : {false, true}) {
        CXmlDataObject document("Preset"), loaded("Preset");
        levels = 300;
        EXPECT_TRUE(document.WriteObject("deep", deep));
        // Each of them fits, but not both.
        EXPECT_TRUE(document.WriteObject("larger", crowd(1400)));
        EXPECT_TRUE(document.WriteObject("large", crowd(1000)));
        // These can't be XML names, being empty or having a blank, a leading digit, markup or a
        // byte order mark. They are refused on writing, for values and objects alike.
        for (const char* name : {"", "no name", "3band", "a<b", "\xEF\xBB\xBFx"}) {
            EXPECT_FALSE(document.WriteInt(name, 1)) << name;
            EXPECT_FALSE(document.WriteObject(name, crowd(1))) << name;
        }
        document.WriteInt("x", 1);
        // The limits have to hold on both ways out, so the same document goes through text first
        // and through a file second.
        ASSERT_TRUE(isFile ? document.WriteFile(path.c_str()) && loaded.LoadFile(path.c_str())
                           : Parse(loaded, PrintOf(document)));
        EXPECT_EQ(1, IntOf(loaded, "x"));
        // The larger object was written first, yet it is the one left out.
        EXPECT_TRUE(holds(loaded, "large"));
        EXPECT_FALSE(holds(loaded, "larger"));
    }
}

/// Lets no file grow beyond a few bytes.
class CFullDisk {
public:
    // By default this signal ends the process. Ignored, it lets the write fail with an error that
    // the code under test can handle, so this comes before the limit is lowered.
    CFullDisk() : handler_(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &limit_);
        // Keeps the hard limit, because a process without privileges could not raise it again in
        // the destructor.
        const rlimit few{1000, limit_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &few);
    }
    ~CFullDisk() {
        // The limit goes back first, while the signal is still ignored.
        setrlimit(RLIMIT_FSIZE, &limit_);
        std::signal(SIGXFSZ, handler_);
    }

private:
    rlimit limit_;
    void (*handler_)(int);
};

TEST_F(XmlFiles, KeepTheOldOneWhenWritingFails) {
    CXmlDataObject document("Preset");
    EXPECT_TRUE(document.WriteFile(path.c_str()));
    const std::string old = ReadFile();
    // Far more than the 1000 bytes allowed below, so the write breaks off in the middle.
    document.WriteString("x", std::string(100'000, 'x').c_str());
    {
        // Lives in a block of its own so that the limit is lifted before the following checks and
        // writes.
        const CFullDisk full;
        EXPECT_FALSE(document.WriteFile(path.c_str()));
    }
    EXPECT_EQ(old, ReadFile());
    // The old file is the one entry: whatever was begun has been removed.
    EXPECT_EQ(1, CountFiles());
    std::filesystem::remove(path);

    EXPECT_FALSE(document.WriteFile((folder / "none" / "a.preset").c_str()));
    // A folder that is not empty takes the place of the file, so it can't be replaced. The write
    // must fail, keep it and again leave nothing beside it.
    std::filesystem::create_directories(path / "x");
    EXPECT_FALSE(document.WriteFile(path.c_str()));
    EXPECT_TRUE(std::filesystem::is_directory(path));
    EXPECT_EQ(1, CountFiles());
}

} // namespace
} // namespace Vantor::Serialization
