#include "foundation/Containers/CNamedAttributes.h"

#include "foundation/Containers/TStdIterator.h"

namespace Vantor::Containers {

const char* CNamedAttributes::GetValue(const char* name) const {
    if (!name) return nullptr;
    const auto found = values_.find(name);
    return found == values_.end() ? nullptr : found->second.GetString();
}

std::unique_ptr<IConstNamedAttributes::Iterator> CNamedAttributes::NewNameIterator() const {
    using Names = TStdConstValueIterator<const char*, decltype(values_), TStdPairFirstValueAccess>;
    return std::make_unique<Names>(values_);
}

std::unique_ptr<IConstNamedAttributes::Iterator> CNamedAttributes::NewValueIterator() const {
    using Values =
        TStdConstValueIterator<const char*, decltype(values_), TStdPairSecondValueAccess>;
    return std::make_unique<Values>(values_);
}

void CNamedAttributes::SetValue(const char* name, const char* value) {
    if (name && *name) values_[name] = value;
}

void CNamedAttributes::RemoveValue(const char* name) {
    if (!name) return;
    const auto found = values_.find(name);
    if (found != values_.end()) values_.erase(found);
}

void CNamedAttributes::CopyFrom(const IConstNamedAttributes& source) {
    const auto names = source.NewNameIterator();
    const auto values = source.NewValueIterator();
    values->First();
    for (names->First(); !names->IsEnd() && !values->IsEnd(); names->Next(), values->Next())
        SetValue(names->GetValue(), values->GetValue());
}

} // namespace Vantor::Containers
