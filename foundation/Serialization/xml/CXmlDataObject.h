#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/Serialization/xml/CXmlBaseDataObject.h"

#include <memory>

class TiXmlDocument;

namespace Vantor::Serialization {

/// A whole XML document; its values are those of the root element. Every file of the system, the
/// state given to hosts and the clipboard are such documents.
///
/// Documents come from hosts and from other people. One that is cut short, broken or nested beyond
/// reason fails to load; the object then has no element, and every read and write returns false
/// until another one has been loaded.
///
/// What is printed or written to a file loads again: where a document has more values than can be
/// read in time, its most crowded elements lose theirs first. Small ones never do.
class CXmlDataObject : public CXmlBaseDataObject {
public:
    explicit CXmlDataObject(const char* rootName, EXmlLayout layout = EXmlLayout::Attributes);
    ~CXmlDataObject() override;
    CXmlDataObject(const CXmlDataObject&) = delete;
    CXmlDataObject& operator=(const CXmlDataObject&) = delete;

    /// Whether all that was written would load again. Ask before printing or writing a file.
    bool IsComplete() const;

    /// The document on one line.
    bool Print(Core::CCharString& out);
    /// Takes a document with any root. No terminator is needed, and what follows the root is
    /// ignored.
    bool Parse(const char* data, int size);

    bool LoadFile(const char* path);
    /// The old file stays as it was unless the new one is complete. False, too, when the old one is
    /// write-protected.
    bool WriteFile(const char* path);

private:
    bool Load(std::string_view text);
    /// False without a document.
    bool MakeLoadable();

    std::unique_ptr<TiXmlDocument> document_;
};

} // namespace Vantor::Serialization
