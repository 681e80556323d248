#pragma once

#include "foundation/CoreUtilities/TTextMap.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "graphics/images/IBitmap.h"
#include "graphics/images/IImage.h"

#include <memory>

namespace Vantor::Graphics {

/// Loads each picture file of the skins once for the whole process, failures included, and hands
/// everybody a share, by whichever path they name it. Null means that there is no such picture; the
/// flag, if given, then is false.
/// For the user-interface thread; but any may purge, as hosts delete plug-ins on any.
class CGraphicResourcesManager {
public:
    CGraphicResourcesManager() = default;
    CGraphicResourcesManager(const CGraphicResourcesManager&) = delete;
    CGraphicResourcesManager& operator=(const CGraphicResourcesManager&) = delete;

    std::unique_ptr<ISharedImage> GetImage(const char* path, bool* hasAlpha);
    /// The picture with another one's brightness as its alpha; without the mask, the plain picture.
    std::unique_ptr<ISharedImage> GetMaskedImage(const char* path, const char* maskPath,
                                                 bool* hasAlpha);
    /// The picture in grey, a mask for the mouse.
    std::unique_ptr<ISharedBitmap> GetBitmap(const char* path);
    /// The picture's alpha in grey; null for one without alpha.
    std::unique_ptr<ISharedBitmap> GetAlphaMaskBitmap(const char* path);

    /// Forgets what nobody else holds. With all set, forgets everything, so that files that could
    /// not be loaded are tried again; what is in use stays with its users.
    void Purge(bool all);
    /// Only has the files that could not be loaded tried again.
    void ForgetFailures();

private:
    struct CImageEntry {
        std::unique_ptr<ISharedImage> image; // null: could not be loaded
        bool hasAlpha = false;

        std::unique_ptr<ISharedImage> Share(bool* hasAlphaOut) const;
    };

    /// Good until the next purge.
    const char* GetRealPath(const char* path);

    System::CCriticalSection lock_;
    CoreUtilities::TTextMap<Core::CCharString> realPaths_; // a skin names each file many times
    CoreUtilities::TTextMap<CImageEntry> images_;
    CoreUtilities::TTextMap<std::unique_ptr<ISharedBitmap>> bitmaps_;
};

} // namespace Vantor::Graphics
