#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/CoreUtilities/TTextMap.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor::AppEngine {

/// Tells which file an attribute of a skin names. Every path lies below the root folder, also one
/// that begins with "/". A base of the skin parser, which sets that folder.
class CSkinFiles {
public:
    using Path = std::optional<Core::CCharString>;
    /// The pieces of an attribute's name, such as "image" and "_pushed". Null ones add nothing.
    using Parts = std::vector<const char*>;

    /// The path in the attribute name + suffix, or else that in the attribute name, with the
    /// fallback suffix before its extension. The file need not exist.
    Path GetFileAttribute(const Containers::IConstNamedAttributes& attributes, const char* name,
                          const char* suffix = nullptr, const char* fallbackSuffix = nullptr) const;

    /// The path in the attribute that all parts name, or else the best file that exists: what the
    /// attribute's name lacks may stand in the file's (image="knob.png" gives knob_pushed.png), and
    /// parts are given up from the last on (then knob.png).
    Path FindFileAttribute(const Containers::IConstNamedAttributes& attributes,
                           const Parts& nameParts);
    /// The same with further parts behind the name, of which the last is never given up.
    Path FindFileAttribute(const Containers::IConstNamedAttributes& attributes,
                           const Parts& nameParts, const Parts& suffixParts);

    /// True for regular files only. Pictures are probed under many names, so each answer is kept
    /// until ClearFileCache.
    bool IsExistingFile(const char* path);
    void ClearFileCache() { existingFiles_.clear(); }

protected:
    Core::CCharString rootFolder_;

private:
    using PartsView = std::span<const char* const>;

    Path GetPath(const Containers::IConstNamedAttributes& attributes, PartsView name,
                 PartsView inserted = {}) const;
    Path SearchPrefixes(const Containers::IConstNamedAttributes& attributes, PartsView parts);

    CoreUtilities::TTextMap<bool> existingFiles_;
};

} // namespace Vantor::AppEngine
