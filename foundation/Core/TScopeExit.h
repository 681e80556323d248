#pragma once

#include <utility>

namespace Vantor::Core {

/// Calls a function when its scope is left, by an exception too. Not for a function that can throw
/// itself, as any that allocates can.
template <class Function>
class TScopeExit {
public:
    explicit TScopeExit(Function function) : function_(std::move(function)) {}
    TScopeExit(const TScopeExit&) = delete;
    TScopeExit& operator=(const TScopeExit&) = delete;
    ~TScopeExit() { function_(); }

private:
    Function function_;
};

} // namespace Vantor::Core
