#pragma once

#include <iterator>
#include <type_traits>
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

/// The identifier that stands beside the function in the table; a function that is not there does
/// not compile. The sanitizers keep function pointers from being compared at compile time, so types
/// made of them are.
template <const auto& table, auto function, std::size_t... i>
consteval const char* FindClassId(std::index_sequence<i...>) {
    int found = -1;
    ((found = std::is_same_v<std::integral_constant<decltype(function), table[i].function>,
                             std::integral_constant<decltype(function), function>>
                  ? static_cast<int>(i)
                  : found),
     ...);
    return table[found].classId;
}

} // namespace Vantor::Math
