#pragma once

#include <string>

/// The text so many times in a row.
inline std::string Repeat(const std::string& text, int count) {
    std::string all;
    while (count-- > 0)
        all += text;
    return all;
}
