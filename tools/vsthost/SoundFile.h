#pragma once

#include <sndfile.h>

#include <memory>
#include <string>

namespace VSTHost {

struct CloseSoundFile {
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using CSoundFile = std::unique_ptr<SNDFILE, CloseSoundFile>;

// Throws std::runtime_error when the file cannot be opened that way.
CSoundFile OpenSoundFile(const std::string& path, int mode, SF_INFO& info);

} // namespace VSTHost
