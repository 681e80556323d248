#pragma once

#include <string>

namespace VSTHost {

// A file in the making. It is written beside its place and takes it only when it is complete, so a
// failure leaves an older file as it was.
class CNewFile {
public:
    explicit CNewFile(std::string path);
    ~CNewFile();
    CNewFile(const CNewFile&) = delete;
    CNewFile& operator=(const CNewFile&) = delete;

    const std::string& GetWorkPath() const { return workPath_; }
    // Call once the file is written and closed. Throws when it cannot take its place.
    void Finish();

private:
    std::string path_;
    std::string workPath_;
};

} // namespace VSTHost
