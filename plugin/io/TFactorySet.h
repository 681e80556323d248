#pragma once

#include "foundation/Containers/IVector.h"

#include <deque>

namespace Vantor::Audio::Plugin {

/// One factory for each input or output of a kind, in the filter's order, published as a list of
/// their interface. They keep their addresses as long as the set lives.
template <class Factory, class Interface>
class TFactorySet : public Containers::IVector<Interface> {
public:
    TFactorySet() = default;
    TFactorySet(const TFactorySet&) = delete;
    TFactorySet& operator=(const TFactorySet&) = delete;

    int GetCount() const override { return static_cast<int>(factories_.size()); }
    const Factory& GetItem(int index) const override { return factories_[index]; }
    Factory& GetItem(int index) override { return factories_[index]; }

    auto begin() { return factories_.begin(); }
    auto end() { return factories_.end(); }
    auto begin() const { return factories_.begin(); }
    auto end() const { return factories_.end(); }

protected:
    std::deque<Factory> factories_;
};

} // namespace Vantor::Audio::Plugin
