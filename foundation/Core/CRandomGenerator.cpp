#include "foundation/Core/CRandomGenerator.h"

#include <ctime>

namespace Vantor::Core {

void CRandomGenerator::Seed() {
    generator_.seed(static_cast<std::mt19937::result_type>(std::clock()));
    // Close clock readings would otherwise start close sequences.
    generator_.seed(generator_());
    generator_.discard(generator_() % 10);
}

double CRandomGenerator::Uniform(double min, double max) {
    return min + (max - min) * (generator_() / static_cast<double>(std::mt19937::max()));
}

} // namespace Vantor::Core
