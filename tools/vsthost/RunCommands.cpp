/*
 * Carries out the vsthost command line. ReadSteps turns the words into steps, each pairing a row
 * of kCommands with the place of its arguments, and only then does RunCommands load the plug-in.
 * The steps run in order on one CSession, so parameters, state and block size set by one step hold
 * for those after it. A command reports failure by throwing, which skips the remaining steps and
 * makes RunCommands print the reason.
 */
#include "tools/vsthost/RunCommands.h"

#include "tools/vsthost/CEditorWindow.h"
#include "tools/vsthost/CHostedEffect.h"
#include "tools/vsthost/CNewFile.h"
#include "tools/vsthost/RenderFile.h"
#include "tools/vsthost/WriteSound.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <iomanip>
#include <ostream>
#include <sstream>
#include <stdexcept>

namespace VSTHost {
namespace {

// The commands repeat those of kCommands and the 512 repeats CSession::blockSize, so change them
// together.
constexpr char kUsage[] = R"(usage: vsthost PLUG-IN COMMAND...

Commands run in the order given:
  list              lists the parameters with their values
  set NAME VALUE    sets a parameter; VALUE goes from 0 to 1
  load FILE         takes over a saved state
  save FILE         saves the state
  block FRAMES      changes how many samples a block has (512)
  sound OUT         writes a sound to try the plug-in on
  render IN OUT     sends a sound file through the plug-in into a WAV file
  editor            shows the editor in a window until that is closed
  picture OUT       writes what the editor shows into a PNG file
)";

// Borrows the effect and the stream, which must outlive it; only blockSize is its own.
struct CSession {
    CHostedEffect& effect;
    std::ostream& out;
    int blockSize = 512;
};

// Takes a text only when from_chars uses all of it, so "0.5x" and "+1" are refused. "nan" is
// refused too, because it fails both comparisons with the limits.
template <typename T>
T ParseNumber(const std::string& text, T least, T most) {
    T value{};
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value);
    if (result.ec == std::errc() && result.ptr == end && value >= least && value <= most)
        return value;
    std::ostringstream message;
    message << "'" << text << "' is no number from " << least << " to " << most;
    throw std::runtime_error(message.str());
}

void List(CSession& session, const std::string*) {
    CHostedEffect& effect = session.effect;
    // Alignment sticks to the stream, unlike setw. Without std::right after the name, the value
    // and the next row's index would be aligned left.
    for (int i = 0; i < effect.GetParameterCount(); ++i)
        session.out << std::setw(3) << i << "  " << std::left << std::setw(24)
                    << effect.GetText(effGetParamName, i) << std::right << std::fixed
                    << std::setprecision(4) << effect.GetParameter(i) << "  "
                    << effect.GetText(effGetParamDisplay, i) << ' '
                    << effect.GetText(effGetParamLabel, i) << '\n';
}

void Set(CSession& session, const std::string* arguments) {
    const int index = session.effect.FindParameter(arguments[0]);
    if (index < 0) throw std::runtime_error("there is no parameter '" + arguments[0] + "'");
    // The number is parsed before the call, so a bad one leaves the parameter as it was.
    session.effect.SetParameter(index, ParseNumber(arguments[1], 0.0f, 1.0f));
}

// Load and Save call this first, so Save starts no file for a plug-in without chunks.
void RequireChunks(CHostedEffect& effect) {
    if (!effect.HasChunks()) throw std::runtime_error("the plug-in has no state to load or save");
}

void Load(CSession& session, const std::string* arguments) {
    RequireChunks(session.effect);
    std::ifstream file(arguments[0], std::ios::binary);
    std::ostringstream chunk;
    // An empty file counts as unreadable: inserting no characters sets the failbit of chunk.
    chunk << file.rdbuf();
    if (!file || !chunk) throw std::runtime_error("cannot read '" + arguments[0] + "'");
    if (!session.effect.SetChunk(chunk.str()))
        throw std::runtime_error("the plug-in does not take '" + arguments[0] + "' for its state");
}

