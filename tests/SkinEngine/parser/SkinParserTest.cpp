/*
 * Feeds small skin files to the parser and compares what its handlers receive, as a compact trace,
 * with the expected text. Reader owns the folder, log and parser and registers the handlers; the
 * SkinParser fixture adds a table-driven check and a check for refused files. Each parse writes
 * its text to skin.xml, clears trace and log, and runs the same parser again, so anything left
 * over from an earlier file shows up in the next. The last tests use template and definition
 * storage directly and run two parsers in parallel.
 */
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/preprocessor/CDefineParser.h"
#include "SkinEngine/parser/preprocessor/CTemplateParser.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "tests/SkinEngine/parser/SkinFolder.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <clocale>
#include <thread>

using namespace Vantor;
using namespace Vantor::AppEngine;
using Containers::CNamedAttributes;
using Containers::IConstNamedAttributes;

namespace {

/// A parser whose handlers write down what reaches them: <A v="1"><B/></A> gives "A1(B())".
/// What a LIST holds is recorded.
struct Reader {
    Reader() {
        parser.SetRootElement("SKIN");
        for (const char* tag : {"A", "B", "C"}) {
            parser.RegisterOpenHandler(tag, [this, tag](const IConstNamedAttributes& attributes) {
                trace += std::string(tag) + Core::OrEmpty(attributes.GetValue("v")) +
                         Core::OrEmpty(attributes.GetValue("w")) + "(";
                return !attributes.GetValue("fail");
            });
            // The comma operator appends the bracket and then returns true, so closing never
            // fails.
            parser.RegisterCloseHandler(tag, [this] { return trace += ")", true; });
        }
        parser.RegisterOpenHandler("LIST", [this](const IConstNamedAttributes& attributes) {
            parser.StartRecording(std::make_unique<CNamedAttributes>(attributes));
            return true;
        });
        // The public state is saved while the file is still being read, so that another parser can
        // replay the content with the variables and templates known at this point.
        parser.RegisterCloseHandler("LIST", [this] {
            content = parser.StopRecording(&contentAttributes);
            return parser.GetPublicState().Serialize(state);
        });
    }

    bool ParseText(const std::string& text) {
        trace.clear();
        log.Clear();
        return parser.ParseFile(folder.Write("skin.xml", text).c_str());
    }
    bool Parse(const std::string& body) { return ParseText("<SKIN>" + body + "</SKIN>"); }

    SkinFolder folder;
    CoreUtilities::CMemMessageLog log;
    CSkinParser parser{&log};
    std::string trace;
    std::unique_ptr<IParsedTemplate> content;
    std::unique_ptr<CNamedAttributes> contentAttributes;
    Serialization::CMemDataObject state;
};

struct SkinParser : testing::Test, Reader {
    // A case that names only body and trace expects a successful parse without errors or warnings.
    struct Case {
        std::string body;
        std::string trace;
        std::string faults = "";
        bool isParsed = true;
    };

    void Check(std::initializer_list<Case> cases) {
        // All cases run on one parser, in order, so each one also checks that variables, templates
        // and definitions of the previous case are gone.
        for (const Case& c : cases) {
            SCOPED_TRACE(c.body);
            EXPECT_EQ(Parse(c.body), c.isParsed);
            EXPECT_EQ(trace, c.trace);
            EXPECT_EQ(Faults(log), c.faults);
        }
    }

    // The fault need only occur somewhere in the log. Afterwards the same parser must read a good
    // file, which shows that the refused one left nothing open. Long texts are cut to keep failure
    // messages readable.
    void ExpectRefused(const std::string& text, const std::string& fault) {
        SCOPED_TRACE(text.substr(0, 200));
        EXPECT_FALSE(ParseText(text));
        EXPECT_NE(Faults(log).find(fault), std::string::npos) << Faults(log).substr(0, 500);
        EXPECT_TRUE(Parse("<A/>")) << Faults(log);
        EXPECT_EQ(trace, "A()");
    }
};

std::string Times(int count, const std::string& text) {
    std::string all;
    while (count-- > 0)
        all += text;
    return all;
}

CNamedAttributes Make(std::initializer_list<std::pair<const char*, const char*>> pairs) {
    CNamedAttributes attributes;
    for (const auto& [name, value] : pairs)
        attributes.SetValue(name, value);
    return attributes;
}

} // namespace

