/*
 * Edits and splits paths purely as text, without asking the file system. The methods that change a
 * path work on path_, while the getters cut a piece out of a view and return it as a new string.
 * MakeAbsolute and MakeRelative normalise the base folder first, so that it joins or matches
 * cleanly.
 */
#include "foundation/System/CFilePath.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace Vantor::System {
namespace {

using Core::CCharString;
constexpr auto npos = std::string_view::npos;

CCharString MakeText(std::string_view text) {
    CCharString result;
    result.Append(text.data(), static_cast<int>(text.size()), true);
    return result;
}

CCharString Normalized(std::string path) {
    std::ranges::replace(path, '\\', '/');
    const auto bothSeparators = [](char one, char next) { return one == '/' && next == '/'; };
    // Runs after the replacement, so that a mixed run such as "\/" shrinks to one "/" too.
    path.erase(std::unique(path.begin(), path.end(), bothSeparators), path.end());
    return path.c_str();
}

} // namespace

void CFilePath::Append(const char* component) {
    const int length = path_.GetLength();
    if (length > 0 && *path_.GetCharPointer(length - 1) != '/') path_.Append("/", false);
    path_.Append(component, false);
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
    // Appending nothing still adds a missing "/": base "/a" and path "b" give "/a/b".
    absolute.Append("");
    absolute.path_.Append(path_, false);
    path_ = absolute.path_;
    return true;
}

bool CFilePath::MakeRelative(const char* baseFolder) {
    Normalize();
    // The "/" at the end keeps "/a/bc" from counting as inside "/a/b".
    CCharString folder = Normalized(std::string(baseFolder) + "/");
    CCharString path = path_;
    // Only the copies are lowered, so what remains of the path keeps its case.
    folder.ToLower();
    path.ToLower();
    if (!std::string_view(path).starts_with(folder.GetString())) return false;
    path_ = path_.GetCharPointer(folder.GetLength());
    return true;
}

CCharString CFilePath::GetFileName() const {
    std::string_view path = GetString();
    // "/a/b/" becomes "/a/b". With nothing but slashes the search gives npos, and npos + 1 is 0,
    // which leaves an empty name.
    path = path.substr(0, path.find_last_not_of('/') + 1);
    return MakeText(path.substr(path.rfind('/') + 1));
}

CCharString CFilePath::GetFileNameWithoutExtension() const {
    const CCharString name = GetFileName();
    const std::string_view text = name.GetString();
    // Without a dot rfind gives npos, and the whole name is kept.
    return MakeText(text.substr(0, text.rfind('.')));
}

CCharString CFilePath::GetExtension() const {
    const std::string_view path = GetString();
    const size_t dot = path.rfind('.');
    return dot == npos ? CCharString() : MakeText(path.substr(dot));
}

CCharString CFilePath::GetFolder() const {
    const std::string_view path = GetString();
    return MakeText(path.substr(0, path.rfind('/') + 1));
}

} // namespace Vantor::System
