/*
 * Times the skin parser on generated skins whose templates, variables and repeats unfold into many
 * elements. Both benchmarks hand their markup to one helper, which writes it to a file and parses
 * that file again in every iteration.
 */
#include "SkinEngine/parser/CSkinParser.h"
#include "tests/SkinEngine/parser/SkinFolder.h"

#include <benchmark/benchmark.h>

using namespace Vantor;

// One iteration parses the file `passes` times. The handlers do next to nothing, so the time is
// the parser's own; a KNOB is accepted only if it has an id.
static void Parse(benchmark::State& state, const std::string& body, int passes) {
    const SkinFolder folder;
    const std::string file = folder.Write("skin.xml", "<SKIN>" + body + "</SKIN>");
    AppEngine::CSkinParser parser(nullptr);
    parser.RegisterOpenHandler("ROW", [](const auto&) { return true; });
    parser.RegisterOpenHandler("KNOB",
                               [](const auto& all) { return all.GetValue("id") != nullptr; });
    for (auto _ : state)
        for (int pass = 0; pass < passes; ++pass)
            benchmark::DoNotOptimize(parser.ParseFile(file.c_str()));
}

/// The argument is the number of elements that reach a handler.
static void ParseBothPasses(benchmark::State& state) {
    // Each STRIP yields one ROW and four KNOBs, as SMALL is based on KNOB. An argument of 2000
    // thus gives 2000 / 5 = 400 strips.
    Parse(state,
          "<VARIABLE id='size' value='48'/>"
          "<DEFINE><SMALL base_type='KNOB' image='knob.png' width='$size$'/></DEFINE>"
          "<TEMPLATE id='STRIP' margin='2'><ROW h_margin='$margin$'>"
          "<REPEAT count='4' index_name='k'><SMALL id='$n$.$k$' param_id='dsp.input$k$'/></REPEAT>"
          "</ROW></TEMPLATE>"
          "<REPEAT count='" +
              std::to_string(state.range() / 5) + "'><STRIP n='$index$'/></REPEAT>",
          2);
}
BENCHMARK(ParseBothPasses)->Arg(2000)->Arg(4000)->Unit(benchmark::kMillisecond);

static void GiveUpOnABomb(benchmark::State& state) {
    // Fully unfolded, this short text would give 999 * 999 * 999 = 997,002,999 knobs.
    Parse(state,
          "<TEMPLATE id='A'><REPEAT count='999'><KNOB id='$index$'/></REPEAT></TEMPLATE>"
          "<REPEAT count='999'><REPEAT count='999'><A/></REPEAT></REPEAT>",
          1);
}
BENCHMARK(GiveUpOnABomb)->Unit(benchmark::kMillisecond);