TEST_F(SkinParser, HandsElementsToTheirHandlers) {
    // An unknown element such as X is skipped, but its children still reach their handlers. An
    // open handler that returns false makes the parse fail without stopping it: B after the failed
    // A is still read, and A is still closed.
    Check({
        {"text<A v='1'><!-- c --><B/></A><X><C/></X>", "A1(B())C()"},
        {"<A fail=''/><B/>", "A()B()", "", false},
        {"<A v='é€𝄞&lt;'/>", "Aé€𝄞<()"},
        {"<SKIN><A/></SKIN>", "A()", "E: Invalid file: 'SKIN' is reserved for root element", false},
        {"<SCRIPT src='s'/>", "", "W: SCRIPT: current engine does not supports scripts."},
        {"<SCRIPT/>", "", "E: SCRIPT: missing mandatory src attribute.", false},
    });
    // The root has no handler of its own and is noted as skipped. That note is an information,
    // which Faults leaves out, so it does not appear in the cases above.
    EXPECT_STREQ(log.GetMessage(0).text, "Skipping 'SKIN': unknown tag");
    EXPECT_FALSE(ParseText("<MODEL/>"));
    EXPECT_EQ(Faults(log), "E: Invalid file: root element must be 'SKIN'");
    // From here no root name is required or reserved: MODEL may be the root and also stand inside
    // itself.
    parser.SetRootElement("");
    EXPECT_TRUE(ParseText("<MODEL><MODEL/></MODEL>"));

    // Reset drops the registered handlers, so A and B leave no trace although the parse succeeds.
    parser.Reset();
    EXPECT_TRUE(Parse("<A/><REPEAT count='2'><B/></REPEAT>"));
    EXPECT_EQ(trace, "");
    EXPECT_EQ(log.GetMessagesCount(), 4u);
}

TEST_F(SkinParser, SubstitutesVariables) {
    const std::string ab = "<VARIABLE id='a' value='1'/><VARIABLE id='b' value='2'/>";
    const auto formula = [](const std::string& text) {
        return "<VARIABLE id='f' formula='" + text + "'/><A v='$f$'/>";
    };
    // A closing dollar sign can open the next name: with a=1 and b=2, "$a$b$" gives "12", and in
    // "$c$a$" the unknown c stays as "$c" while a is still replaced. An invalid formula leaves its
    // variable undefined, so "$f$" stays in the text. A local variable ends with its enclosing
    // element, but with override it changes an outer variable of the same name for good, hence C3.
    Check({
        {ab + "<A v='x$a$y $a$$b$ $a$b$ $a$b $c$a$ 5$'/>", "Ax1y 12 12 1b $c1 5$()"},
        {"<A v='$a$ $_SYSTEM_TYPE_$ $_PROCESSOR_ARCHITECTURE_$'/>", "A$a$ Mac x64()"},
        {formula("2*3"), "A6()"},
        {formula("0*(0-1)"), "A0()"},
        {formula("1/3"), "A0.33333333333333331483()"},
        {formula("100000*100000"), "A10000000000()"},
        {formula("1/0"), "A$f$()", "E: f:'1/0' is an invalid formula.", false},
        {formula("2*"), "A$f$()", "E: f:'2*' is an invalid formula.", false},
        {"<VARIABLE id='e'/><A v='$e$'/>", "A()"},
        {"<VARIABLE/>", "", "E: mandatory id for VARIABLE attribute empty or missing", false},
        {ab + "<VARIABLE id='a' value='3'/><VARIABLE id='b' value='4' override='true'/>"
              "<A v='$a$$b$'/>",
         "A34()", "W: a variable already in use. New definition will overwrite previous one."},
        {"<A><LOCAL_VARIABLE id='l' value='1'/><B v='$l$'/></A><C v='$l$'/>", "A(B1())C$l$()"},
        {ab + "<A><LOCAL_VARIABLE id='a' value='3' override='true'/></A><C v='$a$'/>", "A()C3()"},
        {"<REPEAT count='2'><LOCAL_VARIABLE id='l' formula='$index$+5'/><A v='$l$'/></REPEAT>",
         "A5()A6()"},
    });
    // A variable set from outside lasts for one parse; the second case no longer finds it.
    parser.SetVariable("given", "7");
    Check({{"<A v='$given$'/>", "A7()"}, {"<A v='$given$'/>", "A$given$()"}});
}

