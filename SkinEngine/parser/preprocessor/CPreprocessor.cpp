/*
 * Takes the start and end tags of a skin and decides what becomes of them: they are recorded, used
 * as definitions, dropped, replaced by a template's body or given to a handler. A start tag that
 * passes the checks on nesting and budget leaves an entry in openElements_, and its fate alone
 * tells the matching end tag what to do, even if the mode has changed in between. Replayed
 * templates send their elements back through OnStartElement and OnEndElement, so these methods run
 * recursively. BeginParse and EndParse enclose the work on one parse.
 */
#include "SkinEngine/parser/preprocessor/CPreprocessor.h"

#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/preprocessor/SubstituteReferences.h"

#include <utility>

namespace Vantor::AppEngine {

using Containers::CNamedAttributes;
using Containers::INamedAttributes;

namespace {

constexpr const char* kRecordedContentId = "RecordedContent";
constexpr int kMaxNestedInstances = 256;
/// Open elements and running replays together: what is built from them is walked recursively.
constexpr std::size_t kMaxNesting = 2048;

} // namespace

CPreprocessor::CPreprocessor(CSkinParser& parser, Core::IMessageLog* log)
    : parser_(parser), log_(log), definitions_(log),
      templateRecorder_("TEMPLATE", "TEMPLATE_INNER_CONTENT", log),
      repeatRecorder_("REPEAT", nullptr, log), budget_(log) {
    RegisterDirectives();
}

void CPreprocessor::ResetHandlers() {
    // Must come before the handlers are cleared, since open elements point to them.
    DropOpenElements();
    handlers_.clear();
    RegisterDirectives();
}

// Leaves the variables that are already set in place for the parse. Only EndParse clears them.
void CPreprocessor::BeginParse() {
    ForgetFile();
    SetPredefinedVariables();
}

void CPreprocessor::EndParse() {
    ForgetFile();
    variables_.Clear();
}

void CPreprocessor::DropOpenElements() {
    openElements_.clear();
    // The recorded content is returned and destroyed at once.
    StopRecording(nullptr);
    mode_ = EMode::Expand;
    scopeDepth_ = 0;
}

void CPreprocessor::ForgetFile() {
    // Comes first because open elements may hold suspended replays, which must not outlive their
    // templates.
    DropOpenElements();
    definitions_.Clear();
    templateRecorder_.Reset();
    repeatRecorder_.Reset();
    localVariables_.clear();
    includedOnce_.clear();
    isRootSeen_ = false;
    hasFailed_ = false;
    budget_.Restart();
}

void CPreprocessor::StartRecording(std::unique_ptr<CNamedAttributes> attributes) {
    // A recording that is already running goes on, and the new attributes are dropped.
    if (contentRecorder_) return;
    contentRecorder_ = std::make_unique<CTemplateParser>(nullptr, nullptr, nullptr);
    contentRecorder_->AddTemplate(kRecordedContentId, CNamedAttributes());
    recordedAttributes_ = std::move(attributes);
}

// Both members are emptied whether or not a recording was running. The template is detached from
// the recorder, which ends with this call, and the result is null when nothing was being recorded.
std::unique_ptr<IParsedTemplate>
CPreprocessor::StopRecording(std::unique_ptr<CNamedAttributes>* attributes) {
    auto kept = std::move(recordedAttributes_);
    if (attributes) *attributes = std::move(kept);
    const auto recorder = std::move(contentRecorder_);
    return recorder ? recorder->GetTemplatesMap().Detach(kRecordedContentId) : nullptr;
}

bool CPreprocessor::OnStartElement(const char* tag, INamedAttributes& attributes) {
    const CNesting call(callDepth_);
    // Running calls count too, because a template gets its entry in openElements_ only after its
    // replay has returned. Without them, templates nested in each other would go unnoticed.
    if (openElements_.size() + callDepth_ > kMaxNesting)
        return budget_.GiveUp("elements are nested too deeply");
    // No entry is pushed on refusal. That does not upset the pairing of tags, since OnEndElement
    // pops nothing once the budget is exhausted.
    if (!budget_.SpendElements(1) || !budget_.SpendAttributes(attributes)) return false;
    const bool isSound = Dispatch(tag, attributes);
    hasFailed_ |= !isSound;
    return isSound;
}

bool CPreprocessor::OnEndElement(const char* tag) {
    if (budget_.IsExhausted() || openElements_.empty()) return false;
    const CNesting call(callDepth_);
    // Taken off the stack before Close, which may resume a replay that pushes and pops entries of
    // its own.
    const COpenElement element = std::move(openElements_.back());
    openElements_.pop_back();
    const bool isSound = Close(tag, element);
    hasFailed_ |= !isSound;
    return isSound;
}

bool CPreprocessor::Open(EFate fate, bool result) {
    openElements_.push_back({fate});
    return result;
}

bool CPreprocessor::Dispatch(const char* tag, INamedAttributes& attributes) {
    switch (mode_) {
    case EMode::RecordRepeat:
        // Recorded as written: definitions and variables are not applied until the elements are
        // replayed and come here again.
        repeatRecorder_.RecordStartElement(tag, attributes);
        return Open(EFate::InRepeat);
    case EMode::RecordTemplate:
        templateRecorder_.RecordStartElement(tag, attributes);
        return Open(EFate::InTemplate);
    case EMode::Define:
        return Define(tag, attributes);
    case EMode::Undefine:
        definitions_.Undefine(tag);
        return Open(EFate::Dropped);
    case EMode::Expand:
        break;
    }
    return Expand(tag, attributes);
}

bool CPreprocessor::Define(const char* tag, INamedAttributes& attributes) {
    // Pushed before the checks, so that the end tag finds its entry when the definition is refused
    // too.
    Open(EFate::Dropped);
    if (const auto found = handlers_.find(tag); found != handlers_.end() && found->second.open)
        return LogError(log_, tag,
                        ": you cannot redefine reserved elements. Please choose another name for "
                        "your definition");
    if (!SubstituteVariables(attributes)) return false;
    definitions_.Define(tag, attributes);
    return true;
}

// Templates are looked up before handlers, so a template wins over a handler of the same name.
// They are also expanded while content is being recorded, which means that the recorder receives
// the elements of their bodies and not the template's tag.
bool CPreprocessor::Expand(const char* writtenTag, INamedAttributes& attributes) {
    const char* const tag = Resolve(writtenTag, attributes);
    if (!tag || !SubstituteVariables(attributes)) return Open(EFate::Dropped, false);
    if (IParsedTemplate* const body = templateRecorder_.GetTemplatesMap().Find(tag))
        return Instantiate(tag, *body, attributes);
    if (!contentRecorder_) return Handle(tag, attributes);
    contentRecorder_->RecordStartElement(tag, attributes);
    return Open(EFate::InContent);
}

bool CPreprocessor::Instantiate(const char* tag, IParsedTemplate& body,
                                const Attributes& parameters) {
    if (instances_.IsPulled()) return Open(EFate::Dropped, false);
    // With 256 replays of this body running, one more is refused. Pulling the brake then also
    // refuses the other templates until the outermost replay has returned.
    if (body.GetInstanceCount() >= kMaxNestedInstances) {
        instances_.Pull();
        LogWarning(log_, "Recursion detected: '", tag,
                   " has been recursively instantiated more than 256 times.");
        return Open(EFate::Dropped, false);
    }
    const CNesting running = instances_.Enter();
    // Null when the body was replayed to its end. Otherwise the rest waits in the entry below for
    // the end tag.
    auto suspended = Replay(body, parameters);
    // On top of the elements that the replay left open around its marker.
    openElements_.push_back({EFate::Instance, nullptr, std::move(suspended)});
    return true;
}

bool CPreprocessor::Handle(const char* tag, const Attributes& attributes) {
    const auto found = handlers_.find(tag);
    const CHandlers* const handlers = found == handlers_.end() ? nullptr : &found->second;
    // The entry and the scope exist before the handler runs, so elements that arrive during its
    // call lie above this one.
    openElements_.push_back({EFate::Handled, handlers});
    ++scopeDepth_;
    if (handlers && handlers->open) return handlers->open(attributes);
    // An unknown tag is no fault: its children are still expanded, and its end tag leaves the
    // scope as usual.
    LogInformation(log_, "Skipping '", tag, "': unknown tag");
    return true;
}

bool CPreprocessor::Close(const char* tag, const COpenElement& element) {
    bool isSound = true;
    switch (element.fate) {
    case EFate::Dropped:
        break;
    case EFate::InTemplate:
        templateRecorder_.RecordEndElement(tag);
        break;
    case EFate::InRepeat:
        repeatRecorder_.RecordEndElement(tag);
        break;
    case EFate::InContent:
        // The recording may have been stopped while this element was open. Its end tag then goes
        // nowhere.
        if (contentRecorder_) contentRecorder_->RecordEndElement(tag);
        break;
    case EFate::Instance:
        if (element.suspended) {
            // The second part of a body can instantiate templates as well, so it counts for the
            // recursion brake like the first.
            const CNesting running = instances_.Enter();
            element.suspended->Resume();
        }
        break;
    case EFate::Handled:
        // The handler closes before the scope is left, while the local variables of the element
        // still exist.
        if (element.handlers && element.handlers->close) isSound = element.handlers->close();
        LeaveScope();
        break;
    }
    return isSound;
}

bool CPreprocessor::CheckRoot(const char* tag) {
    if (rootElement_.IsEmpty()) return true;
    const bool isFirst = !std::exchange(isRootSeen_, true);
    // Sound if the first tag is the root or a later one is not. With the root Skin, a first tag
    // Button fails as true against false, and a later Skin as false against true.
    if (isFirst == (rootElement_ == tag)) return true;
    if (isFirst) return LogError(log_, "Invalid file: root element must be '", rootElement_, "'");
    return LogError(log_, "Invalid file: '", rootElement_, "' is reserved for root element");
}

const char* CPreprocessor::Resolve(const char* writtenTag, INamedAttributes& attributes) {
    const char* tag = writtenTag;
    // A chain without a circle passes each definition at most once and ends at a tag that is not
    // defined, hence one step more than there are definitions. With A based on B and B on Button,
    // the steps are A, B and Button. If B were based on A, the third step would end the loop and
    // the error would follow.
    for (std::size_t steps = 0; steps <= definitions_.GetCount(); ++steps) {
        if (!CheckRoot(tag)) return nullptr;
        const char* const baseType = definitions_.ApplyDefinition(tag, attributes);
        if (!baseType) return tag;
        // Charged at each step, because every definition in the chain can add attributes.
        if (!budget_.SpendAttributes(attributes)) return nullptr;
        tag = baseType;
    }
    LogError(log_, writtenTag, ": the base types of this definition form a circle.");
    return nullptr;
}

bool CPreprocessor::SubstituteVariables(INamedAttributes& attributes) {
    // A short reference can stand for a long text, so the attributes are charged again when the
    // substitution returns true. False from this method means that the budget refused them.
    return !SubstituteReferences(attributes, variables_) || budget_.SpendAttributes(attributes);
}

std::unique_ptr<IParsedTemplateInstance> CPreprocessor::Replay(IParsedTemplate& body,
                                                               const Attributes& parameters) {
    // The body runs one scope deeper than the element that called for it.
    ++scopeDepth_;
    auto suspended = body.Instantiate(parameters, this);
    LeaveScope();
    return suspended;
}

void CPreprocessor::LeaveScope() {
    --scopeDepth_;
    // Removes from the back, which relies on levels that never fall towards the end of the list.
    // With levels 1, 2 and 3 and the depth going from 3 to 2, only the last variable goes.
    while (!localVariables_.empty() && localVariables_.back().level > scopeDepth_) {
        // Must precede pop_back, which destroys the name.
        variables_.RemoveValue(localVariables_.back().name.c_str());
        localVariables_.pop_back();
    }
}

} // namespace Vantor::AppEngine
