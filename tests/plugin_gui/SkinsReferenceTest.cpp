#include "SkinEngine/model/factory/CModelElement.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "gui/system/SystemServices.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/plugin_gui/EditorFixture.h"

// docs/skins.md is true to the editor.
namespace Vantor::Audio::Plugin {
namespace {

class SkinsReference : public EditorTest {
protected:
    std::vector<std::string> GetExamples() const {
        const std::string opening = "```xml\n";
        std::vector<std::string> examples;
        for (std::size_t at = 0; (at = text.find(opening, at)) != std::string::npos;) {
            at += opening.size();
            examples.push_back(text.substr(at, text.find("```", at) - at));
        }
        return examples;
    }

    bool Mentions(const char* tag) const {
        return text.find('`' + std::string(tag) + '`') != std::string::npos ||
               text.find("`<" + std::string(tag) + ' ') != std::string::npos;
    }

    /// Closes each dialog that comes up, which would wait for a user otherwise.
    void FailOnDialogs() {
        platform::testing::AnswerNextModalRun([this] {
            NSApplication::sharedApplication()->stopModalWithCode(0);
            if (isOver) return;
            ADD_FAILURE() << "the editor has something to say";
            FailOnDialogs();
        });
    }
    void UseUpTheLastAnswer() {
        isOver = true;
        GUI::ShowInfoMessage(nullptr, "", "");
    }

    bool isOver = false;
    const std::string text = Read("../docs/skins.md");
};

TEST_F(SkinsReference, ItsExamplesLoadWithoutAMessage) {
    const std::vector<std::string> examples = GetExamples();
    ASSERT_FALSE(examples.empty());
    FailOnDialogs();
    for (const std::string& example : examples) {
        // This editor hosts nothing: LoadActionTest.cpp tries that one.
        if (example.find("load_plugin_action") != std::string::npos) continue;
        SCOPED_TRACE(example);
        Write(home / "factory.xml", example);
        CEditedPlugin plugin;
        plugin.Open();
        plugin.Wait();
        EXPECT_EQ(plugin.editor.loads, 1);
    }
    UseUpTheLastAnswer();
}

TEST_F(SkinsReference, ItNamesEveryElement) {
    using namespace AppEngine;
    for (const auto& family :
         {GetObjectElements(), GetLinkElements(), GetActionElements(), GetCollectionElements()})
        for (const CElementKind& kind : family)
            EXPECT_TRUE(Mentions(kind.tag)) << kind.tag;
    for (const CElementType& type : GetElementTypes())
        EXPECT_TRUE(Mentions(type.tag)) << type.tag;
}

} // namespace
} // namespace Vantor::Audio::Plugin
