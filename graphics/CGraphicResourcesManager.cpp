/*
 * Caches pictures and the grey bitmaps made from them in maps with text keys, all behind one lock.
 * A getter resolves the path, looks for the key and, on a miss, loads or derives the entry before
 * it hands out a share. The getters of derived pictures call GetImage with the lock held, so the
 * lock must let its owner enter again.
 */
#include "graphics/CGraphicResourcesManager.h"

#include "foundation/Core/CAutoLock.h"
#include "graphics/images/CSharedBitmap.h"
#include "graphics/images/CSharedImage.h"
#include "graphics/images/ImageFiles.h"

#include <climits>
#include <cstdlib>

namespace Vantor::Graphics {

namespace {

bool IsEmpty(const char* path) {
    return !path || !*path;
}

Core::CCharString Join(const char* path, const char* rest, const char* end = "") {
    Core::CCharString key(path);
    key.Append(rest, false);
    key.Append(end, false);
    return key;
}

} // namespace

std::unique_ptr<ISharedImage>
CGraphicResourcesManager::CImageEntry::Share(bool* hasAlphaOut) const {
    if (hasAlphaOut) *hasAlphaOut = hasAlpha;
    return image ? image->Share() : nullptr;
}

// Call it with the lock held, since it fills a map. Two spellings of one file, say through a
// symbolic link, give one key. Where realpath fails, as for a missing file, the path as given is
// the key.
const char* CGraphicResourcesManager::GetRealPath(const char* path) {
    auto known = realPaths_.find(path);
    if (known == realPaths_.end()) {
        char real[PATH_MAX];
        known = realPaths_.emplace(path, realpath(path, real) ? real : path).first;
    }
    return known->second;
}

std::unique_ptr<ISharedImage> CGraphicResourcesManager::GetImage(const char* path, bool* hasAlpha) {
    // Cleared before the first return, so that an empty path leaves a defined flag too.
    if (hasAlpha) *hasAlpha = false;
    if (IsEmpty(path)) return nullptr;
    const Core::CAutoLock lock(lock_);
    const char* const key = GetRealPath(path);
    auto found = images_.find(key);
    if (found == images_.end()) {
        CImageEntry entry;
        if (auto native = LoadImageFile(path, &entry.hasAlpha))
            entry.image = std::make_unique<CSharedImage>(std::move(native));
        found = images_.emplace(key, std::move(entry)).first;
    }
    return found->second.Share(hasAlpha);
}

std::unique_ptr<ISharedImage>
CGraphicResourcesManager::GetMaskedImage(const char* path, const char* maskPath, bool* hasAlpha) {
    if (IsEmpty(maskPath) || IsEmpty(path)) return GetImage(path, hasAlpha);
    const Core::CAutoLock lock(lock_);
    // Pictures a and b share the entry a<+>b, next to the plain entries a and b in the same map.
    const Core::CCharString key = Join(GetRealPath(path), "<+>", GetRealPath(maskPath));
    auto found = images_.find(key);
    if (found == images_.end()) {
        CImageEntry entry;
        if (const auto image = GetImage(path, nullptr)) {
            const auto mask = GetImage(maskPath, nullptr);
            // The plain picture is not stored under the joint key. Its entry would have an image,
            // so ForgetFailures would keep it and the mask would not be tried again.
            if (!mask) return GetImage(path, hasAlpha);
            entry = {CreateMaskedImage(*image, *mask), true};
        }
        // If the picture itself could not be loaded, this stores an entry without image, which
        // ForgetFailures drops like the plain one.
        found = images_.emplace(key, std::move(entry)).first;
    }
    return found->second.Share(hasAlpha);
}

std::unique_ptr<ISharedBitmap> CGraphicResourcesManager::GetBitmap(const char* path) {
    if (IsEmpty(path)) return nullptr;
    const Core::CAutoLock lock(lock_);
    const char* const key = GetRealPath(path);
    auto found = bitmaps_.find(key);
    if (found == bitmaps_.end()) {
        const auto image = GetImage(path, nullptr);
        // Nothing is stored for a failure here: GetImage remembers it, so asking again costs a
        // lookup, and ForgetFailures need not visit the bitmaps.
        if (!image) return nullptr;
        auto bitmap = std::make_unique<CDIBBitmap>(image->GetSize(), 1);
        DrawImageIntoBitmap(*image, *bitmap, Core::C2DPoint());
        found = bitmaps_.emplace(key, std::move(bitmap)).first;
    }
    return found->second->Share();
}

std::unique_ptr<ISharedBitmap> CGraphicResourcesManager::GetAlphaMaskBitmap(const char* path) {
    if (IsEmpty(path)) return nullptr;
    const Core::CAutoLock lock(lock_);
    const Core::CCharString key = Join(GetRealPath(path), ":alpha");
    auto found = bitmaps_.find(key);
    if (found == bitmaps_.end()) {
        bool hasAlpha = false;
        const auto image = GetImage(path, &hasAlpha);
        if (!hasAlpha) return nullptr;
        found = bitmaps_.emplace(key, CreateAlphaMaskBitmap(*image)).first;
    }
    return found->second->Share();
}

void CGraphicResourcesManager::Purge(bool all) {
    const Core::CAutoLock lock(lock_);
    // Cleared whatever the argument, so paths are resolved anew; the entries that stay keep their
    // old keys.
    realPaths_.clear();
    // A count of 1 means that only the map's own share is left.
    std::erase_if(bitmaps_,
                  [=](const auto& entry) { return all || entry.second->GetShareCount() == 1; });
    // Failures have no image and thus no count to ask for. They stay unless everything goes.
    std::erase_if(images_, [=](const auto& entry) {
        const auto& image = entry.second.image;
        return all || (image && image->GetShareCount() == 1);
    });
}

void CGraphicResourcesManager::ForgetFailures() {
    const Core::CAutoLock lock(lock_);
    std::erase_if(images_, [](const auto& entry) { return !entry.second.image; });
}

} // namespace Vantor::Graphics
