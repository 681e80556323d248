/*
 * Implements the directives of the skin preprocessor, which include files, set variables, record
 * templates and repeat stretches of elements. RegisterDirectives binds each tag to an open handler
 * and, where a body follows, to a close handler. The open handlers of DEFINE, UNDEFINE, TEMPLATE
 * and REPEAT switch the mode for the elements inside, and their close handlers switch back to
 * Expand. Formulas and repeats draw on a shared budget, which limits how far a small skin can
 * expand.
 */
#include "SkinEngine/Formula/ParseFormula.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/preprocessor/CPreprocessor.h"
#include "foundation/Containers/Attributes.h"
#include "foundation/Core/CCharStringTokenizer.h"
#include "foundation/System/files/SystemFolders.h"

#include <cmath>
#include <utility>

namespace Vantor::AppEngine {

using Containers::CNamedAttributes;
using Core::CCharString;

namespace {

// One fixed identifier is enough, since OnRepeatEnd empties the recorder before the body can start
// another REPEAT.
constexpr const char* kRepeatTemplateId = "RepeatTemplate";
constexpr int kMaxNestedIncludes = 64;

/// Whole numbers come without a point, and -0 without its sign.
CCharString DoubleToString(double value) {
    CCharString text;
    text.Format("%.20g", value + 0.0);
    return text;
}

} // namespace

void CPreprocessor::RegisterDirectives() {
    const auto bind = [this](auto handler) { return std::bind_front(handler, this); };
    const auto enter = [this](EMode mode) {
        // Takes any arguments, because open handlers get attributes and close handlers get none.
        return [this, mode](const auto&...) { return SetMode(mode); };
    };
    handlers_["INCLUDE"].open = bind(&CPreprocessor::OnInclude);
    handlers_["INCLUDE_ONCE"].open = bind(&CPreprocessor::OnIncludeOnce);
    handlers_["DEFINE"] = {enter(EMode::Define), enter(EMode::Expand)};
    handlers_["UNDEFINE"] = {enter(EMode::Undefine), enter(EMode::Expand)};
    handlers_["TEMPLATE"] = {bind(&CPreprocessor::OnTemplateBegin),
                             bind(&CPreprocessor::OnTemplateEnd)};
    handlers_["VARIABLE"].open = bind(&CPreprocessor::OnVariable);
    handlers_["LOCAL_VARIABLE"].open = bind(&CPreprocessor::OnLocalVariable);
    handlers_["REPEAT"] = {bind(&CPreprocessor::OnRepeatBegin), bind(&CPreprocessor::OnRepeatEnd)};
    handlers_["SCRIPT"].open = bind(&CPreprocessor::OnScript);
}

void CPreprocessor::SetPredefinedVariables() {
    const CCharString applications = System::GetProgramFilesFolder();
    SetVariable("_SYSTEM_TYPE_", "Mac");
    SetVariable("_PROGRAM_FILES_PATH_", applications);
    SetVariable("_PROGRAM_FILES_PATH_X86_", applications);
    SetVariable("_PROGRAM_FILES_PATH_X64_", applications);
    SetVariable("_PROCESSOR_ARCHITECTURE_", "x64");
}

bool CPreprocessor::SetMode(EMode mode) {
    mode_ = mode;
    return true;
}

CCharString CPreprocessor::GetIncludedPath(const Attributes& attributes) const {
    return parser_.GetFileAttribute(attributes, "file").value_or("");
}

bool CPreprocessor::OnInclude(const Attributes& attributes) {
    // Once the brake is pulled, further includes fail without a message of their own.
    if (includes_.IsPulled()) return false;
    const CCharString path = GetIncludedPath(attributes);
    if (includes_.GetDepth() >= kMaxNestedIncludes) {
        includes_.Pull();
        return LogError(log_, path, ": files include each other too deeply.");
    }
    const CNesting running = includes_.Enter();
    // Marks the part of the stack that belongs to the including side; only what the file left
    // above it is closed.
    const std::size_t openBefore = openElements_.size();
    const bool isRead = parser_.ParseSingleFile(path);
    // A file that breaks off leaves elements open. The end tags that follow are not theirs.
    while (openElements_.size() > openBefore && !budget_.IsExhausted())
        OnEndElement("");
    return isRead;
}

bool CPreprocessor::OnIncludeOnce(const Attributes& attributes) {
    // The path is noted before the file is read, so a file that reaches itself through
    // INCLUDE_ONCE is skipped, which counts as success. A plain INCLUDE neither checks nor fills
    // the set.
    const bool isNew = includedOnce_.insert(GetIncludedPath(attributes).GetString()).second;
    return !isNew || OnInclude(attributes);
}

bool CPreprocessor::OnTemplateBegin(const Attributes& attributes) {
    // Set even when BeginTemplate refuses, so that the body goes to the recorder, which drops it,
    // instead of being expanded.
    SetMode(EMode::RecordTemplate);
    return templateRecorder_.BeginTemplate(attributes);
}

bool CPreprocessor::OnTemplateEnd() {
    SetMode(EMode::Expand);
    return templateRecorder_.EndTemplate();
}

bool CPreprocessor::OnVariable(const Attributes& attributes) {
    const char* const id = attributes.GetValue("id");
    if (!id || !*id) return LogError(log_, "mandatory id for VARIABLE attribute empty or missing");
    if (variables_.GetValue(id) && !Containers::IsAttributeEqual(attributes, "override", "true"))
        LogWarning(log_, id,
                   " variable already in use. New definition will overwrite previous one.");
    // A formula takes precedence over a value. An invalid one leaves an earlier definition in
    // place.
    const char* const formula = attributes.GetValue("formula");
    if (!formula) {
        SetVariable(id, attributes.GetValue("value"));
        return true;
    }
    const std::optional<double> value = Evaluate(formula);
    if (!value) return LogError(log_, id, ":'", formula, "' is an invalid formula.");
    SetVariable(id, DoubleToString(*value));
    return true;
}

bool CPreprocessor::OnLocalVariable(const Attributes& attributes) {
    const char* const id = attributes.GetValue("id");
    // Must be asked before OnVariable sets the name. A name that exists already is not listed as
    // local; its value is simply overwritten.
    if (id && *id && !variables_.GetValue(id)) localVariables_.push_back({scopeDepth_ - 1, id});
    return OnVariable(attributes);
}

bool CPreprocessor::OnRepeatBegin(const Attributes& attributes) {
    bool isSound = ReadIntegerAttribute(attributes, "count", repeat_.count);
    isSound &= ReadIntegerAttribute(attributes, "start", repeat_.start);
    const char* const indexList = attributes.GetValue("index_list");
    if (indexList && attributes.GetValue("count"))
        LogWarning(log_, "REPEAT: index_list attribute overrides count attribute");
    const char* const indexName = attributes.GetValue("index_name");
    repeat_.indexList = indexList;
    repeat_.indexName = indexName ? indexName : "index";
    // Recording starts even if count or start was invalid, so that the body is taken up and the
    // end tag finds its template. An invalid count has become 0 and gives no pass, unless there is
    // an index_list.
    SetMode(EMode::RecordRepeat);
    repeatRecorder_.AddTemplate(kRepeatTemplateId, CNamedAttributes());
    return isSound;
}

bool CPreprocessor::OnRepeatEnd() {
    // Put aside: the body may hold a REPEAT of its own.
    const CRepeat repeat = repeat_;
    // Detached first, because Reset deletes what the recorder still holds. The mode must be back
    // at Expand before the first replay, or the body would be recorded again.
    const auto body = repeatRecorder_.GetTemplatesMap().Detach(kRepeatTemplateId);
    repeatRecorder_.Reset();
    SetMode(EMode::Expand);

    const auto replay = [&](const char* index) {
        CNamedAttributes parameters;
        parameters.SetValue(repeat.indexName, index);
        if (budget_.SpendAttributes(parameters)) Replay(*body, parameters);
    };
    if (!repeat.indexList.IsEmpty()) {
        // The tokens are passed on as text: "a;b;c" gives three passes, each charged as it comes.
        Core::CCharStringTokenizer indices(repeat.indexList, ';');
        for (indices.First(); !indices.IsEnd() && budget_.SpendElements(1); indices.Next())
            replay(indices.GetToken());
    } else if (repeat.count > 0 && budget_.SpendElements(repeat.count)) {
        // The passes are paid for in advance, but the body spends too, hence the check in each
        // round. With start 5 and count 3 the indices are 5, 6 and 7. The index is a long, 64 bits
        // wide on macOS, so that start + i does not overflow.
        for (long i = 0; i < repeat.count && !budget_.IsExhausted(); ++i)
            replay(std::to_string(repeat.start + i).c_str());
    }
    return true;
}

bool CPreprocessor::OnScript(const Attributes& attributes) {
    if (!attributes.GetValue("src"))
        return LogError(log_, "SCRIPT: missing mandatory src attribute.");
    LogWarning(log_, "SCRIPT: current engine does not supports scripts.");
    return true;
}

bool CPreprocessor::ReadIntegerAttribute(const Attributes& attributes, const char* name,
                                         int& value) {
    const char* const text = Core::OrEmpty(attributes.GetValue(name));
    value = 0;
    if (!*text) return true;
    std::optional<double> number;
    // Text that is an integer to its last character is read directly; anything else goes through
    // Evaluate, and a result of 2.5 is truncated to 2.
    if (Core::StringToInt(text, value) == Core::StringLength(text))
        Core::StringToDouble(text, number.emplace()); // as an int, a huge number has wrapped
    else
        number = Evaluate(text);
    value = Core::TruncateToInt(number.value_or(0));
    if (number) return true;
    return LogError(log_, "Line ", std::to_string(parser_.GetCurrentLine()).c_str(), ":'", text,
                    "' is an invalid formula.");
}

std::optional<double> CPreprocessor::Evaluate(const char* formula) {
    // A refusal by the budget gives the same empty result as a formula that does not parse or
    // whose value is not finite, so callers report them all as invalid.
    if (!budget_.SpendFormula(std::strlen(formula))) return {};
    const auto constant = Math::ParseConstantFormula(formula);
    if (!constant || !std::isfinite(constant->GetValue())) return {};
    return constant->GetValue();
}

} // namespace Vantor::AppEngine
