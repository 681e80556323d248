#pragma once

#include "SkinEngine/parser/IParserElementHandler.h"
#include "foundation/Core/CCharString.h"
#include "foundation/Core/IMessageLog.h"

namespace Vantor::AppEngine {

class CExpansionBudget;

/// Reads the elements of one XML file into a handler, as UTF-8. The only place that knows the XML
/// library. Nothing but that file is opened: no external entity, DTD or schema. Lives on the stack
/// of the skin parser, one for each file that is open.
class CXmlFileReader {
public:
    /// lastTag follows the start tags as they are read.
    CXmlFileReader(IParserElementHandler& handler, CExpansionBudget& budget,
                   Core::CCharString& lastTag, Core::IMessageLog* log)
        : handler_(handler), budget_(budget), lastTag_(lastTag), log_(log) {}

    /// False when the text is faulty or the budget is used up; what the handler answers is its own
    /// affair. Messages call the file by the name given.
    bool Read(const char* path, const char* nameInMessages);
    /// 0 outside Read.
    int GetCurrentLine() const;

private:
    class CCallbacks;

    IParserElementHandler& handler_;
    CExpansionBudget& budget_;
    Core::CCharString& lastTag_;
    Core::IMessageLog* log_;
    const CCallbacks* callbacks_ = nullptr;
};

} // namespace Vantor::AppEngine
