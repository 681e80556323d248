/*
 * Joins, converts and splits paths as text alone, whether or not anything exists there. Append is
 * the building block: JoinPath calls it once for each component, and MakeAbsolute uses it to end
 * the base folder with a "/". The getters work on views of the stored path and return strings of
 * their own.
 */
#include "foundation/System/files/CFilePath.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace Vantor::System {
namespace {

using Core::CCharString;

CCharString Normalized(std::string path) {
    std::ranges::replace(path, '\\', '/');
    const auto bothSeparators = [](char one, char next) { return one == '/' && next == '/'; };
    // Keeps the first "/" of each run: "a\\b//c" ends up as "a/b/c".
    path.erase(std::unique(path.begin(), path.end(), bothSeparators), path.end());
    return path.c_str();
}

} // namespace

void CFilePath::Append(const char* component) {
    const std::string_view path = GetString();
    // An empty path gets no "/", or a relative component would turn into one at the root.
    std::string tail = path.empty() || path.ends_with('/') ? "" : "/";
    tail += Core::OrEmpty(component); // before the path grows: it may be part of it
    path_.Append(tail.c_str(), false);
}

void CFilePath::Normalize() {
    path_ = Normalized(GetString());
}

void CFilePath::InsertBeforeExtension(const char* text) {
    path_.Insert(text, path_.ReverseFindChar('.'));
}

bool CFilePath::MakeAbsolute(const char* baseFolder) {
    if (*GetString() == '/') return false;
    CFilePath absolute(Normalized(baseFolder));
    absolute.Append("");
    // Goes past CFilePath::Append, since the "/" is already in place.
    absolute.path_.Append(path_, false);
    path_ = absolute.path_;
    return true;
}

bool CFilePath::MakeRelative(const char* baseFolder) {
    Normalize();
    // If the base ends with a "/" already, normalising merges the two. For the base "/a/b" the
    // path "/A/b/c.txt" becomes "c.txt", while "/a/bc" is refused.
    CCharString folder = Normalized(std::string(baseFolder) + "/");
    CCharString path = path_;
    folder.ToLower();
    path.ToLower();
    if (!std::string_view(path).starts_with(folder.GetString())) return false;
    path_ = path_.GetCharPointer(folder.GetLength());
    return true;
}

std::string CFilePath::GetFileName() const {
    std::string_view path = GetString();
    path = path.substr(0, path.find_last_not_of('/') + 1);
    // A path without "/" gives npos, and adding 1 wraps to 0, so all of it is the name.
    return std::string(path.substr(path.rfind('/') + 1));
}

std::string CFilePath::GetFileNameWithoutExtension() const {
    const std::string name = GetFileName();
    // Cuts at the last dot only: "a.tar.gz" gives "a.tar", and ".profile" gives an empty name.
    return name.substr(0, name.rfind('.'));
}

std::string CFilePath::GetExtension() const {
    const std::string_view path = GetString();
    const size_t dot = path.rfind('.');
    return dot == path.npos ? std::string() : std::string(path.substr(dot));
}

std::string CFilePath::GetFolder() const {
    const std::string_view path = GetString();
    // "a/b.txt" gives "a/"; without any "/" the result is empty.
    return std::string(path.substr(0, path.rfind('/') + 1));
}

CCharString JoinPath(const char* folder, std::initializer_list<const char*> components) {
    // Without this check the components alone would form a relative path. With "/a", "b" and "c"
    // the result is "/a/b/c".
    if (!*Core::OrEmpty(folder)) return {};
    CFilePath path(folder);
    for (const char* component : components)
        path.Append(component);
    return path.GetString();
}

} // namespace Vantor::System
