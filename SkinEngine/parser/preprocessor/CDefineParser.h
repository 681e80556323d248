#pragma once

#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Core/IMessageLog.h"
#include "foundation/CoreUtilities/TTextMap.h"
#include "foundation/Serialization/ISerializable.h"

namespace Vantor::AppEngine {

/// The elements that a skin defines as another element, its base type, with default attributes.
/// Base types that it returns live as long as their definition.
class CDefineParser : public Serialization::ISerializable {
public:
    explicit CDefineParser(Core::IMessageLog* log) : log_(log) {}

    /// A previous definition of the name goes even when the new one is refused.
    void Define(const char* name, const Containers::IConstNamedAttributes& attributes);
    void Undefine(const char* tag);
    void Clear() { definitions_.clear(); }
    std::size_t GetCount() const { return definitions_.size(); }

    /// Null for a tag that is not defined. The base type may be a defined element itself.
    const char* GetBaseType(const char* tag) const;
    /// The same, after the element has received the default attributes that it lacks.
    const char* ApplyDefinition(const char* tag, Containers::INamedAttributes& attributes) const;

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    void AddDefinition(const char* name, const Containers::IConstNamedAttributes& attributes);

    Core::IMessageLog* log_;
    CoreUtilities::TTextMap<std::unique_ptr<Containers::CNamedAttributes>> definitions_;
};

} // namespace Vantor::AppEngine
