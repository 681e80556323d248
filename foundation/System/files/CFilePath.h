#pragma once

#include "foundation/Core/CCharString.h"

#include <initializer_list>
#include <string>

namespace Vantor::System {

/// A path with "/" between its components. Resolves neither links nor "..".
class CFilePath {
public:
    CFilePath() = default;
    CFilePath(const char* path) : path_(path) {}

    const char* GetString() const { return path_.GetString(); }
    /// Adopts a NUL-terminated buffer made by new char[].
    void Attach(char* buffer) { path_.Attach(buffer); }
    /// Hands the buffer, possibly null, to the caller, who frees it with delete[].
    char* Detach() { return path_.Detach(); }

    /// Adds a component and, where it is missing, the "/" before it.
    void Append(const char* component);
    /// Turns every "\" into "/" and every run of them into one.
    void Normalize();
    /// Before the last "." of the whole path; nothing happens without one.
    void InsertBeforeExtension(const char* text);
    /// False for a path that starts at the root already.
    bool MakeAbsolute(const char* baseFolder);
    /// Cuts the base folder off, in whatever case it is written. False, with the path normalised,
    /// when the path does not lie inside it.
    bool MakeRelative(const char* baseFolder);

    // These are standard strings, which do not turn into a pointer that outlives them.

    /// The last component, also when a "/" follows it.
    std::string GetFileName() const;
    std::string GetFileNameWithoutExtension() const;
    /// From the last "." of the whole path on, even when that lies in a folder's name.
    std::string GetExtension() const;
    /// Up to the last "/", which is included.
    std::string GetFolder() const;

private:
    Core::CCharString path_;
};

/// The path of something inside a folder, one component for each level. Empty without a folder.
Core::CCharString JoinPath(const char* folder, std::initializer_list<const char*> components);

} // namespace Vantor::System
