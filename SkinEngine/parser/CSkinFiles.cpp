/*
 * Turns the attributes of a skin into file paths below rootFolder_, trying the most specific names
 * first. Each lookup ends in GetPath, which joins some pieces into the attribute's name and puts
 * the others into the file's name. The searching lookups go through SearchPrefixes, which takes
 * only files that exist and has the answers kept in existingFiles_. rootFolder_ must be set before
 * a lookup, as paths are resolved against it.
 */
#include "SkinEngine/parser/CSkinFiles.h"

#include "foundation/Containers/Attributes.h"
#include "foundation/System/files/Files.h"

#include <array>
#include <string>

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;

namespace {

std::string Join(std::span<const char* const> parts) {
    std::string text;
    for (const char* part : parts)
        text += Core::OrEmpty(part);
    return text;
}

// Copies the pointers, not the texts, which must outlive the result.
CSkinFiles::Parts Concatenate(std::span<const char* const> head,
                              std::span<const char* const> tail) {
    CSkinFiles::Parts parts(head.begin(), head.end());
    parts.insert(parts.end(), tail.begin(), tail.end());
    return parts;
}

} // namespace

CSkinFiles::Path CSkinFiles::GetFileAttribute(const IConstNamedAttributes& attributes,
                                              const char* name, const char* suffix,
                                              const char* fallbackSuffix) const {
    // A path found here is returned as it stands. With a null suffix this already reads the plain
    // attribute, so the fallback suffix then changes nothing.
    if (Path path = GetPath(attributes, std::array{name, suffix})) return path;
    return GetPath(attributes, std::array{name}, std::array{fallbackSuffix});
}

CSkinFiles::Path CSkinFiles::FindFileAttribute(const IConstNamedAttributes& attributes,
                                               const Parts& nameParts) {
    if (Path path = GetPath(attributes, nameParts)) return path;
    // For {"image", "_pushed"} and image="knob.png", two kept parts try image_pushed and then
    // knob_pushed.png; one kept part tries knob.png.
    for (std::size_t kept = nameParts.size(); kept > 0; --kept)
        if (Path path = SearchPrefixes(attributes, PartsView(nameParts).first(kept))) return path;
    return {};
}

CSkinFiles::Path CSkinFiles::FindFileAttribute(const IConstNamedAttributes& attributes,
                                               const Parts& nameParts, const Parts& suffixParts) {
    if (Path path = GetPath(attributes, Concatenate(nameParts, suffixParts))) return path;
    for (std::size_t kept = nameParts.size(); kept > 0; --kept) {
        // Suffix parts go first, from the front: {"image", "_on"} with {"_hover", "_2x"} tries
        // image_on_hover_2x, image_on_2x, image_hover_2x, image_2x.
        for (std::size_t dropped = 0; dropped < suffixParts.size(); ++dropped) {
            const Parts parts = Concatenate(PartsView(nameParts).first(kept),
                                            PartsView(suffixParts).subspan(dropped));
            if (Path path = SearchPrefixes(attributes, parts)) return path;
        }
    }
    return {};
}

bool CSkinFiles::IsExistingFile(const char* path) {
    if (!path || !*path) return false;
    auto known = existingFiles_.find(path);
    // A "no" is kept as well, so a file created later stays unseen until the cache is cleared.
    if (known == existingFiles_.end())
        known = existingFiles_.emplace(path, System::IsRegularFile(path)).first;
    return known->second;
}

CSkinFiles::Path CSkinFiles::GetPath(const IConstNamedAttributes& attributes, PartsView name,
                                     PartsView inserted) const {
    System::CFilePath path;
    if (!Containers::GetPathAttribute(attributes, Join(name).c_str(), rootFolder_, path)) return {};
    path.InsertBeforeExtension(Join(inserted).c_str());
    return path.GetString();
}

CSkinFiles::Path CSkinFiles::SearchPrefixes(const IConstNamedAttributes& attributes,
                                            PartsView parts) {
    // Stops at one part, so the attribute's name always has its first piece.
    for (std::size_t inName = parts.size(); inName > 0; --inName) {
        Path path = GetPath(attributes, parts.first(inName), parts.subspan(inName));
        if (path && IsExistingFile(*path)) return path;
    }
    return {};
}

} // namespace Vantor::AppEngine
