#pragma once

#include "SkinEngine/parser/IParsedTemplate.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Serialization/ISerializable.h"

#include <vector>

namespace Vantor::AppEngine {

/// One recorded element with all that it contains.
class CTemplateNode : public Serialization::ISerializable {
public:
    enum class EKind {
        Element,
        InnerContent ///< never replayed: the replay waits here for the children of the instance
    };

    CTemplateNode() = default;
    CTemplateNode(const char* name, const Containers::IConstNamedAttributes& attributes,
                  EKind kind = EKind::Element);

    CTemplateNode& AddChild(std::unique_ptr<CTemplateNode> child);

    /// The kind is not stored.
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

protected:
    Containers::CNamedAttributes attributes_;

private:
    friend class CTemplateReplay;

    Core::CCharString name_;
    EKind kind_ = EKind::Element;
    std::vector<std::unique_ptr<CTemplateNode>> children_;
};

/// A whole template: its attributes are the defaults of its parameters, its children the body.
class CTemplateRootNode : public CTemplateNode, public IParsedTemplate {
public:
    CTemplateRootNode() = default;
    CTemplateRootNode(const char* id, const Containers::IConstNamedAttributes& attributes);

    std::unique_ptr<IParsedTemplateInstance>
    Instantiate(const Containers::IConstNamedAttributes& parameters,
                IParserElementHandler* handler) override;
    int GetInstanceCount() const override { return runningReplays_; }

private:
    friend class CTemplateReplay;

    int runningReplays_ = 0;
};

} // namespace Vantor::AppEngine
