/*
 * Turns a version text into one number: the leading integer counts thousands, and the next three
 * digits weigh 100, 10 and 1.
 */
#include "plugin/vst/ProductVersion.h"

#include "foundation/Core/Numbers.h"

namespace VantorExt::VSTPlugin {

int ParseProductVersion(const char* version) {
    int major = 0;
    const char* rest = version + Vantor::Core::StringToInt(version, major);
    int result = major * 1000;
    for (int weight = 100; *rest && weight > 0; ++rest) {
        // Dots and letters use up no weight, so "2.10.4" gives 2000 + 100 + 0 + 4 = 2104. A fourth
        // digit is ignored, as the weight is 0 by then.
        if (*rest < '0' || *rest > '9') continue;
        result += (*rest - '0') * weight;
        weight /= 10;
    }
    return result;
}

} // namespace VantorExt::VSTPlugin
