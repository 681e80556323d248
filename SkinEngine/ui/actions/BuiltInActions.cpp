/*
 * Provides skin actions that open a URL, show a message box or let the user choose a file or
 * folder. RegisterBuiltInActions gives the model factory one TActionFactory for each type name,
 * which creates the action from its attributes. Connect looks up the objects that an action is
 * bound to, Execute uses them, and Disconnect clears them. The bindings sit in shared storage, so
 * that an Execute that waits for the user notices a Disconnect made meanwhile.
 */
#include "SkinEngine/ui/actions/BuiltInActions.h"

#include "SkinEngine/model/actions/CBaseCustomAction.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/attributes/ReadKeyword.h"
#include "foundation/Containers/Attributes.h"
#include "gui/osx/dialogs/FileDialogs.h"
#include "gui/osx/system/ShellOpen.h"
#include "gui/system/CMessageBoxDescription.h"
#include "gui/system/SystemServices.h"

// While a box or a dialog waits for the user, the host may close the editor and so delete the
// action. What an action is bound to is therefore shared with the call that waits.

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;
using GUI::CMessageBoxDescription;

namespace {

/// Makes the calls as long as there is a target: each of them may take the skin away.
template <class Target, class... Calls>
void WhileBound(Target* const& target, Calls... calls) {
    ((target ? calls() : void()), ...);
}

class COpenURLAction : public CBaseCustomAction {
public:
    // The unused capture keeps the signature that TActionFactory needs of every action class.
    COpenURLAction(const IConstNamedAttributes& attributes, Core::ICapture&)
        : url_(attributes.GetValue("url")) {}

    bool Connect(IAppModelConnect&) override { return true; }
    void Disconnect() override {}
    void Execute() override {
        if (!url_.IsEmpty()) System::ShellOpen(url_);
    }

private:
    const Core::CCharString url_;
};

class CShowMessageBoxAction : public CBaseCustomAction {
public:
    CShowMessageBoxAction(const IConstNamedAttributes& attributes, Core::ICapture& skin)
        : attributes_(attributes), skin_(skin) {}
    ~CShowMessageBoxAction() override { CShowMessageBoxAction::Disconnect(); }

    bool Connect(IAppModelConnect& model) override {
        // Clears the bindings to an earlier model, since buttons without an action id are skipped
        // below and would keep theirs.
        Disconnect();
        bool isConnected = true;
        // Ends at the first button without a text, as Describe does: with only button0 and button2
        // given, button2 is ignored.
        for (int i = 0; i < kMostButtons && GetButtonText(i); ++i) {
            const char* const id = GetButtonText(i, "_action_id");
            if (!id || !*id) continue;
            bound_->actions[i] = Find<Objects::IConstAction>(model, id, "action");
            // A missing action makes the result false, but the other buttons are still bound.
            isConnected &= bound_->actions[i] != nullptr;
        }
        if (const char* const id = attributes_.GetValue("result_param_id"); id && *id)
            bound_->result = Find<Objects::ICaptureParam>(model, id, "writable parameter");
        return isConnected;
    }

    // Empties the struct in place. Putting a new one in its stead would leave a waiting Execute
    // with its old targets.
    void Disconnect() override { *bound_ = {}; }

    void Execute() override {
        // What is needed after the box is copied to the stack before it opens, since the action
        // may be deleted meanwhile. No member may be touched after RunMessageBox returns.
        const std::shared_ptr<const CBindings> bound = bound_;
        Core::ICapture& skin = skin_;
        const int closeButton =
            ReadKeyword(attributes_, "close_button", CMessageBoxDescription::kNoAnswer,
                        {{"button0", 0}, {"button1", 1}, {"button2", 2}, {"button3", 3}});
        const int pressed = GUI::RunMessageBox(Describe());
        if (pressed == CMessageBoxDescription::kTakenAway) return;
        // A negative result names no button, and close_button decides instead: "button1" gives 1.
        const int answer = pressed < 0 ? closeButton : pressed;
        // The capture of the parameter encloses that of the skin, and they end in reverse order.
        // The target is tested before each call, because the call before may have disconnected it.
        WhileBound(
            bound->result, [&] { bound->result->BeginCapture(); }, [&] { skin.BeginCapture(); },
            [&] { bound->result->SetValue(answer); }, [&] { skin.EndCapture(); },
            [&] { bound->result->EndCapture(); });
        // Read from the shared bindings only now, as setting the result may have cleared them. An
        // answer outside the button range runs nothing.
        if (answer >= 0 && answer < kMostButtons && bound->actions[answer])
            bound->actions[answer]->Execute();
    }

private:
    static constexpr int kMostButtons = CMessageBoxDescription::kMostButtons;

    struct CBindings {
        std::array<Objects::IConstAction*, kMostButtons> actions{};
        Objects::ICaptureParam* result = nullptr;
    };

