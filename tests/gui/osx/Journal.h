/*
 * Records callbacks as words, so that a test can compare what happened, and in which order, with
 * one string. Connected events append to a shared text, and taking it empties it for the next
 * step.
 */
#pragma once

#include "foundation/Core/events/IEventProvider.h"

#include <functional>
#include <list>
#include <string>
#include <utility>

namespace Vantor::GUI {

class CFunctionCommand : public Core::ICommand {
public:
    explicit CFunctionCommand(std::function<void()> function) : function_(std::move(function)) {}

    void Execute() override { function_(); }

private:
    std::function<void()> function_;
};

/// What happened, in words. Must outlive the events that it listens to.
class CJournal {
public:
    void Note(const std::string& word) { text_ += text_.empty() ? word : " " + word; }
    std::string Take() { return std::exchange(text_, {}); }

    void Watch(Core::IEventProvider& event, const char* word) {
        On(event, [this, word] { Note(word); });
    }
    void On(Core::IEventProvider& event, std::function<void()> reaction) {
        // The event gets a pointer to the stored command, and list elements keep their address as
        // more are added.
        event.Connect(&commands_.emplace_back(std::move(reaction)));
    }

private:
    std::string text_;
    std::list<CFunctionCommand> commands_;
};

} // namespace Vantor::GUI