void Save(CSession& session, const std::string* arguments) {
    RequireChunks(session.effect);
    CNewFile file(arguments[0]);
    std::ofstream stream(file.GetWorkPath(), std::ios::binary);
    stream << session.effect.GetChunk();
    // Closing flushes what is still buffered, so the check has to come after it; the file must
    // also be closed before Finish renames it.
    stream.close();
    if (!stream) throw std::runtime_error("cannot write '" + arguments[0] + "'");
    file.Finish();
}

void SetBlockSize(CSession& session, const std::string* arguments) {
    // Allows 1 to 65536 frames, for the render steps that follow. With 0, RenderFile's loop would
    // never get any further.
    session.blockSize = ParseNumber(arguments[0], 1, 1 << 16);
}

void Sound(CSession&, const std::string* arguments) {
    WriteSound(arguments[0]);
}

void Render(CSession& session, const std::string* arguments) {
    RenderFile(session.effect, arguments[0], arguments[1], session.blockSize);
}

void ShowEditor(CSession& session, const std::string*) {
    CEditorWindow window(session.effect);
    // The minute is no limit for the user: only IsClosed ends the loop.
    while (!window.IsClosed())
        window.Run(std::chrono::minutes(1));
}

void TakePicture(CSession& session, const std::string* arguments) {
    CEditorWindow window(session.effect);
    window.Run(std::chrono::milliseconds(500)); // for editors that fill in their values later
    WritePng(window.TakePicture(), arguments[0]);
}

// run reads its arguments unchecked, so argumentCount must cover every index that it uses;
// ReadSteps makes sure that so many words are there.
struct CCommand {
    const char* name;
    size_t argumentCount;
    void (*run)(CSession& session, const std::string* arguments);
};

constexpr CCommand kCommands[] = {{"list", 0, List},          {"set", 2, Set},
                                  {"load", 1, Load},          {"save", 1, Save},
                                  {"block", 1, SetBlockSize}, {"sound", 1, Sound},
                                  {"render", 2, Render},      {"editor", 0, ShowEditor},
                                  {"picture", 1, TakePicture}};

// Both pointers are borrowed, arguments from the vector given to ReadSteps, which must stay
// unchanged while steps are in use. For a last command without arguments it points past the end
// and must not be read.
struct CStep {
    const CCommand* command;
    const std::string* arguments;
};

// Reads the whole line before anything runs, so that a slip at its end leaves nothing half done.
std::vector<CStep> ReadSteps(const std::vector<std::string>& arguments) {
    std::vector<CStep> steps;
    // Starts at 1, for word 0 is the plug-in. Arguments are skipped unseen, so in "save list" the
    // second word is a file name, not a command.
    for (size_t i = 1; i < arguments.size();) {
        const auto* command = std::ranges::find(kCommands, arguments[i], &CCommand::name);
        if (command == std::end(kCommands))
            throw std::runtime_error("there is no command '" + arguments[i] + "'");
        // The difference counts the command itself: for "plug-in set NAME" it is 3 - 1 = 2, not
        // more than the 2 arguments needed, so this throws.
        if (arguments.size() - i <= command->argumentCount)
            throw std::runtime_error("'" + arguments[i] + "' lacks an argument");
        steps.push_back({command, arguments.data() + i + 1});
        i += 1 + command->argumentCount;
    }
    return steps;
}

} // namespace

int RunCommands(const std::vector<std::string>& arguments, std::ostream& out,
                std::ostream& errors) {
    // Needs a plug-in and at least one command. Wrong usage returns 2, a failure later on 1.
    if (arguments.size() < 2) {
        errors << kUsage;
        return 2;
    }
    try {
        // Names and argument counts are checked before the plug-in is loaded; the values of
        // arguments only when their step runs.
        const std::vector<CStep> steps = ReadSteps(arguments);
        CHostedEffect effect(arguments[0]);
        CSession session{effect, out};
        for (const CStep& step : steps)
            step.command->run(session, step.arguments);
        return 0;
    } catch (const std::exception& error) {
        errors << "vsthost: " << error.what() << '\n';
        return 1;
    }
}

} // namespace VSTHost
