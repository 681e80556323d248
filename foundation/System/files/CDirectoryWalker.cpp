/*
 * Steps through a folder with opendir and readdir; First opens it, and moving past the last entry
 * closes it.
 */
#include "foundation/System/files/CDirectoryWalker.h"

namespace Vantor::System {

void CDirectoryWalker::GoToEnd() {
    entry_ = nullptr;
    folder_.reset();
}

void CDirectoryWalker::First() {
    GoToEnd();
    folder_.reset(opendir(path_));
    Next();
}

void CDirectoryWalker::Next() {
    if (IsEnd()) return;
    entry_ = readdir(folder_.get());
    if (!entry_) GoToEnd();
}

} // namespace Vantor::System
