#pragma once

#include "foundation/Containers/INamedAttributes.h"

namespace Vantor::AppEngine {

/// Where the elements of a file or of a replayed template go. Start and end tags come properly
/// nested. False tells of a fault, which never stops the sender.
class IParserElementHandler {
public:
    /// The attributes live for this call only, and the handler may rewrite them.
    virtual bool OnStartElement(const char* tag, Containers::INamedAttributes& attributes) = 0;
    virtual bool OnEndElement(const char* tag) = 0;
    /// Asked before a replay works on an element of this many bytes. False ends the replay where it
    /// stands, without its end tags.
    virtual bool AllowReplay(std::size_t /*bytes*/) { return true; }
    virtual ~IParserElementHandler() = default;
};

} // namespace Vantor::AppEngine
