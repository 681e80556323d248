/*
 * Checks that a host can close an editor or a whole instance from another thread while the main
 * thread sits in a menu, dialog or call to the host. StartClosing takes the lock on a second
 * thread and closes there, and the host's reaction needs the same lock, so any waiting in the
 * wrong direction ends in a deadlock. A second instance, idled, stays open throughout: its idle
 * call drives the editor under test, and its window must be the last one left.
 */
#include "datamodel/Objects/captured/IAction.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/plugin_gui/EditorFixture.h"

#include <gmock/gmock.h>

#include <future>

namespace Vantor::Audio::Plugin {
namespace {

using VSTHost::CHostCall;

/// A host with a lock for the instance, which it holds while it closes the editor or the effect on
/// a thread of its own, and needs to answer a call.
class ClosingThreads : public EditorTest {
protected:
    void Open() {
        plugin = std::make_unique<CEditedPlugin>();
        plugin->Open();
        // From here on a call to the host blocks for as long as the closing thread holds the lock.
        plugin->host.SetReaction([this](const CHostCall&) { const std::scoped_lock lock(mutex_); });
    }

    /// Returns when that thread has the lock.
    void StartClosing(VstInt32 opcode) {
        std::promise<void> locked;
        const std::future<void> isLocked = locked.get_future();
        // The promise and the opcode are held by the thread's own function, because StartClosing
        // returns while that function is still running and its locals are gone by then.
        closing = std::async(std::launch::async, [&, opcode, locked = std::move(locked)]() mutable {
            const std::scoped_lock lock(mutex_);
            locked.set_value();
            opcode == effClose ? plugin.reset() : plugin->Close();
        });
        isLocked.wait();
    }

    /// The idle call of any instance drives all editors.
    void Idle() { idled.host.Dispatch(effEditIdle); }

    void ExpectClosed() {
        // Waits on the main thread, so closing may not depend on this thread's run loop any more.
        // An exception from the closing thread comes out here as well.
        closing.get();
        EXPECT_THAT(NSApplication::sharedApplication()->Windows(),
                    testing::ElementsAre(idled.GetWindow()));
    }

    void SetUp() override { idled.Open(); }

private:
    // Recursive because closing may itself call the host, whose reaction takes the lock again on
    // the same thread.
    std::recursive_mutex mutex_;

protected:
    CEditedPlugin idled;
    std::unique_ptr<CEditedPlugin> plugin;
    // Declared last so that it is destroyed first: the future of std::async waits for its thread,
    // which still uses the plugin and the mutex.
    std::future<void> closing;
};

TEST_F(ClosingThreads, WaitForNoMenuOrDialog) {
    // With this file the about action opens a box of its own instead of a plain message.
    Write(home / "about.xml", R"(<SKIN width="50" height="50"/>)");
    for (const VstInt32 opcode : {effEditClose, effClose}) {
        for (const char* action : {"OpenMenu", "LoadPreset", "DisplayAbout"}) {
            SCOPED_TRACE(action);
            Open();
            // Runs inside the modal loop, so the thread starts to close while the menu or dialog
            // is on the screen.
            platform::testing::AnswerNextModalRun([&] { StartClosing(opcode); });
            plugin->Find<DataModel::Objects::IConstAction>(action).Execute();
            Idle();
            ExpectClosed();
        }
    }
}

TEST_F(ClosingThreads, WaitForNoPanelAboveTheSettings) {
    Open();
    platform::testing::AnswerNextMenu({"Global Settings..."});
    platform::testing::AnswerNextAlert("Browse...");
    platform::testing::AnswerNextModalRun([&] { StartClosing(effEditClose); });
    plugin->Find<DataModel::Objects::IConstAction>("OpenMenu").Execute();
    // The future is invalid until StartClosing has assigned it. Menu, settings and file panel come
    // one after the other, so idling goes on until the innermost of them is reached.
    while (!closing.valid())
        Idle();
    ExpectClosed();
}

TEST_F(ClosingThreads, AnswerNoQuestionOfASkin) {
    WriteSkin("factory.xml", kFactoryWidth, R"(<ACTION id="ask" type="DisplayMessageBox"
        button0="A" button1="B" close_button="button1" timeout="60" result_param_id="page"/>)");
    Open();
    // Sets a page of its own before the state is kept. The question would write its result there,
    // so the comparison at the end shows that closing did not count as an answer, not even as the
    // close button.
    plugin->Set("page", 3);
    const std::string state = plugin->host.GetChunk();
    platform::testing::AnswerNextModalRun([&] { StartClosing(effEditClose); });
    CFRunLoopGetCurrent()->Post(
        [&] { plugin->Find<DataModel::Objects::IConstAction>("ask").Execute(); });
    Idle();
    ExpectClosed();
    EXPECT_EQ(plugin->host.GetChunk(), state);
}

TEST_F(ClosingThreads, WaitForNoneOfTheQuestionsAboutABrokenSkin) {
    // The document is cut off, so opening the editor leads to questions at once. The fixture's
    // Open is left out here because closing has to start before opening has returned.
    Write(home / "factory.xml", "<SKIN");
    plugin = std::make_unique<CEditedPlugin>();
    platform::testing::AnswerNextModalRun([&] { StartClosing(effEditClose); });
    plugin->Open();
    ExpectClosed();

    // Later questions are asked again.
    platform::testing::AnswerNextAlert("OK");
    ReadNextMessage();
    platform::testing::AnswerNextPanel(WriteSkin("other.xml", 200));
    plugin->Open();
    EXPECT_EQ(plugin->GetWidth(), 200);
}

TEST_F(ClosingThreads, LetAnEditorFinishItsCallToTheHost) {
    Open();
    CFRunLoopGetCurrent()->Post([&] {
        // The closing thread has the lock by now, so the capture's call to the host must wait for
        // it. Both can finish only if closing does not wait for this call in turn.
        StartClosing(effEditClose);
        auto& param = plugin->Find<DataModel::Objects::ICaptureParam>("dsp.input0");
        param.BeginCapture();
        param.EndCapture();
    });
    Idle();
    ExpectClosed();
}

TEST_F(ClosingThreads, LeaveDialogsAloneWhenTheEditorIsClosedAlready) {
    Open();
    plugin->Close();
    platform::testing::AnswerNextModalRun([&] {
        // The order matters: effClose resets the pointer that effEditClose still needs. The dialog
        // belongs to the other instance and must outlast both.
        for (const VstInt32 opcode : {effEditClose, effClose}) {
            StartClosing(opcode);
            closing.get();
        }
        platform::testing::Turn();
        NSWindow* const panel = NSApplication::sharedApplication()->keyWindow();
        ASSERT_TRUE(NSApplication::sharedApplication()->IsModal(panel));
        platform::testing::Type(panel, "\x1B");
    });
    idled.Find<DataModel::Objects::IConstAction>("LoadPreset").Execute();
    Idle();
    // Would fail if the function for the dialog had never run.
    EXPECT_FALSE(plugin);
}

} // namespace
} // namespace Vantor::Audio::Plugin