TEST_F(SkinParser, AppliesDefinitions) {
    const std::string chain =
        "<DEFINE><X base_type='Y' v='1'/><Y base_type='A' v='2' w='y'/></DEFINE>";
    // Attributes are merged along the chain X, Y, A, and the nearest one wins: X gives v=1 over
    // Y's 2, while w comes from Y. A base_type on the element itself is ignored. Undefining X
    // inside an open X does not disturb its end tag. An invalid definition logs an error yet lets
    // the parse succeed, whereas redefining a handled element or using a circle makes it fail.
    Check({
        {chain + "<X><Y/></X><X v='3' base_type='B'/>", "A1y(A2y())A3y()"},
        {chain + "<UNDEFINE><X/></UNDEFINE><X/><Y/>", "A2y()"},
        {chain + "<X><UNDEFINE><X/></UNDEFINE></X>", "A1y()"},
        {"<DEFINE><A base_type='B'/></DEFINE><A/>", "A()",
         "E: A: you cannot redefine reserved elements. Please choose another name for your "
         "definition",
         false},
        {"<DEFINE><X base_type='X'/></DEFINE>", "",
         "E: X: base_type cannot be the same as the defined element name."},
        {chain + "<DEFINE><X/></DEFINE><X/>", "",
         "E: X: invalid definition, the mandatory 'base_type' attribute is not defined|W: X: this "
         "element has already been defined. The new definition overrides the previous one."},
        {"<DEFINE><X base_type='Y'/><Y base_type='X'/></DEFINE><X/><A/>", "A()",
         "E: X: the base types of this definition form a circle.", false},
    });
}

TEST_F(SkinParser, ReplaysTemplates) {
    // The B inside TEMPLATE_INNER_CONTENT never appears: the caller's content takes that place,
    // and with no content the place stays empty. The default p='1' applies unless the caller
    // passes p, and the template's own id is no variable, so "$id$" stays when the caller gives
    // none.
    const std::string wrap = "<TEMPLATE id='K' p='1'><A v='$p$'><B/><TEMPLATE_INNER_CONTENT><B/>"
                             "</TEMPLATE_INNER_CONTENT><C v='$p$$id$'/></A></TEMPLATE>";
    // A template without a place for content puts the caller's content after its own. Content is
    // evaluated where it is replayed, so it sees the index of a surrounding REPEAT. The last case
    // recurses on purpose: n runs 3, 2, 1, and at 0 the count "$n$>0" is 0 and ends it.
    Check({
        {wrap + "<K p='2' id='i'><A/></K><K/>", "A2(B()A()C2i())A1(B()C1$id$())"},
        {wrap + "<TEMPLATE id='L'><K><TEMPLATE_INNER_CONTENT/></K></TEMPLATE><L><A/></L>",
         "A1(B()A()C1$id$())"},
        {"<TEMPLATE id='K'><A/></TEMPLATE><K><B/></K>", "A()B()"},
        {"<VARIABLE id='p' value='v'/><TEMPLATE id='K'><A v='$p$'/></TEMPLATE><K/><K p='t'/>",
         "Av()At()"},
        {"<TEMPLATE id='K'><REPEAT count='2'><TEMPLATE_INNER_CONTENT/></REPEAT></TEMPLATE>"
         "<K><A v='$index$'/></K>",
         "A0()A1()"},
        {"<TEMPLATE id='K'><TEMPLATE id='L'><A><TEMPLATE_INNER_CONTENT/></A></TEMPLATE></TEMPLATE>"
         "<K/><L><B/></L><K/>",
         "A(B())", "E: 'L': template already defined.", false},
        {"<TEMPLATE><A/><TEMPLATE id='K'/></TEMPLATE><B/>", "B()",
         "E: id attribute missing in template definition.", false},
        {"<TEMPLATE id='K'><TEMPLATE_INNER_CONTENT/><TEMPLATE_INNER_CONTENT/></TEMPLATE>", "",
         "W: TEMPLATE_INNER_CONTENT: cannot be used multiple times within a TEMPLATE"},
        {"<TEMPLATE id='K'><LOCAL_VARIABLE id='m' formula='$n$-1' override='true'/>"
         "<REPEAT count='$n$>0'><A v='$n$'/><K n='$m$'/></REPEAT></TEMPLATE><K n='3'/>",
         "A3()A2()A1()"},
    });
}

