/*
 * Stands in for the system clipboard by keeping format names and their bytes in a list. SetData
 * appends to the list, and GetData returns a separate copy of the bytes, so a buffer stays valid
 * after Clear. Tests may also read or replace the list directly.
 */
#pragma once

#include "foundation/Containers/TStdIterator.h"
#include "foundation/System/IClipboard.h"

#include <string>
#include <utility>
#include <vector>

namespace Vantor::System {

/// A clipboard of its own for each test.
class CMemClipboard : public IClipboard {
public:
    bool Clear() override {
        entries.clear();
        return true;
    }

    // Appends without looking for the same format, and GetData returns the first match, so a
    // repeated format does not replace the earlier one. The name must not be null. The size is
    // given, so zero bytes are kept.
    bool SetData(const void* bytes, int size, const char* formatName) override {
        entries.emplace_back(formatName, std::string(static_cast<const char*>(bytes), size));
        return true;
    }

    // An entry without bytes still counts, since GetData returns an empty buffer for it and not
    // null.
    bool HasFormat(const char* formatName) const override { return GetData(formatName) != nullptr; }

    std::unique_ptr<Core::IConstBuffer> GetData(const char* formatName) const override {
        for (const auto& [name, bytes] : entries)
            if (name == formatName) return std::make_unique<CBuffer>(bytes);
        return nullptr;
    }

    std::unique_ptr<Formats> GetFormats() const override {
        struct Access {
            // The pointer belongs to the entry and is valid as long as that entry stays unchanged.
            static const char* Convert(const Entry& entry) { return entry.first.c_str(); }
        };
        using Iterator =
            Containers::TStdConstValueIterator<const char*, std::vector<Entry>, Access>;
        return std::make_unique<Iterator>(entries);
    }

    using Entry = std::pair<std::string, std::string>;
    // Public, so that a test can check the exact bytes or put in data that SetData's users would
    // not write.
    std::vector<Entry> entries;

private:
    /// Exactly the bytes, without a terminator, on the heap: reading beyond them shows.
    class CBuffer : public Core::IConstBuffer {
    public:
        explicit CBuffer(const std::string& bytes) : bytes_(bytes.begin(), bytes.end()) {}
        const void* GetData() const override { return bytes_.data(); }
        int GetSize() const override { return static_cast<int>(bytes_.size()); }

    private:
        std::vector<char> bytes_;
    };
};

} // namespace Vantor::System
