#pragma once

#include "foundation/Containers/IVector.h"

namespace Vantor::Core {

/// Shows an object behind one of its base classes.
template <class To, class From>
struct TIdentityConverter {
    static To& Convert(From& object) { return object; }
};

} // namespace Vantor::Core

namespace Vantor::Containers {

// Views that show a list under the interface of another element type. They own nothing: the source
// must outlive them. A count of -1 follows the source.

template <class From, class To, class Source = IVector<From>,
          class Converter = Core::TIdentityConverter<To, From>>
class TVectorAdapter : public virtual IVector<To> {
public:
    explicit TVectorAdapter(Source& source, int first = 0, int count = -1)
        : first_(first), count_(count), source_(&source) {}

    int GetCount() const override { return count_ == -1 ? source_->GetCount() : count_; }
    const To& GetItem(int index) const override { return Get(index); }
    To& GetItem(int index) override { return Get(index); }

private:
    To& Get(int index) const { return Converter::Convert(source_->GetItem(index + first_)); }

    int first_;
    int count_;
    Source* source_;
};

/// The source is a Core::TDynamicVector of concrete elements.
template <class From, class To, class Source,
          class Converter = Core::TIdentityConverter<const To, const From>>
class TConstVectorAdapter : public virtual IConstVector<To> {
public:
    explicit TConstVectorAdapter(const Source& source, int first = 0, int count = -1)
        : first_(first), count_(count), source_(&source) {}

    int GetCount() const override { return count_ == -1 ? source_->GetSize() : count_; }
    const To& GetItem(int index) const override {
        return Converter::Convert((*source_)[index + first_]);
    }

private:
    int first_;
    int count_;
    const Source* source_;
};

} // namespace Vantor::Containers
