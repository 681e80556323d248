/*
 * Builds template trees from a flow of start and end tags and keeps them by identifier. A stack of
 * open nodes leads from the root to the element being recorded, and each start tag adds a child to
 * its top. While no template is accepted the stack is empty, so tags are dropped, but nested
 * definitions are still counted.
 */
#include "SkinEngine/parser/preprocessor/CTemplateParser.h"

#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/preprocessor/NamedItems.h"

#include <functional>
#include <utility>

namespace Vantor::AppEngine {

using Containers::IConstNamedAttributes;

namespace {

/// An empty name stands for none. A tag can be empty too: it may be the base type of a definition.
bool IsNamed(const char* tag, const Core::CCharString& name) {
    return !name.IsEmpty() && name == tag;
}

} // namespace

IParsedTemplate* CTemplatesMap::Find(const char* id) const {
    const auto found = templates_.find(id);
    return found == templates_.end() ? nullptr : found->second.get();
}

std::unique_ptr<IParsedTemplate> CTemplatesMap::Detach(const char* id) {
    auto entry = templates_.extract(id);
    // The entry leaves the map, so a later Reset does not delete the template.
    return entry ? std::move(entry.mapped()) : nullptr;
}

bool CTemplatesMap::Serialize(Serialization::IWriteDataStream& stream) const {
    return WriteNamedItems(stream, templates_, std::identity());
}

bool CTemplatesMap::DeSerialize(const Serialization::IReadDataStream& stream) {
    return ReadNamedItems(stream, templates_, std::identity());
}

bool CTemplateParser::BeginTemplate(const IConstNamedAttributes& attributes) {
    const char* const id = attributes.GetValue("id");
    if (!id) return LogError(log_, "id attribute missing in template definition.");
    if (map_.Find(id)) return LogError(log_, "'", id, "': template already defined.");
    AddTemplate(id, attributes);
    return true;
}

void CTemplateParser::AddTemplate(const char* id, const IConstNamedAttributes& attributes) {
    // The map owns the root; the stack holds a plain pointer to it.
    auto& root = map_.templates_[id] = std::make_unique<CTemplateRootNode>(id, attributes);
    openElements_.push_back(root.get());
}

bool CTemplateParser::EndTemplate() {
    if (!openElements_.empty()) openElements_.pop_back();
    nestedDefinitions_ = 0;
    hasInnerContent_ = false;
    return true;
}

void CTemplateParser::RecordStartElement(const char* tag, const IConstNamedAttributes& attributes) {
    // Counted before the check for an open template, so that the nested end tags in a refused body
    // still find their match.
    if (IsNamed(tag, recordedElement_)) ++nestedDefinitions_;
    if (openElements_.empty()) return;
    auto node = std::make_unique<CTemplateNode>(tag, attributes, Classify(tag));
    openElements_.push_back(&openElements_.back()->AddChild(std::move(node)));
}

bool CTemplateParser::RecordEndElement(const char* tag) {
    if (!openElements_.empty()) openElements_.pop_back();
    if (!IsNamed(tag, recordedElement_)) return false;
    --nestedDefinitions_;
    return true;
}

void CTemplateParser::Reset() {
    openElements_.clear();
    map_.templates_.clear();
    nestedDefinitions_ = 0;
    hasInnerContent_ = false;
}

CTemplateNode::EKind CTemplateParser::Classify(const char* tag) {
    // A marker inside a nested definition is kept as a plain element and does not use up the one
    // marker of the outer template.
    if (!IsNamed(tag, innerContentElement_) || nestedDefinitions_ > 0)
        return CTemplateNode::EKind::Element;
    // The exchange gives the former flag: false for the first marker, true for a second one, which
    // is recorded as a plain element.
    if (!std::exchange(hasInnerContent_, true)) return CTemplateNode::EKind::InnerContent;
    LogWarning(log_, tag, ": cannot be used multiple times within a TEMPLATE");
    return CTemplateNode::EKind::Element;
}

} // namespace Vantor::AppEngine
