/*
 * Drives the parse of a skin file and the files nested in it. ParseFile brackets the work with
 * BeginParse and EndParse and sets the root folder; ParseSingleFile runs a CXmlFileReader whose
 * elements go to the preprocessor, which holds the handlers, variables, recording and budget. Most
 * other methods only pass their call on to it. The current file, element and reader are shared
 * state that tells where the parse stands.
 */
#include "SkinEngine/parser/CSkinParser.h"

#include "SkinEngine/parser/CXmlFileReader.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/preprocessor/CPreprocessor.h"
#include "foundation/Serialization/Values.h"
#include "foundation/System/files/CFilePath.h"

#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr const char* kRootFolderKey = "rootFilePath";
constexpr const char* kCurrentFileKey = "currentFile";

System::CFilePath Normalized(const char* text) {
    System::CFilePath path(text);
    path.Normalize();
    return path;
}

} // namespace

bool CSkinParser::CPublicState::Serialize(Serialization::IWriteDataStream& stream) const {
    // The single & is deliberate: unlike &&, it writes the second value even when the first one
    // fails.
    return stream.WriteString(kRootFolderKey, parser_.rootFolder_) &
           stream.WriteString(kCurrentFileKey, parser_.currentFile_);
}

bool CSkinParser::CPublicState::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool isRead = Serialization::ReadValue(stream, kRootFolderKey, parser_.rootFolder_) &
                        Serialization::ReadValue(stream, kCurrentFileKey, parser_.currentFile_);
    // An incremental stream may leave out either value; what is not read then does not count as a
    // failure.
    return isRead || stream.IsIncremental();
}

// preprocessor_ is declared last, so the members it can reach through *this are built before it
// and destroyed after it.
CSkinParser::CSkinParser(Core::IMessageLog* log)
    : log_(log), preprocessor_(std::make_unique<CPreprocessor>(*this, log)) {}

// Defined here because unique_ptr needs the complete CPreprocessor to delete it, and the header
// only declares that class.
CSkinParser::~CSkinParser() = default;

bool CSkinParser::RegisterOpenHandler(const char* tag, OpenHandler handler) {
    // Open and close handlers are set separately, so replacing one leaves the tag's other one in
    // place.
    if (tag) preprocessor_->GetHandlers(tag).open = std::move(handler);
    return tag != nullptr;
}

bool CSkinParser::RegisterCloseHandler(const char* tag, CloseHandler handler) {
    if (tag) preprocessor_->GetHandlers(tag).close = std::move(handler);
    return tag != nullptr;
}

void CSkinParser::Reset() {
    preprocessor_->ResetHandlers();
}

void CSkinParser::SetRootElement(const char* name) {
    preprocessor_->SetRootElement(name);
}

void CSkinParser::SetVariable(const char* name, const char* value) {
    preprocessor_->SetVariable(name, value);
}

void CSkinParser::SetExpansionLimit(int elements) {
    preprocessor_->GetBudget().SetLimit(elements);
}

int CSkinParser::GetExpansion() const {
    return preprocessor_->GetBudget().GetSpentElements();
}

void CSkinParser::AddExpansion(std::size_t bytes) {
    preprocessor_->GetBudget().SpendBytes(bytes);
}

bool CSkinParser::ParseFile(const char* path) {
    preprocessor_->BeginParse();
    // Must come before ParseSingleFile, which makes the file's name relative to this folder, and
    // stay until the nested files are done.
    rootFolder_ = Normalized(path).GetFolder().c_str();
    const bool isParsed = ParseSingleFile(path);
    preprocessor_->EndParse();
    rootFolder_ = "";
    return isParsed;
}

void CSkinParser::StartRecording(std::unique_ptr<Containers::CNamedAttributes> attributes) {
    preprocessor_->StartRecording(std::move(attributes));
}

std::unique_ptr<IParsedTemplate>
CSkinParser::StopRecording(std::unique_ptr<Containers::CNamedAttributes>* attributes) {
    return preprocessor_->StopRecording(attributes);
}

bool CSkinParser::OnStartElement(const char* tag, Containers::INamedAttributes& attributes) {
    return preprocessor_->OnStartElement(tag, attributes);
}

bool CSkinParser::OnEndElement(const char* tag) {
    return preprocessor_->OnEndElement(tag);
}

bool CSkinParser::AllowReplay(std::size_t bytes) {
    return preprocessor_->AllowReplay(bytes);
}

bool CSkinParser::ParseSingleFile(const char* path) {
    if (!IsExistingFile(path)) return LogError(log_, path, ": file does not exist");
    System::CFilePath file = Normalized(path);
    // currentFile_ gets the full path, while messages get the relative one made below. The outer
    // value is put back at the end, so that after a nested file the including one is current
    // again.
    const Core::CCharString outerFile = std::exchange(currentFile_, file.GetString());
    file.MakeRelative(rootFolder_);

    CXmlFileReader reader(*preprocessor_, preprocessor_->GetBudget(), currentElement_, log_);
    const CXmlFileReader* const outerReader = std::exchange(reader_, &reader);
    const bool isRead = reader.Read(path, file.GetString());
    // The reader lives on this stack frame, so the pointer to it must not stay behind.
    reader_ = outerReader;
    currentFile_ = outerFile;
    // The reader ignores what the handlers answer, so their failures have to be asked for here.
    return isRead && !preprocessor_->HasFailed();
}

int CSkinParser::GetCurrentLine() const {
    return reader_ ? reader_->GetCurrentLine() : 0;
}

} // namespace Vantor::AppEngine
