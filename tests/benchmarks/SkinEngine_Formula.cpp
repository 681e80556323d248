/*
 * Compares evaluating a parsed formula with the same expression compiled, and times the parsing by
 * itself.
 */
#include "SkinEngine/Formula/ParseFormula.h"

#include <benchmark/benchmark.h>

#include <cmath>

using namespace Vantor::Math;

// Ten nodes: five operators and calls, five operands.
static constexpr const char* kFormula = "sin(2 * x) + x * 0.5 - x";

// Must stay the same expression as kFormula, or the comparison means nothing. It is kept out of
// line so that each evaluation costs a call.
[[gnu::noinline]] static double Compiled(double x) {
    return std::sin(2 * x) + x * 0.5 - x;
}

static void EvaluateCompiled(benchmark::State& state) {
    double x = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(Compiled(x += 0.001));
}
BENCHMARK(EvaluateCompiled);

static void EvaluateFormula(benchmark::State& state) {
    // Parsed before the loop, so only evaluation is timed.
    const auto function = ParseFunctionFormula(kFormula, "x");
    double x = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(function->Evaluate(x += 0.001));
}
BENCHMARK(EvaluateFormula);

static void ParseTypicalFormula(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(ParseFunctionFormula(kFormula, "x"));
}
BENCHMARK(ParseTypicalFormula);
