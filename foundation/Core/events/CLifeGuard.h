#pragma once

#include <memory>

namespace Vantor::Core {

/// A member of an object that may be deleted by what it sets off: a widget whose change reaches a
/// host that closes the editor, say. It tells the object whether it can go on. One thread only.
class CLifeGuard {
public:
    CLifeGuard() = default;
    CLifeGuard(const CLifeGuard&) = delete;
    CLifeGuard& operator=(const CLifeGuard&) = delete;

    /// Calls the steps in turn, until one of them deletes the owner. After false, the caller must
    /// touch no member.
    template <class... Steps>
    bool Survives(Steps... steps) const {
        const std::weak_ptr<void> life = life_;
        return (... && (steps(), !life.expired()));
    }

private:
    const std::shared_ptr<void> life_ = std::make_shared<char>();
};

} // namespace Vantor::Core
