/*
 * Tests how the plugin's editor reports its size to the host and moves its view between windows.
 * CSkinGUI stands in for the skin: it creates a native view when first opened, knows its size from
 * then on and announces changes. The fixture hands it to the plugin through testProduct, then
 * opens, closes and measures the editor with host opcodes and filters the host's calls for
 * audioMasterSizeWindow.
 */
#include "plugin/vst/VSTPlugEditor.h"

#include "gui/osx/SendMessage.h"
#include "platform/appkit/testing/Testing.h"
#include "tests/plugin/TestProduct.h"

#include <gmock/gmock.h>

namespace Vantor::Audio::Plugin {
namespace {

using GUI::SendMessage;
using testing::ElementsAre;
using testing::IsEmpty;
using VSTHost::CHostCall;

bool staysInPlace = false;

void SetShouldNotMoveWhileResize(id, SEL, BOOL stays) {
    staysInPlace = stays;
}

/// A view as the editor's are: it keeps its place when it is asked to.
id CreateSkinView() {
    // A class name can be registered with the Objective-C runtime just once per process, so the
    // class is made at the first call and kept.
    static const Class viewClass = [] {
        const Class made = objc_allocateClassPair(objc_getClass("NSView"), "0x1TestSkinView", 0);
        class_addMethod(made, sel_registerName("mvxExtSetShouldNotMoveWhileResize:"),
                        reinterpret_cast<IMP>(SetShouldNotMoveWhileResize), "v@:c");
        objc_registerClassPair(made);
        return made;
    }();
    return SendMessage<id>(class_createInstance(viewClass, 0), "init");
}

/// Knows its size once a skin is loaded, and moves between the views it is opened in.
class CSkinGUI : public CTestGUI {
public:
    ~CSkinGUI() override { CSkinGUI::Close(); }

    // An existing view is only added to the new parent, which takes it out of the old one. That
    // keeps skinsLoaded at 1 while the editor moves.
    bool Open(id parent) override {
        if (!view_) {
            view_ = CreateSkinView();
            ++skinsLoaded;
            SetSize({640, 480});
        }
        SendMessage(parent, "addSubview:", view_);
        return true;
    }
    // Messages to nil do nothing in Objective-C, so the destructor can call this again after the
    // editor was closed.
    void Close() override {
        SendMessage(view_, "removeFromSuperview");
        SendMessage(view_, "release");
        view_ = nil;
    }
    Core::C2DSize GetSize() const override { return size_; }
    id GetNativeHandle() const override { return view_; }
    Core::IEventProvider& GetSizeChangedEvent() const override { return sizeChangedEvent_; }

    void SetSize(Core::C2DSize size) {
        size_ = size;
        sizeChangedEvent_.Notify();
    }
    id GetParent() const { return SendMessage<id>(view_, "superview"); }

    int skinsLoaded = 0;

private:
    id view_ = nil;
    Core::C2DSize size_;
    mutable Core::CEventProvider sizeChangedEvent_;
};

class VSTPlugEditorTest : public CPluginTest {
protected:
    // Fills testProduct just before the entry function runs, since creating the effect takes the
    // filter and the GUI from there. The plugin owns the GUI from then on.
    static VSTHost::CHostedEffect::EntryFunction Prepare(CSkinGUI* gui) {
        platform::testing::UseNoScreen();
        testProduct = {std::make_unique<CTestFilter>(), std::unique_ptr<CTestGUI>(gui)};
        return VSTPluginMain;
    }

    std::vector<CHostCall> TakeSizes() {
        std::vector<CHostCall> calls = host_.TakeCalls();
        std::erase_if(calls, [](auto& call) { return call.opcode != audioMasterSizeWindow; });
        return calls;
    }

    // Must stay above host_, whose initialiser already passes it on. It is a reference because the
    // plugin deletes the object.
    CSkinGUI& gui_ = *new CSkinGUI;
    VSTHost::CHostedEffect host_{Prepare(&gui_)};
};

TEST_F(VSTPlugEditorTest, TellsItsSizeBeforeTheHostHasAWindow) {
    EXPECT_TRUE(host_.GetEffect().flags & effFlagsHasEditor);
    ERect* rect = nullptr;
    // The size is known once a skin is loaded, so this question alone makes the editor load it in
    // a hidden parent. The rectangle belongs to the plugin.
    ASSERT_TRUE(host_.Dispatch(effEditGetRect, 0, 0, &rect));
    EXPECT_EQ(rect->right - rect->left, 640);
    EXPECT_EQ(rect->bottom - rect->top, 480);
    const id hidden = gui_.GetParent();

    // The address of the fixture serves as the window handle.
    ASSERT_TRUE(host_.Dispatch(effEditOpen, 0, 0, this));
    EXPECT_NE(gui_.GetParent(), hidden);
    EXPECT_TRUE(staysInPlace);
    EXPECT_EQ(gui_.skinsLoaded, 1) << "it only moved";

    host_.Dispatch(effEditClose);
    ASSERT_TRUE(host_.Dispatch(effEditOpen, 0, 0, this));
    // Closing gives the view up, so opening again has to load the skin a second time.
    EXPECT_EQ(gui_.skinsLoaded, 2);
}

// At the end the editor is still open: it goes before the instance and all that it shows.
TEST_F(VSTPlugEditorTest, TheHostFollowsTheSizeOfTheOpenEditor) {
    // Without an open editor there is no window to resize, and the host hears nothing.
    gui_.SetSize({100, 100});
    EXPECT_THAT(TakeSizes(), IsEmpty());
    host_.Dispatch(effEditOpen, 0, 0, this);
    gui_.SetSize({800, 600});
    EXPECT_THAT(TakeSizes(), ElementsAre(CHostCall{audioMasterSizeWindow, 800, 600, 0}));
}

TEST_F(VSTPlugEditorTest, TellsOnlySizesThatAWindowCanHave) {
    host_.Dispatch(effEditOpen, 0, 0, this);
    // ERect holds 16-bit numbers, so sizes are limited to 1 to 32767. Cut down to 16 bits instead,
    // 65536 would become 0 and 32768 would become -32768.
    for (const auto& [size, width, height] : {std::tuple{Core::C2DSize(0, 0), 1, 1},
                                              {{65536, 40}, 32767, 40},
                                              {{-5, 32768}, 1, 32767}}) {
        gui_.SetSize(size);
        EXPECT_THAT(TakeSizes(), ElementsAre(CHostCall{audioMasterSizeWindow, width, height, 0}));
        ERect* rect = nullptr;
        host_.Dispatch(effEditGetRect, 0, 0, &rect);
        EXPECT_EQ(rect->right - rect->left, width);
        EXPECT_EQ(rect->bottom - rect->top, height);
    }
}

} // namespace
} // namespace Vantor::Audio::Plugin
