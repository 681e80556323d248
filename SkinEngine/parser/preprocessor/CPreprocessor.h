#pragma once

#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/preprocessor/CDefineParser.h"
#include "SkinEngine/parser/preprocessor/CExpansionBudget.h"
#include "SkinEngine/parser/preprocessor/CNesting.h"
#include "SkinEngine/parser/preprocessor/CTemplateParser.h"

#include <set>
#include <string>

namespace Vantor::AppEngine {

/// The inside of the skin parser: decides for each element whether it is recorded, defines
/// something, stands for something else or goes to its handler. The directives are handlers like
/// any other; they are in Directives.cpp.
class CPreprocessor : public IParserElementHandler {
public:
    struct CHandlers {
        CSkinParser::OpenHandler open;
        CSkinParser::CloseHandler close;
    };

    CPreprocessor(CSkinParser& parser, Core::IMessageLog* log);

    CHandlers& GetHandlers(const char* tag) { return handlers_[tag]; }
    void ResetHandlers();
    void SetRootElement(const char* name) { rootElement_ = name; }
    void SetVariable(const char* name, const char* value) { variables_.SetValue(name, value); }
    CExpansionBudget& GetBudget() { return budget_; }

    void BeginParse();
    void EndParse();
    bool HasFailed() const { return hasFailed_ || budget_.IsExhausted(); }

    void StartRecording(std::unique_ptr<Containers::CNamedAttributes> attributes);
    std::unique_ptr<IParsedTemplate>
    StopRecording(std::unique_ptr<Containers::CNamedAttributes>* attributes);

    bool OnStartElement(const char* tag, Containers::INamedAttributes& attributes) override;
    bool OnEndElement(const char* tag) override;
    bool AllowReplay(std::size_t bytes) override { return budget_.SpendBytes(bytes); }

private:
    using Attributes = Containers::IConstNamedAttributes;

    /// What the directive that is open makes of the elements inside it.
    enum class EMode { Expand, Define, Undefine, RecordTemplate, RecordRepeat };

    /// What became of a start tag. Its end tag follows that, not the tables, which may have changed
    /// in between.
    enum class EFate { Dropped, InTemplate, InRepeat, InContent, Instance, Handled };

    struct COpenElement {
        EFate fate;
        const CHandlers* handlers = nullptr;
        std::unique_ptr<IParsedTemplateInstance> suspended = nullptr;
    };

    struct CLocalVariable {
        int level;
        std::string name;
    };

    struct CRepeat {
        int count = 0;
        int start = 0;
        Core::CCharString indexList;
        Core::CCharString indexName;
    };

    // Each of these pushes exactly one open element.
    bool Open(EFate fate, bool result = true);
    bool Dispatch(const char* tag, Containers::INamedAttributes& attributes);
    bool Define(const char* tag, Containers::INamedAttributes& attributes);
    bool Expand(const char* tag, Containers::INamedAttributes& attributes);
    bool Instantiate(const char* tag, IParsedTemplate& body, const Attributes& parameters);
    bool Handle(const char* tag, const Attributes& attributes);

    bool Close(const char* tag, const COpenElement& element);
    bool CheckRoot(const char* tag);
    /// The element that the tag stands for in the end; null when it is refused.
    const char* Resolve(const char* tag, Containers::INamedAttributes& attributes);
    bool SubstituteVariables(Containers::INamedAttributes& attributes);
    /// Replays the body in a scope of its own.
    std::unique_ptr<IParsedTemplateInstance> Replay(IParsedTemplate& body,
                                                    const Attributes& parameters);
    void LeaveScope();
    void DropOpenElements();
    void ForgetFile();

    void RegisterDirectives();
    void SetPredefinedVariables();
    bool SetMode(EMode mode);
    bool OnInclude(const Attributes& attributes);
    bool OnIncludeOnce(const Attributes& attributes);
    bool OnTemplateBegin(const Attributes& attributes);
    bool OnTemplateEnd();
    bool OnVariable(const Attributes& attributes);
    bool OnLocalVariable(const Attributes& attributes);
    bool OnRepeatBegin(const Attributes& attributes);
    bool OnRepeatEnd();
    bool OnScript(const Attributes& attributes);
    Core::CCharString GetIncludedPath(const Attributes& attributes) const;
    bool ReadIntegerAttribute(const Attributes& attributes, const char* name, int& value);
    std::optional<double> Evaluate(const char* formula);

    CSkinParser& parser_;
    Core::IMessageLog* log_;
    CoreUtilities::TTextMap<CHandlers> handlers_;
    Core::CCharString rootElement_;

    CDefineParser definitions_;
    CTemplateParser templateRecorder_;
    CTemplateParser repeatRecorder_;
    CRepeat repeat_;
    std::unique_ptr<CTemplateParser> contentRecorder_;
    std::unique_ptr<Containers::CNamedAttributes> recordedAttributes_;
    Containers::CNamedAttributes variables_;
    std::vector<CLocalVariable> localVariables_;
    std::set<std::string> includedOnce_;

    std::vector<COpenElement> openElements_; // after the templates, to which they refer
    EMode mode_ = EMode::Expand;
    int scopeDepth_ = 0;
    bool isRootSeen_ = false;
    bool hasFailed_ = false;

    CExpansionBudget budget_;
    int callDepth_ = 0;
    CRecursionBrake instances_;
    CRecursionBrake includes_;
};

} // namespace Vantor::AppEngine
