#pragma once

#include "SkinEngine/parser/CSkinFiles.h"
#include "SkinEngine/parser/IParsedTemplate.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Core/IMessageLog.h"
#include "foundation/Serialization/ISerializable.h"

#include <functional>

namespace Vantor::AppEngine {

class CPreprocessor;
class CXmlFileReader;

/// Reads skin and model files: expands their includes, definitions, templates, repeats and
/// variables, and hands every element that is left to the handler registered for its tag.
///
/// A fault is written to the log and fails the parse, but the reading goes on, so that one report
/// shows them all. Only a file that expands beyond all reason is given up. One thread at a time;
/// two parsers may run at once.
class CSkinParser : public IParserElementHandler, public CSkinFiles {
public:
    /// False fails the parse. The close handler runs whatever the open handler has answered.
    using OpenHandler = std::function<bool(const Containers::IConstNamedAttributes&)>;
    using CloseHandler = std::function<bool()>;

    /// What a fresh parser must know to replay recorded content as if it stood in its file.
    class CPublicState : public Serialization::ISerializable {
    public:
        explicit CPublicState(CSkinParser& parser) : parser_(parser) {}
        bool Serialize(Serialization::IWriteDataStream& stream) const override;
        bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    private:
        CSkinParser& parser_;
    };

    /// The log is borrowed and may be null.
    explicit CSkinParser(Core::IMessageLog* log);
    CSkinParser(const CSkinParser&) = delete;
    CSkinParser& operator=(const CSkinParser&) = delete;
    ~CSkinParser() override;

    // Each replaces the tag's previous handler; false for a null tag. Not from inside a handler.
    bool RegisterOpenHandler(const char* tag, OpenHandler handler);
    bool RegisterCloseHandler(const char* tag, CloseHandler handler);
    /// Drops all handlers but those of the directives, and a recording that was left running.
    void Reset();

    /// The element that must be the root of the next files; "" accepts any.
    void SetRootElement(const char* name);
    /// For the next ParseFile, at whose end all variables are removed.
    void SetVariable(const char* name, const char* value);
    /// How much one parse may expand to, counted in elements of ordinary size.
    void SetExpansionLimit(int elements);
    /// How much of that the running parse or replay has used.
    int GetExpansion() const;
    /// For a handler whose object takes far more than its element does. When that is more than is
    /// left, the parse fails and ends after this element.
    void AddExpansion(std::size_t bytes);

    /// Not from inside a handler. Nothing that the file defines outlives the call.
    bool ParseFile(const char* path);
    /// The last start tag read from a file: during a replay, that of the template's instance.
    const char* GetCurrentElementName() const { return currentElement_; }

    const char* GetCurrentFile() const { return currentFile_; }

    /// From an open handler: what the element contains is recorded instead of handled, until its
    /// close handler calls StopRecording. The attributes, which may be null, are kept for that one.
    void StartRecording(std::unique_ptr<Containers::CNamedAttributes> attributes = nullptr);
    /// Null when nothing was being recorded.
    std::unique_ptr<IParsedTemplate>
    StopRecording(std::unique_ptr<Containers::CNamedAttributes>* attributes = nullptr);

    CPublicState& GetPublicState() { return publicState_; }

    bool OnStartElement(const char* tag, Containers::INamedAttributes& attributes) override;
    bool OnEndElement(const char* tag) override;
    bool AllowReplay(std::size_t bytes) override;

private:
    friend class CPreprocessor;

    /// Reads one file inside the running parse.
    bool ParseSingleFile(const char* path);
    int GetCurrentLine() const;

    Core::IMessageLog* log_;
    Core::CCharString currentFile_;
    Core::CCharString currentElement_;
    const CXmlFileReader* reader_ = nullptr; // of the innermost file being read
    CPublicState publicState_{*this};
    std::unique_ptr<CPreprocessor> preprocessor_;
};

} // namespace Vantor::AppEngine
