#pragma once

#include "SkinEngine/parser/preprocessor/CTemplateNode.h"
#include "foundation/Core/IMessageLog.h"
#include "foundation/CoreUtilities/TTextMap.h"

namespace Vantor::AppEngine {

/// Templates by identifier.
class CTemplatesMap : public Serialization::ISerializable {
public:
    IParsedTemplate* Find(const char* id) const;
    std::unique_ptr<IParsedTemplate> Detach(const char* id);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    friend class CTemplateParser;

    CoreUtilities::TTextMap<std::unique_ptr<CTemplateRootNode>> templates_;
};

/// Records stretches of elements as templates: BeginTemplate, every start and end tag of the body,
/// EndTemplate. The body of a refused template is dropped.
class CTemplateParser {
public:
    /// The names of the element that defines a template and of the marker inside it; the marker in
    /// a nested definition belongs to that one. All three arguments may be null.
    CTemplateParser(const char* recordedElement, const char* innerContentElement,
                    Core::IMessageLog* log)
        : recordedElement_(recordedElement), innerContentElement_(innerContentElement), log_(log) {}

    /// "id" names the template; the other attributes are the defaults of its parameters.
    bool BeginTemplate(const Containers::IConstNamedAttributes& attributes);
    /// The same without any check: the identifier must be new.
    void AddTemplate(const char* id, const Containers::IConstNamedAttributes& attributes);
    bool EndTemplate();
    void RecordStartElement(const char* tag, const Containers::IConstNamedAttributes& attributes);
    /// True for the end of a nested definition.
    bool RecordEndElement(const char* tag);
    /// Deletes all templates; none may have a replay left.
    void Reset();

    CTemplatesMap& GetTemplatesMap() { return map_; }
    int GetOpenElementCount() const { return static_cast<int>(openElements_.size()); }
    int GetNestingDepth() const { return nestedDefinitions_; }

private:
    CTemplateNode::EKind Classify(const char* tag);

    const Core::CCharString recordedElement_;
    const Core::CCharString innerContentElement_;
    Core::IMessageLog* log_;
    CTemplatesMap map_;
    std::vector<CTemplateNode*> openElements_; // the root first
    int nestedDefinitions_ = 0;
    bool hasInnerContent_ = false;
};

} // namespace Vantor::AppEngine
