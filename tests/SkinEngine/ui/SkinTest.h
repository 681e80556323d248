#pragma once

#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/ui/window/CGUISkinWindow.h"
#include "tests/SkinEngine/ui/WritePicture.h"
#include "tests/TemporaryFolder.h"
#include "tests/gui/GuiTest.h"

#include <fstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace Vantor::AppEngine {

namespace User = GUI::User;

/// Loads skins from text into `skin`, in an open window. Use it and look at it with the functions
/// of User, on `skin`; the left and top edge of a widget take no clicks.
class SkinTest : public GUI::GuiTest {
protected:
    SkinTest() { skin.SetShowReport(false); }

    /// A whole file. The objects that the test wants to look at are asked for as if the skin did.
    testing::AssertionResult Load(const std::string& text,
                                  const std::vector<std::string>& requests = {}) {
        const std::string path = WriteFile("skin.xml", text);
        skin.DestroyNative();
        if (ISkinModelExposure* exposure = skin.PreParseSkin(path.c_str())) {
            for (const std::string& request : requests)
                exposure->AddRequest(request.c_str());
            if (skin.LoadInWidget(&content, path.c_str(), true)) return testing::AssertionSuccess();
        }
        return testing::AssertionFailure() << GetMessages();
    }

    /// What stands inside a plain SKIN element.
    testing::AssertionResult LoadBody(const std::string& body,
                                      const std::vector<std::string>& requests = {}) {
        return Load("<SKIN>" + body + "</SKIN>", requests);
    }

    /// The errors and warnings of the last pass, each on a line.
    std::string GetMessages() const {
        std::string text;
        for (unsigned i = 0; i < skin.GetLog().GetMessagesCount(); ++i) {
            const auto& message = skin.GetLog().GetMessage(i);
            if (message.kind != Core::kInformationMessage) text.append(message.text).append("\n");
        }
        return text;
    }

    template <class Object>
    Object& Get(const std::string& id) {
        auto* object = FindSkinObject<Object>(skin.GetSkinModel().GetObjects(), id.c_str(), false);
        if (!object) throw std::runtime_error("the skin has no such object: " + id);
        return *object;
    }
    Objects::ICaptureParam& Param(const std::string& id) { return Get<Objects::ICaptureParam>(id); }
    double Value(const std::string& id) { return Get<Objects::IConstCaptureParam>(id).GetValue(); }

    // Files beside the skin.

    std::string WriteFile(const std::string& name, const std::string& text) const {
        std::ofstream(folder / name) << text;
        return folder / name;
    }
    void WritePicture(const std::string& name, int width, int height, const Pixels& pixels,
                      bool hasAlpha = false) const {
        ASSERT_TRUE(WritePictureFile(folder / name, width, height, pixels, hasAlpha));
    }
    void WritePicture(const std::string& name, int width, int height, std::uint32_t color) const {
        WritePicture(name, width, height, [=](int, int) { return color; });
    }

    /// What the window shows, for a human to look at.
    bool WritePng(const std::string& path) {
        content.SetSize(skin.GetSize());
        platform::testing::Turn();
        return platform::testing::WritePng(User::WindowOf(skin), path);
    }

    const TemporaryFolder folder;
    CGUISkinWindow skin;
};

} // namespace Vantor::AppEngine
