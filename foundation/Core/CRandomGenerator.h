#pragma once

#include <random>

namespace Vantor::Core {

/// Random values for parameters. Has a state of its own: the C library's belongs to the host.
class CRandomGenerator {
public:
    /// Starts a sequence that depends on the processor clock.
    void Seed();
    /// Both ends can occur.
    double Uniform(double min, double max);

private:
    std::mt19937 generator_;
};

} // namespace Vantor::Core
