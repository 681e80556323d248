#pragma once

#include "foundation/Containers/IIterator.h"
#include "foundation/Core/CCharString.h"

#include <dirent.h>

#include <memory>

namespace Vantor::System {

/// The names in one folder, "." and ".." included, in no order. A folder that cannot be opened
/// looks empty.
class CDirectoryWalker : public Containers::IConstValueIterator<const char*> {
public:
    explicit CDirectoryWalker(const char* folderPath) : path_(folderPath) {}

    bool IsEnd() const override { return !folder_; }
    void GoToEnd() override;
    void First() override;
    void Next() override;
    /// Valid until the next move; null at the end.
    const char* GetValue() const override { return entry_ ? entry_->d_name : nullptr; }

private:
    struct CClose {
        void operator()(DIR* folder) const { closedir(folder); }
    };

    const Core::CCharString path_;
    std::unique_ptr<DIR, CClose> folder_;
    const dirent* entry_ = nullptr;
};

} // namespace Vantor::System
