#pragma once

#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <clocale>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace Vantor {

/// Puts the process into a locale with a decimal comma, as hosts on many systems do. The locale is
/// made for the occasion: none needs to be installed.
class CommaLocale {
public:
    CommaLocale() {
        std::ofstream(folder_ / "comma")
            << "LC_NUMERIC\ndecimal_point \",\"\nthousands_sep \"\"\ngrouping -1\nEND LC_NUMERIC\n";
        std::ofstream(folder_ / "charmap") << "CHARMAP\nEND CHARMAP\n";
        // Fails for want of the other categories, but makes this one.
        const std::string make = "cd " + folder_.string() +
                                 " && localedef -c --quiet -f ./charmap -i ./comma ./comma_XX || :";
        EXPECT_EQ(std::system(make.c_str()), 0);
        setenv("LOCPATH", folder_.c_str(), 1);
        EXPECT_NE(std::setlocale(LC_NUMERIC, "comma_XX"), nullptr);
        EXPECT_STREQ(std::localeconv()->decimal_point, ",");
    }
    ~CommaLocale() {
        std::setlocale(LC_NUMERIC, "C");
        unsetenv("LOCPATH");
    }
    CommaLocale(const CommaLocale&) = delete;
    CommaLocale& operator=(const CommaLocale&) = delete;

private:
    const TemporaryFolder folder_;
};

} // namespace Vantor
