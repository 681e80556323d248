#pragma once

#include <iterator>
#include <utility>

namespace Vantor::Math {

/// A row of a table that gives scalar functions of FunctionsLibrary their place among the creatable
/// classes.
template <class Function>
struct TLibraryEntry {
    Function* function;
    const char* classId;
};

template <const auto& table>
using TIndices = std::make_index_sequence<std::size(table)>;

/// Whether two functions are the same. The sanitizers keep their addresses from being compared at
/// compile time; templates that take them as arguments can still tell.
template <auto one, auto other>
inline constexpr bool kIsSameFunction = false;
template <auto function>
inline constexpr bool kIsSameFunction<function, function> = true;

/// The identifier that stands beside the function in the table; a function that is not there does
/// not compile.
template <const auto& table, auto function, std::size_t... i>
consteval const char* FindClassId(std::index_sequence<i...>) {
    constexpr bool isMatch[] = {kIsSameFunction<table[i].function, function>...};
    std::size_t row = 0;
    while (!isMatch[row])
        ++row;
    return table[row].classId;
}

} // namespace Vantor::Math
