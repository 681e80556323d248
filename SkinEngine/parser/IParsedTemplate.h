#pragma once

#include "SkinEngine/parser/IParserElementHandler.h"

#include <memory>

namespace Vantor::AppEngine {

/// A replay that stopped at the template's inner-content marker. Its template and its handler must
/// outlive it.
class IParsedTemplateInstance {
public:
    /// Replays the rest. True when the end of the body was reached.
    virtual bool Resume() = 0;
    virtual ~IParsedTemplateInstance() = default;
};

/// A recorded stretch of elements that can be replayed any number of times.
class IParsedTemplate {
public:
    /// Replays the body, with "$name$" in attribute values replaced by the parameter of that name.
    /// Null when the replay is over, as it always is for recorded content.
    virtual std::unique_ptr<IParsedTemplateInstance>
    Instantiate(const Containers::IConstNamedAttributes& parameters,
                IParserElementHandler* handler) = 0;
    /// How many replays of this template are running, one inside the other.
    virtual int GetInstanceCount() const = 0;
    virtual ~IParsedTemplate() = default;
};

} // namespace Vantor::AppEngine
