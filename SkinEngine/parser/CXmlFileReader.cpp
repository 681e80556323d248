/*
 * Loads one file into memory, has Xerces parse it and passes its tags on to the handler as UTF-8.
 * Read charges the budget while loading and then runs a CCallbacks object, which receives the
 * library's events. Faults in the text clear isSound_, which becomes the result of Run. A refused
 * declaration or an exhausted budget throws CStopReading instead, which Read turns into false.
 */
#include "SkinEngine/parser/CXmlFileReader.h"

#include "SkinEngine/parser/CEntityGuard.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/preprocessor/CExpansionBudget.h"
#include "foundation/Containers/CNamedAttributes.h"

#include <array>
#include <cstdio>
#include <optional>
#include <string>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax/Locator.hpp>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/sax2/Attributes.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/PlatformUtils.hpp>
#include <xercesc/util/SecurityManager.hpp>
#include <xercesc/util/XMLUni.hpp>

namespace Vantor::AppEngine {

namespace {

/// Thrown from a callback: the only way to stop the library.
struct CStopReading {};

/// Started once and never ended: the host, or another plug-in in it, may use the library too.
bool StartXmlLibrary() {
    // The static runs this once, even when several threads arrive together, and keeps the answer:
    // after a false, later calls do not try again.
    static const bool isStarted = [] {
        try {
            xercesc::XMLPlatformUtils::Initialize("en_US");
            return true;
        } catch (const xercesc::XMLException&) {
            return false;
        }
    }();
    return isStarted;
}

/// The library's own conversion follows the process's locale.
std::string ToUtf8(const XMLCh* text) {
    std::string utf8;
    for (; text && *text; ++text) {
        char32_t code = *text;
        // Joins a surrogate pair: D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600. Looking at
        // text[1] stays in bounds, because *text is not the terminator.
        if ((code & 0xFC00) == 0xD800 && (text[1] & 0xFC00) == 0xDC00)
            code = 0x10000 + ((code & 0x3FF) << 10) + (*++text & 0x3FF);
        constexpr std::array<unsigned char, 4> kLeadBits = {0, 0xC0, 0xE0, 0xF0};
        // Counts the bytes after the first: 0 below 0x80, 1 below 0x800, 2 below 0x10000, else 3.
        // For 0xE9 it is 1, which gives C3 A9; for 0x1F600 it is 3, which gives F0 9F 98 80.
        const int following = (code >= 0x80) + (code >= 0x800) + (code >= 0x10000);
        utf8 += static_cast<char>(kLeadBits[following] | code >> (6 * following));
        for (int i = following - 1; i >= 0; --i)
            utf8 += static_cast<char>(0x80 | ((code >> (6 * i)) & 0x3F));
    }
    return utf8;
}

class CXMLNamedAttributes : public Containers::CNamedAttributes {
public:
    explicit CXMLNamedAttributes(const xercesc::Attributes& list) {
        for (XMLSize_t i = 0; i < list.getLength(); ++i)
            SetValue(ToUtf8(list.getQName(i)).c_str(), ToUtf8(list.getValue(i)).c_str());
    }
};

/// Nothing when the file cannot be opened. Stops when the budget is used up.
std::optional<std::string> LoadFile(const char* path, CExpansionBudget& budget) {
    // unique_ptr does not call fclose for a null file, so the early return below is fine.
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path, "rb"), std::fclose);
    if (!file) return {};
    std::string text;
    char block[4096];
    while (const std::size_t size = std::fread(block, 1, sizeof block, file.get())) {
        // Each block is paid for before it is kept, so a huge file cannot fill the memory first. A
        // 10000-byte file is charged as 4096, 4096 and 1808. On a refusal the text read so far is
        // returned, not an empty optional.
        if (!budget.SpendBytes(size)) break;
        text.append(block, size);
    }
    return text;
}

} // namespace

class CXmlFileReader::CCallbacks : public xercesc::DefaultHandler {
public:
    // Borrows text and fileName, which must outlive the object. Registering with the owner lets
    // GetCurrentLine answer while the parse runs.
    CCallbacks(CXmlFileReader& owner, const std::string& text, const char* fileName)
        : owner_(owner), text_(text), fileName_(fileName), entities_(text) {
        owner_.callbacks_ = this;
    }
    // Also runs when CStopReading unwinds the stack, so the owner is never left with a dangling
    // pointer.
    ~CCallbacks() override { owner_.callbacks_ = nullptr; }

    bool Run() {
        using xercesc::XMLUni;
        // Declared before the reader, so that it outlives the reader, which only holds a pointer
        // to it.
        xercesc::SecurityManager limits;
        const std::unique_ptr<xercesc::SAX2XMLReader> reader(
            xercesc::XMLReaderFactory::createXMLReader());
        reader->setFeature(XMLUni::fgXercesSchema, false);
        reader->setFeature(XMLUni::fgXercesLoadSchema, false);
        reader->setFeature(XMLUni::fgXercesLoadExternalDTD, false);
        reader->setFeature(XMLUni::fgXercesDisableDefaultEntityResolution, true);
        reader->setProperty(XMLUni::fgXercesSecurityManager, &limits);
        reader->setContentHandler(this);
        // Without this the library would not report declarations, and neither the entity check nor
        // the attribute limit would run.
        reader->setDeclarationHandler(this);
        reader->setErrorHandler(this);
        // The source reads the bytes of text_ in place, and "skin" is only the name it goes by.
        // Xerces works out the encoding itself, which is why the file is loaded as raw bytes.
        reader->parse(xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(text_.data()),
                                                 text_.size(), "skin"));
        return isSound_;
    }

    int GetLine() const { return locator_ ? static_cast<int>(locator_->getLineNumber()) : 0; }

