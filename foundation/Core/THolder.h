#pragma once

#include <utility>

namespace Vantor::Core {

/// Holds one member of a class that must exist before the class's other bases do, because they take
/// a reference to it: list the holder as the first base. N tells holders of one type apart.
template <class T, int N = 0>
class THolder {
public:
    template <class... Arguments>
    explicit THolder(Arguments&&... arguments) : held_(std::forward<Arguments>(arguments)...) {}
    virtual ~THolder() = default;

protected:
    T held_;
};

template <class T, int N = 0>
using TRefHolder = THolder<T, N>;

} // namespace Vantor::Core
