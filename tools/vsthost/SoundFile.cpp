/*
 * Wraps sf_open so that a failure throws and an opened file closes itself.
 */
#include "tools/vsthost/SoundFile.h"

#include <stdexcept>

namespace VSTHost {

CSoundFile OpenSoundFile(const std::string& path, int mode, SF_INFO& info) {
    CSoundFile file(sf_open(path.c_str(), mode, &info));
    // Without a handle, nullptr asks for the error of the failed sf_open.
    if (!file) throw std::runtime_error("cannot open '" + path + "': " + sf_strerror(nullptr));
    return file;
}

} // namespace VSTHost