TEST_F(SkinParser, EndTagsFollowTheirStartTags) {
    // What a start tag meant is remembered until its end tag, even if the name changes meaning in
    // between. In the last case the open A closes through its handler, and only the following A is
    // the template that yields B. A template named TEMPLATE does not replace the built-in element.
    Check({
        {"<TEMPLATE id='K'><A><TEMPLATE_INNER_CONTENT/></A></TEMPLATE>"
         "<K><DEFINE><K base_type='B'/></DEFINE><C/></K>",
         "A(C())"},
        {"<TEMPLATE id='TEMPLATE'><A/></TEMPLATE><B/>", "B()"},
        {"<A><TEMPLATE id='A'><B/></TEMPLATE></A><A/>", "A()B()"},
    });
}

TEST_F(SkinParser, Repeats) {
    const auto repeat = [](const std::string& attributes) {
        return "<REPEAT " + attributes + "><A v='$index$'/></REPEAT>";
    };
    // A count of 2.9 gives two rounds, and an absent or negative one gives none without a fault.
    // The index may pass 2147483647. A trailing semicolon in index_list adds a round with an empty
    // index. An invalid start is reported with its line and counts as 0. In the nested case i is 0
    // and then 1, so the inner loop runs once and then twice.
    Check({
        {repeat("count='3' start='1'"), "A1()A2()A3()"},
        {repeat("count='2.9' start='2147483647'"), "A2147483647()A2147483648()"},
        {repeat("") + repeat("count='-1'"), ""},
        {repeat("index_list='a;b;'"), "Aa()Ab()A()"},
        {repeat("index_list='x' count='5'"), "Ax()",
         "W: REPEAT: index_list attribute overrides count attribute"},
        {"\n" + repeat("count='1' start='3x'"), "A0()", "E: Line 2:'3x' is an invalid formula.",
         false},
        {"<REPEAT count='2' index_name='i'><REPEAT count='$i$+1'><A v='$i$' w='$index$'/></REPEAT>"
         "</REPEAT>",
         "A00()A10()A11()"},
    });
}

TEST_F(SkinParser, IncludesFilesBelowTheRootFolder) {
    folder.Write("b.xml", "<PART><B v='$v$'/></PART>");
    folder.Write("sub/a.xml", "<A><VARIABLE id='v' value='1'/><INCLUDE file='b.xml'/></A>");
    const std::string once = "<INCLUDE_ONCE file='b.xml'/>";
    // Paths start at the folder of the main file, even in an include from sub/a.xml, and a
    // backslash or a leading slash is accepted. Variables set in an included file remain
    // afterwards, hence C1. INCLUDE_ONCE reads b.xml a single time, but a plain INCLUDE reads it
    // again.
    Check({
        {"<INCLUDE file='sub\\a.xml'/><C v='$v$'/>", "A(B1())C1()"},
        {once + once + "<INCLUDE file='/b.xml'/>", "B$v$()B$v$()"},
        {"<INCLUDE file='no.xml'/><A/>", "A()",
         "E: " + folder.string() + "/no.xml: file does not exist", false},
    });

    // The file breaks off inside an open A and two open templates. A must still be closed and the
    // recording ended, or C in the including file would be recorded instead of handled.
    folder.Write("sub/cut.xml", "<A>\n<TEMPLATE id='K'><TEMPLATE id='L'>\n<<");
    EXPECT_FALSE(Parse("<B><INCLUDE file='sub/cut.xml'/><C/></B>"));
    EXPECT_EQ(trace, "B(A()C())");
    EXPECT_TRUE(Faults(log).starts_with("E: Fatal error line 3: ")) << Faults(log);
    EXPECT_TRUE(Faults(log).ends_with(" (sub/cut.xml)"));
}

TEST_F(SkinParser, RecordedContentIsReplayedByAnotherParser) {
    folder.Write("b.xml", "<B/>");
    EXPECT_TRUE(Parse("<VARIABLE id='v' value='1'/><TEMPLATE id='K'><C/></TEMPLATE><LIST id='l'>"
                      "<A v='$v$' w='$item$'><K/></A><INCLUDE file='b.xml'/></LIST><C/>"));
    // Content of the LIST is only recorded, so C alone reaches a handler during the parse.
    EXPECT_EQ(trace, "C()");
    EXPECT_STREQ(contentAttributes->GetValue("id"), "l");

    Reader item;
    item.parser.SetRootElement("");
    EXPECT_TRUE(item.parser.GetPublicState().DeSerialize(state));
    EXPECT_FALSE(content->Instantiate(Make({{"item", "x"}}), &item.parser));
    // The item parser never read the file: v and the template K come from the saved state, and
    // only item is passed at replay.
    EXPECT_EQ(item.trace, "A1x(C())B()");

    // Without a recording under way the result is null, and the attributes of the previous
    // recording are reset as well.
    EXPECT_FALSE(parser.StopRecording(&contentAttributes));
    EXPECT_FALSE(contentAttributes);
}

