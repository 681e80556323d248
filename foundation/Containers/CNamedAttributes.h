#pragma once

#include "foundation/Containers/INamedAttributes.h"
#include "foundation/Core/CCharString.h"

#include <map>

namespace Vantor::Containers {

class CNamedAttributes : public INamedAttributes {
public:
    CNamedAttributes() = default;
    explicit CNamedAttributes(const IConstNamedAttributes& source) { CopyFrom(source); }

    int GetCount() const override { return static_cast<int>(values_.size()); }
    const char* GetValue(const char* name) const override;
    std::unique_ptr<Iterator> NewNameIterator() const override;
    std::unique_ptr<Iterator> NewValueIterator() const override;
    void SetValue(const char* name, const char* value) override;
    void RemoveValue(const char* name) override;
    void Clear() override { values_.clear(); }

    /// Adds the attributes of the source and replaces those of the same name.
    void CopyFrom(const IConstNamedAttributes& source);

private:
    struct CLess {
        using is_transparent = void;
        bool operator()(const char* a, const char* b) const { return std::strcmp(a, b) < 0; }
    };

    // Sorted: names may come from damaged files, and no choice of them makes this slow.
    std::map<Core::CCharString, Core::CCharString, CLess> values_;
};

} // namespace Vantor::Containers
