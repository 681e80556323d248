#pragma once

#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "tests/TemporaryFolder.h"

#include <fstream>
#include <string>

/// A folder to write skin files into.
class SkinFolder : public TemporaryFolder {
public:
    /// Returns the file's path.
    std::string Write(const std::string& name, const std::string& text) const {
        const std::filesystem::path file = *this / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << text;
        return file;
    }
};

/// The errors and warnings of a log, each as "E: text" or "W: text", with "|" between them.
inline std::string Faults(const Vantor::CoreUtilities::CMemMessageLog& log) {
    std::string text;
    for (unsigned i = 0; i < log.GetMessagesCount(); ++i) {
        const auto& message = log.GetMessage(i);
        if (message.kind == Vantor::Core::kInformationMessage) continue;
        text += text.empty() ? "" : "|";
        text += message.kind == Vantor::Core::kErrorMessage ? "E: " : "W: ";
        text += message.text;
    }
    return text;
}