// X resolves to an element without a name. Inside recorded content it must not be mistaken for the
// end of A or of REPEAT, so both rounds have to come out whole.
TEST_F(SkinParser, AnElementWithoutANameIsNoMarker) {
    Parse("<DEFINE><X base_type=''/></DEFINE>"
          "<LIST><REPEAT count='2'><A><X/></A></REPEAT></LIST>");
    parser.SetRootElement("");
    content->Instantiate(Make({}), &parser);
    EXPECT_EQ(trace, "A()A()");
}

TEST_F(SkinParser, RecursionsEndInOneMessage) {
    // Each K calls itself twice, so cutting off only the deepest call would still leave an
    // exponential number of others. Exactly 256 A show that the entire recursion is dropped at the
    // limit, with one message, before B is read.
    const std::string recursion =
        "W: Recursion detected: 'K has been recursively instantiated more than 256 times.";
    Check({
        {"<TEMPLATE id='K'><A/><K/><K/></TEMPLATE><K/><B/>", Times(256, "A()") + "B()", recursion,
         false},
        {"<TEMPLATE id='K'><TEMPLATE_INNER_CONTENT/><K/><K/></TEMPLATE><K/><B/>", "B()", recursion,
         false},
    });
    const std::string self =
        folder.Write("self.xml", "<X>" + Times(2, "<INCLUDE file='self.xml'/>") + "</X>");
    Check({{"<INCLUDE file='self.xml'/><B/>", "B()",
            "E: " + self + ": files include each other too deeply.", false}});
}

TEST_F(SkinParser, GivesUpOnFilesThatExpandWithoutMeasure) {
    const auto skin = [](const std::string& body) { return "<SKIN>" + body + "</SKIN>"; };
    // Rounds count even when the body is empty. 4294967297 is 2^32+1 and would become a harmless 1
    // if cut to 32 bits; 10^300 fits no integer type.
    for (const char* count : {"2000000000", "4294967297", "10^300"})
        ExpectRefused(skin("<REPEAT count='" + std::string(count) + "'/>"), "too much content");
    // Each round makes the value 100 times longer, which would reach 100^9 characters after nine
    // rounds. In the next case p doubles with each recursion.
    ExpectRefused(skin("<VARIABLE id='a' value='x'/><REPEAT count='9'><VARIABLE id='a' value='" +
                       Times(100, "$a$") + "' override='true'/></REPEAT>"),
                  "too long");
    ExpectRefused(skin("<TEMPLATE id='K' p='x'><K p='$p$$p$'/></TEMPLATE><K/>"), "too long");
    ExpectRefused(skin(Times(3000, "<A>") + Times(3000, "</A>")), "nested too deeply");

    // Template Ti calls T(i+1) the given number of times. All names differ, so the limit on
    // recursion of a single template does not apply: 2100 in a row test the depth, and 20 levels
    // of ten calls test the total amount.
    const auto templates = [](int count, int calls) {
        std::string text;
        for (int i = 0; i < count; ++i)
            text += "<TEMPLATE id='T" + std::to_string(i) + "'>" +
                    Times(calls, "<T" + std::to_string(i + 1) + "/>") + "</TEMPLATE>";
        return text + "<T0/>";
    };
    ExpectRefused(skin(templates(2100, 1)), "nested too deeply");
    // The lower limit stays in force for the remaining checks. Three nested loops of 100 make a
    // million rounds, and even plain blanks count towards it.
    parser.SetExpansionLimit(2000);
    ExpectRefused(skin(templates(20, 10)), "too much content");
    ExpectRefused(skin(Times(3, "<REPEAT count='100'>") + Times(3, "</REPEAT>")),
                  "too much content");
    ExpectRefused(skin(std::string(1 << 20, ' ')), "too much content");
}

