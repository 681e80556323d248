/*
 * Keeps the attributes of each defined element, base_type among them, under the element's name,
 * and fills them into elements of that name later. A call to ApplyDefinition goes one step, from a
 * tag to its base type; following a chain of definitions is the caller's task.
 */
#include "SkinEngine/parser/preprocessor/CDefineParser.h"

#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/preprocessor/NamedItems.h"
#include "foundation/Serialization/NamedAttributes.h"

namespace Vantor::AppEngine {

using Containers::CNamedAttributes;

namespace {

constexpr const char* kBaseType = "base_type";

Serialization::CSerializableNamedAttributes AsSerializable(CNamedAttributes& attributes) {
    return Serialization::CSerializableNamedAttributes(attributes);
}

} // namespace

void CDefineParser::Define(const char* name, const Containers::IConstNamedAttributes& attributes) {
    // Erased first, because emplace leaves an existing entry as it is.
    const bool wasDefined = definitions_.erase(name) > 0;
    AddDefinition(name, attributes);
    if (wasDefined)
        LogWarning(log_, name,
                   ": this element has already been defined. The new definition overrides the "
                   "previous one.");
}

void CDefineParser::AddDefinition(const char* name,
                                  const Containers::IConstNamedAttributes& attributes) {
    const char* const baseType = attributes.GetValue(kBaseType);
    if (!baseType)
        LogError(log_, name,
                 ": invalid definition, the mandatory 'base_type' attribute is not defined");
    else if (Core::StringsEqual(baseType, name))
        LogError(log_, name, ": base_type cannot be the same as the defined element name.");
    else
        definitions_.emplace(name, std::make_unique<CNamedAttributes>(attributes));
}

void CDefineParser::Undefine(const char* tag) {
    definitions_.erase(tag);
}

const char* CDefineParser::GetBaseType(const char* tag) const {
    const auto found = definitions_.find(tag);
    return found == definitions_.end() ? nullptr : found->second->GetValue(kBaseType);
}

const char* CDefineParser::ApplyDefinition(const char* tag,
                                           Containers::INamedAttributes& attributes) const {
    const auto found = definitions_.find(tag);
    if (found == definitions_.end()) return nullptr;
    const CNamedAttributes& defaults = *found->second;
    const auto names = defaults.NewNameIterator();
    for (names->First(); !names->IsEnd(); names->Next()) {
        const char* const name = names->GetValue();
        // What the element already has wins over the default. In a chain of definitions the one
        // applied first, nearest to the written tag, therefore wins as well.
        if (!attributes.GetValue(name)) attributes.SetValue(name, defaults.GetValue(name));
    }
    // Read from the definition and not from the element, whose base_type may come from an earlier
    // step. With A based on B and B based on Button, the element gets base_type B in the first
    // step and keeps it in the second, which still has to return Button.
    return defaults.GetValue(kBaseType);
}

bool CDefineParser::Serialize(Serialization::IWriteDataStream& stream) const {
    return WriteNamedItems(stream, definitions_, AsSerializable);
}

bool CDefineParser::DeSerialize(const Serialization::IReadDataStream& stream) {
    return ReadNamedItems(stream, definitions_, AsSerializable);
}

} // namespace Vantor::AppEngine