private:
    void setDocumentLocator(const xercesc::Locator* locator) override { locator_ = locator; }

    void startElement(const XMLCh*, const XMLCh*, const XMLCh* name,
                      const xercesc::Attributes& list) override {
        const std::string tag = ToUtf8(name);
        // Set before the handler is called, so that the handler already sees its own tag as the
        // current one. End tags leave it alone.
        owner_.lastTag_.Set(tag.c_str(), false);
        // A local copy that the handler may change; it is gone after this call, so no reference to
        // it may be kept.
        CXMLNamedAttributes attributes(list);
        owner_.handler_.OnStartElement(tag.c_str(), attributes);
        // Checked after the handler, since handling the element can itself use up the budget.
        StopWhenExhausted();
    }

    void endElement(const XMLCh*, const XMLCh*, const XMLCh* name) override {
        owner_.handler_.OnEndElement(ToUtf8(name).c_str());
        StopWhenExhausted();
    }

    void internalEntityDecl(const XMLCh* name, const XMLCh* value) override {
        // Called at the declaration, before any reference in the content is expanded, so a refused
        // entity never gets to grow.
        if (!entities_.Accept(ToUtf8(name), ToUtf8(value)))
            Refuse("entity '" + ToUtf8(name) + "' is too large or not a plain text");
    }

    // The library goes through all of them for each new one, and again for each element.
    void attributeDecl(const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*,
                       const XMLCh*) override {
        // Counts over the whole file, not per element: the 64th declaration passes and the 65th
        // ends the reading.
        if (++declaredAttributes_ > kMaxDeclaredAttributes)
            Refuse("too many attributes are declared");
    }

    void warning(const xercesc::SAXParseException& fault) override {
        Report(Core::kWarningMessage, "", fault);
    }
    void error(const xercesc::SAXParseException& fault) override {
        Report(Core::kErrorMessage, "line ", fault);
    }
    void fatalError(const xercesc::SAXParseException& fault) override {
        Report(Core::kErrorMessage, kFatalPrefix, fault);
    }

    void Report(int kind, const char* prefix, const xercesc::SAXParseException& fault) {
        Report(kind, prefix, static_cast<int>(fault.getLineNumber()), ToUtf8(fault.getMessage()));
    }

    void Report(int kind, const char* prefix, int line, const std::string& message) {
        // Warnings leave the result alone. Errors and fatal errors make Run return false, though
        // after a plain error the parse goes on and can report more.
        if (kind == Core::kErrorMessage) isSound_ = false;
        LogMessage(
            owner_.log_, kind,
            {prefix, std::to_string(line).c_str(), ": ", message.c_str(), " (", fileName_, ")"});
    }

    [[noreturn]] void Refuse(const std::string& message) {
        // Reported before the throw, because the catch in Read adds no message.
        Report(Core::kErrorMessage, kFatalPrefix, GetLine(), message);
        throw CStopReading();
    }

    void StopWhenExhausted() const {
        // Throws without a message of its own.
        if (owner_.budget_.IsExhausted()) throw CStopReading();
    }

    static constexpr const char* kFatalPrefix = "Fatal error line ";
    static constexpr int kMaxDeclaredAttributes = 64;

    CXmlFileReader& owner_;
    const std::string& text_;
    const char* fileName_;
    CEntityGuard entities_;
    int declaredAttributes_ = 0;
    const xercesc::Locator* locator_ = nullptr;
    bool isSound_ = true;
};

bool CXmlFileReader::Read(const char* path, const char* nameInMessages) {
    if (!StartXmlLibrary()) return LogError(log_, "Unknown internal error");
    try {
        const std::optional<std::string> text = LoadFile(path, budget_);
        if (!text) return LogError(log_, path, ": file cannot be read");
        // The file itself is charged first, and when that is refused nothing is parsed. The
        // temporary CCallbacks refers to text, which lives until the end of the try block.
        return budget_.SpendFile() && CCallbacks(*this, *text, nameInMessages).Run();
    } catch (const CStopReading&) {
        return false;
    } catch (const xercesc::OutOfMemoryException&) {
        return LogError(log_, "Out of memory");
    } catch (...) {
        // Keeps exceptions from the library or from a handler inside this call: the caller gets
        // false and the log a message.
        return LogError(log_, "Internal error");
    }
}

int CXmlFileReader::GetCurrentLine() const {
    // callbacks_ is set only while a CCallbacks exists, which is during the parse and not while
    // the file is being loaded.
    return callbacks_ ? callbacks_->GetLine() : 0;
}

} // namespace Vantor::AppEngine