TEST_F(SkinParser, AGoodFileLoadsAfterOneThatBreaksOff) {
    const std::string wrap = "<TEMPLATE id='K'><A><TEMPLATE_INNER_CONTENT/></A></TEMPLATE>";
    // Each text stops while something is open: a recording, a definition block, a template, a
    // loop, a local variable or a quoted value. The good file that follows must not be swallowed
    // by it.
    for (const char* open : {"<LIST><A>", "<DEFINE>", "<UNDEFINE>", "<TEMPLATE id='L'><B>",
                             "<REPEAT count='1'>", "<K><LOCAL_VARIABLE id='l'/>", "<A v='"})
        ExpectRefused("<SKIN>" + wrap + open, "E: Fatal error line 1: ");
    ExpectRefused("", "E: Fatal error line 1: ");
}

TEST_F(SkinParser, ReadsPlainEntitiesAndNothingOutsideTheFile) {
    const auto with = [](const std::string& declarations, const std::string& body) {
        return "<!DOCTYPE SKIN [" + declarations + "]><SKIN>" + body + "</SKIN>";
    };
    EXPECT_TRUE(ParseText(with("<!ENTITY a '1'><!ENTITY b '&a;&amp;2'>", "<A v='&b;'/>")));
    EXPECT_EQ(trace, "A1&2()");

    std::string bomb = "<!ENTITY e0 'x'>";
    // Each entity holds ten of the one before, so e11 stands for 10^11 characters. It is used in
    // an attribute default, not in the body.
    for (int i = 1; i < 12; ++i)
        bomb += "<!ENTITY e" + std::to_string(i) + " '" +
                Times(10, "&e" + std::to_string(i - 1) + ";") + "'>";
    ExpectRefused(with(bomb + "<!ATTLIST A v CDATA '&e11;'>", "<A/>"), "too large");
    // No nesting here: 20000 references to 50000 characters make 10^9, so the total has to be
    // limited and not just the depth.
    ExpectRefused(with("<!ENTITY e '" + std::string(50000, 'x') + "'>",
                       "<A v='" + Times(20000, "&e;") + "'/>"),
                  "too large");

    ExpectRefused("<?xml version='1.0' encoding='UTF-7'?>" +
                      with("<!ENTITY e '" + std::string(50000, 'x') + "'>",
                           "<A v='" + Times(20000, "+ACY-e;") + "'/>"),
                  "Fatal error");

    const std::string secret = folder.Write("secret.xml", "<B/>");
    ParseText(with("<!ENTITY s SYSTEM '" + secret + "'>", "&s;"));
    // If the external entity were read, its B would show up in the trace.
    EXPECT_EQ(trace, "");
    // Opening a pipe that nobody writes to would never return.
    const std::string pipe = folder / "pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    // The external declarations are never opened, and the file itself is still valid. An INCLUDE
    // of the pipe is reported as a file that does not exist.
    EXPECT_TRUE(ParseText("<!DOCTYPE SKIN SYSTEM '" + pipe + "'><SKIN/>"));
    ExpectRefused("<SKIN><INCLUDE file='pipe'/></SKIN>", "file does not exist");
}

TEST_F(SkinParser, ReadsOnlyAFewDeclarationsOfAttributes) {
    const auto declaring = [](int count) {
        std::string text = "<!DOCTYPE SKIN [<!ATTLIST A v CDATA '1'>";
        // Starts at 1 because v is the first declaration, so count is the total: 64 are accepted,
        // 65 refused. The declared default of v reaches the handler as "A1()".
        for (int i = 1; i < count; ++i)
            text += "<!ATTLIST A a" + std::to_string(i) + " CDATA ''>";
        return text + "]><SKIN><A/></SKIN>";
    };
    EXPECT_TRUE(ParseText(declaring(64)));
    EXPECT_EQ(trace, "A1()");
    ExpectRefused(declaring(65), "too many attributes are declared");
}

TEST_F(SkinParser, LeavesTheLocaleAlone) {
    // Copied at once, since a later setlocale call may overwrite the returned text. The locale
    // belongs to the whole process, so it is put back after the parse.
    const std::string before = std::setlocale(LC_ALL, nullptr);
    ASSERT_TRUE(std::setlocale(LC_ALL, "C.UTF-8"));
    std::string during;
    parser.RegisterCloseHandler("A",
                                [&] { return during = std::setlocale(LC_ALL, nullptr), true; });
    Parse("<A/>");
    std::setlocale(LC_ALL, before.c_str());
    EXPECT_EQ(during, "C.UTF-8");
}

