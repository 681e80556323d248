#pragma once

#include "foundation/Core/events/IEventProvider.h"

#include <list>
#include <string>
#include <utility>

namespace Vantor::DataModel {

/// Writes down the events it listens to, in the order in which they fire. Declare it behind the
/// objects whose events it hears.
class CEventLog {
public:
    CEventLog() = default;
    CEventLog(const CEventLog&) = delete;
    CEventLog& operator=(const CEventLog&) = delete;
    ~CEventLog() {
        for (Listener& listener : listeners_)
            listener.event.DisconnectAll(&listener);
    }

    void Listen(Core::IEventProvider& event, const std::string& name) {
        event.Connect(&listeners_.emplace_back(event, name, text_));
    }

    /// Listens to a capture object: "value", "begin" and "end" behind its name.
    template <typename Object>
    void ListenTo(const Object& object, const std::string& name = "") {
        Listen(object.GetValueChangedEvent(), name + "value");
        Listen(object.GetBeginCaptureEvent(), name + "begin");
        Listen(object.GetEndCaptureEvent(), name + "end");
    }

    /// The names since the last call, separated by blanks.
    std::string Take() { return std::exchange(text_, {}); }

private:
    struct Listener : Core::ICommand {
        Listener(Core::IEventProvider& event, const std::string& name, std::string& text)
            : event(event), name(name), text(text) {}

        void Execute() override { text += (text.empty() ? "" : " ") + name; }

        Core::IEventProvider& event;
        std::string name;
        std::string& text;
    };

    std::list<Listener> listeners_;
    std::string text_;
};

} // namespace Vantor::DataModel
