/*
 * Writing goes to path_ plus ".part"; Finish renames that over path_, and the destructor deletes
 * what was not renamed.
 */
#include "tools/vsthost/CNewFile.h"

#include <filesystem>
#include <stdexcept>
#include <utility>

namespace VSTHost {

CNewFile::CNewFile(std::string path) : path_(std::move(path)), workPath_(path_ + ".part") {}

CNewFile::~CNewFile() {
    // After a successful Finish there is nothing left to remove. Errors are dropped because a
    // destructor must not throw.
    std::error_code ignored;
    std::filesystem::remove(workPath_, ignored);
}

void CNewFile::Finish() {
    std::error_code error;
    std::filesystem::rename(workPath_, path_, error);
    if (error) throw std::runtime_error("cannot write '" + path_ + "': " + error.message());
}

} // namespace VSTHost
