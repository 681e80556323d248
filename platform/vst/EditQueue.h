#pragma once

#include <aeffectx.h>

#include <algorithm>
#include <mutex>
#include <thread>
#include <vector>

namespace platform {

// What the user does to parameters in an editor, on its way to a host that wants to hear of it on
// its audio threads only. These neither wait for the editor nor free anything. It holds no values:
// what counts is the present one.
//
// Make it on the thread of the host's user interface.
class EditQueue {
public:
    struct Edit {
        VstInt32 opcode;
        VstInt32 index;
        bool operator==(const Edit&) const = default;
    };

    void Add(const Edit& edit) {
        const std::lock_guard lock(lock_);
        edits_.push_back(edit);
    }

    // Valid until the next call. None while another thread adds one.
    const std::vector<Edit>& TakeAll() {
        taken_.clear();
        if (const std::unique_lock lock(lock_, std::try_to_lock); lock) taken_.swap(edits_);
        return taken_;
    }

    // True for a value of the host's automation, which has not heard yet that the user edits the
    // parameter and would take that back. What is set in the host's own windows is the user's, too.
    bool IsHostUnaware(VstInt32 index) {
        if (std::this_thread::get_id() == hostsThread_) return false;
        const std::unique_lock lock(lock_, std::try_to_lock);
        return !lock || std::ranges::count(edits_, Edit{audioMasterBeginEdit, index}) > 0;
    }

private:
    const std::thread::id hostsThread_ = std::this_thread::get_id();
    std::mutex lock_;
    std::vector<Edit> edits_;
    std::vector<Edit> taken_;
};

} // namespace platform