TEST_F(SkinParser, FindsPicturesByTheirNames) {
    for (const char* name : {"knob.png", "knob_pushed.png", "knob_mask.png"})
        folder.Write(name, "");
    const auto name = [&](const CSkinParser::Path& path) {
        return path ? std::string(*path).substr(folder.string().size() + 1) : "none";
    };
    parser.RegisterOpenHandler("A", [&](const IConstNamedAttributes& a) {
        // The lookup tries the attribute image_pushed first, then a file with that suffix next to
        // knob.png, and then falls back on knob.png itself. An explicit image_off wins even though
        // gone.png does not exist.
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image", "_pushed"})), "knob_pushed.png");
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image", "_hover"})), "knob.png");
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image", "_off"})), "gone.png");
        // With a second list the first suffix that has a file is taken, and there is no fallback
        // on the plain picture, as "none" shows next. GetFileAttribute builds its name without
        // looking for the file.
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image", "_pushed"}, {"_mouse", "_mask"})),
                  "knob_mask.png");
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image"}, {"_other"})), "none");
        EXPECT_EQ(name(parser.GetFileAttribute(a, "image", "_x", "_y")), "knob_y.png");
        EXPECT_EQ(name(parser.GetFileAttribute(a, "cursor")), "none");

        // Lookups are cached: the new file stays unnoticed until the cache is cleared.
        folder.Write("knob_hover.png", "");
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image", "_hover"})), "knob.png");
        parser.ClearFileCache();
        EXPECT_EQ(name(parser.FindFileAttribute(a, {"image", "_hover"})), "knob_hover.png");
        return true;
    });
    Parse("<A image='knob.png' image_off='gone.png'/>");
    // The handler above replaced the one that writes "A(", so only the closing bracket is left; it
    // proves that the element was reached.
    EXPECT_EQ(trace, ")");
}

TEST_F(SkinParser, TemplatesAndDefinitionsCanBeStored) {
    CTemplateParser recorder(nullptr, nullptr, nullptr), copy(nullptr, nullptr, nullptr);
    // The template is stored while it and both its elements are still open. B was started before A
    // ended, so it is replayed as a child of A, with the default of p kept.
    recorder.BeginTemplate(Make({{"id", "K"}, {"p", "1"}}));
    recorder.RecordStartElement("A", Make({{"v", "$p$"}}));
    recorder.RecordStartElement("B", Make({}));
    Serialization::CMemDataObject templates, definitions;
    ASSERT_TRUE(recorder.GetTemplatesMap().Serialize(templates));
    ASSERT_TRUE(copy.GetTemplatesMap().DeSerialize(templates));
    parser.SetRootElement("");
    copy.GetTemplatesMap().Find("K")->Instantiate(Make({}), &parser);
    EXPECT_EQ(trace, "A1(B())");

    CDefineParser written(nullptr), read(nullptr);
    written.Define("X", Make({{"base_type", "A"}}));
    ASSERT_TRUE(written.Serialize(definitions));
    ASSERT_TRUE(read.DeSerialize(definitions));
    EXPECT_STREQ(read.GetBaseType("X"), "A");
}

TEST(TemplateNode, TellsOfAChildThatCannotBeWritten) {
    struct CUnwritable : CTemplateNode {
        bool Serialize(Serialization::IWriteDataStream&) const override { return false; }
    };
    CTemplateNode node;
    // A failure in a child must reach the caller, or a partly written tree would pass as complete.
    node.AddChild(std::make_unique<CUnwritable>());
    Serialization::CXmlDataObject stream("node");
    EXPECT_FALSE(node.Serialize(stream));
}

TEST(SkinParserThreads, TwoThreadsParseAtOnce) {
    // Each thread has its own Reader, so only state shared between parsers could make them disturb
    // each other. The formula in count brings the evaluator into play too.
    const auto parse = [] {
        Reader reader;
        for (int i = 0; i < 20; ++i) {
            EXPECT_TRUE(reader.Parse("<REPEAT count='1+1'><A v='$index$'/></REPEAT>"));
            EXPECT_EQ(reader.trace, "A0()A1()");
        }
    };
    // The destructors join both threads, so all their expectations have run before the test ends.
    const std::jthread first(parse), second(parse);
}