    const char* GetButtonText(int index, const char* suffix = "") const {
        // Index 1 gives "button1", and with the suffix "_action_id" it gives "button1_action_id".
        // Null means that the attribute is absent, which ends the list of buttons.
        return attributes_.GetValue(("button" + std::to_string(index) + suffix).c_str());
    }

    CMessageBoxDescription Describe() const {
        using enum GUI::EMessageBoxType;
        CMessageBoxDescription box;
        box.title = attributes_.GetValue("title");
        box.message = attributes_.GetValue("message");
        box.timeoutSeconds = Containers::GetIntAttribute(attributes_, "timeout", -1);
        box.type = ReadKeyword(attributes_, "style", None,
                               {{"info", Info}, {"warning", Warning}, {"error", Error}});
        // The loop counts in box.buttonCount itself: texts for button0 and button1 alone leave it
        // at 2.
        for (int& i = box.buttonCount; i < kMostButtons && GetButtonText(i); ++i)
            box.buttonTitles[i] = GetButtonText(i);
        return box;
    }

    const Containers::CNamedAttributes attributes_;
    Core::ICapture& skin_;
    const std::shared_ptr<CBindings> bound_ = std::make_shared<CBindings>();
};

/// Lets the user choose a path, which starts as that in a string and goes back into it.
class CChoosePathAction : public CBaseCustomAction {
public:
    CChoosePathAction(const IConstNamedAttributes& attributes, Core::ICapture& skin)
        : targetId_(attributes.GetValue("file_path_string_id")), skin_(skin) {}
    ~CChoosePathAction() override { CChoosePathAction::Disconnect(); }

    bool Connect(IAppModelConnect& model) override {
        // Without an id there is nothing to bind, which is no failure: the dialog still opens, and
        // the chosen path is dropped.
        if (targetId_.IsEmpty()) return true;
        *target_ = Find<Objects::ICaptureString>(model, targetId_, "writable string");
        return *target_ != nullptr;
    }

    void Disconnect() override { *target_ = nullptr; }

    void Execute() override {
        // The action may be gone when Ask returns, so only these locals are used after it.
        const auto target = target_;
        Core::ICapture& skin = skin_;
        const std::optional<std::string> path = Ask(*target ? (*target)->GetValue() : nullptr);
        // Without a chosen path the string keeps its value.
        if (!path) return;
        WhileBound(
            *target, [&] { skin.BeginCapture(); }, [&] { (*target)->SetValue(path->c_str()); },
            [&] { skin.EndCapture(); });
    }

private:
    virtual std::optional<std::string> Ask(const char* initialPath) const = 0;

    const Core::CCharString targetId_;
    Core::ICapture& skin_;
    // Value-initialised, so the inner pointer is null until Connect sets it.
    const std::shared_ptr<Objects::ICaptureString*> target_ =
        std::make_shared<Objects::ICaptureString*>();
};

class CLaunchFileOpenDialogAction : public CChoosePathAction {
public:
    CLaunchFileOpenDialogAction(const IConstNamedAttributes& attributes, Core::ICapture& skin)
        : CChoosePathAction(attributes, skin), fileTypes_(attributes.GetValue("file_types")) {}

private:
    std::optional<std::string> Ask(const char* initialPath) const override {
        GUI::Dialogs::CFileOpenDialog dialog;
        dialog.SetInitialFile(initialPath);
        dialog.AddFilter("Files", fileTypes_);
        return dialog.Run(nullptr);
    }

    const Core::CCharString fileTypes_; // empty for all
};

class CLaunchFolderSelectDialogAction : public CChoosePathAction {
public:
    using CChoosePathAction::CChoosePathAction;

private:
    std::optional<std::string> Ask(const char* initialPath) const override {
        GUI::Dialogs::CFolderSelectDialog dialog;
        dialog.SetInitialFolder(initialPath);
        return dialog.Run(nullptr);
    }
};

template <class Action>
class TActionFactory : public CBaseCustomActionFactory {
public:
    explicit TActionFactory(Core::ICapture& skin) : skin_(skin) {}

    std::unique_ptr<ICustomAction> Create(const IConstNamedAttributes& attributes,
                                          CSkinModelFactory&) override {
        return std::make_unique<Action>(attributes, skin_);
    }

private:
    Core::ICapture& skin_;
};

template <class Action>
void Register(CSkinModelFactory& factory, Core::ICapture& skin, const char* type) {
    factory.RegisterActionFactory(type, new TActionFactory<Action>(skin), true);
}

} // namespace

// The factories keep the capture by reference and pass it on to the actions they create, so it
// must outlive them.
void RegisterBuiltInActions(CSkinModelFactory& factory, Core::ICapture& skin) {
    Register<CLaunchFileOpenDialogAction>(factory, skin, "DisplayFileOpenDialog");
    Register<CLaunchFolderSelectDialogAction>(factory, skin, "DisplayFolderSelectDialog");
    Register<CShowMessageBoxAction>(factory, skin, "DisplayMessageBox");
    Register<COpenURLAction>(factory, skin, "OpenUrl");
}

} // namespace Vantor::AppEngine
