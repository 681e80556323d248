/*
 * Keeps recorded elements as a tree and plays them back to an element handler with the parameters
 * filled in. Instantiate starts a walk over the children of a root; the walk sends start and end
 * tags until it is done or meets the inner-content marker. In the second case the caller gets the
 * walk and calls Resume to go on behind the marker. A replay leaves the recorded attributes as
 * they are, so a template can be replayed again and again.
 */
#include "SkinEngine/parser/preprocessor/CTemplateNode.h"

#include "SkinEngine/parser/preprocessor/CExpansionBudget.h"
#include "SkinEngine/parser/preprocessor/CNesting.h"
#include "SkinEngine/parser/preprocessor/SubstituteReferences.h"
#include "foundation/Serialization/NamedAttributes.h"
#include "foundation/Serialization/Values.h"

namespace Vantor::AppEngine {

using Containers::CNamedAttributes;
using Containers::IConstNamedAttributes;

namespace {

constexpr const char* kNameKey = "name";
constexpr const char* kAttributesKey = "attributes";
constexpr const char* kChildrenCountKey = "childrenCount";
constexpr const char* kChildKey = "child";

} // namespace

/// A walk through a template that can stop at the inner-content marker and go on later.
class CTemplateReplay : public IParsedTemplateInstance {
public:
    CTemplateReplay(CTemplateRootNode& root, const IConstNamedAttributes& parameters,
                    IParserElementHandler& handler)
        : root_(root), parameters_(parameters), handler_(handler), path_{{&root, 0}} {}

    bool Resume() override {
        const CNesting running(root_.runningReplays_);
        while (!path_.empty()) {
            // Enter may grow or clear path_, so this reference must not be used after it. That is
            // why next is advanced beforehand.
            CPosition& position = path_.back();
            if (position.next == position.node->children_.size()) {
                Leave();
                continue;
            }
            const CTemplateNode& child = *position.node->children_[position.next++];
            // The position already points past the marker, so the following Resume goes on with
            // the sibling after it.
            if (child.kind_ == CTemplateNode::EKind::InnerContent) return false;
            Enter(child);
        }
        return true;
    }

private:
    struct CPosition {
        const CTemplateNode* node;
        std::size_t next;
    };

    void Enter(const CTemplateNode& node) {
        const std::size_t size =
            node.name_.GetLength() + CExpansionBudget::Measure(node.attributes_);
        // A refusal empties the path: Resume then ends as if the walk were complete, and the
        // elements still open get no end tags.
        if (!handler_.AllowReplay(size)) return path_.clear();
        path_.push_back({&node, 0});
        // Works on a copy, so that the next replay finds the references still in place. With
        // width=10 on the root and width=20 as parameter, "$width$" becomes 20; without the
        // parameter it becomes 10.
        CNamedAttributes attributes = node.attributes_;
        SubstituteReferences(attributes, parameters_, &root_.attributes_);
        handler_.OnStartElement(node.name_, attributes);
    }

    void Leave() {
        const CTemplateNode* const node = path_.back().node;
        path_.pop_back();
        // The root stands for the template, not for an element, so it has neither a start nor an
        // end tag.
        if (node != &root_) handler_.OnEndElement(node->name_);
    }

    CTemplateRootNode& root_;
    // Copied, because a stopped walk outlives the call that passed them in.
    const CNamedAttributes parameters_;
    IParserElementHandler& handler_;
    std::vector<CPosition> path_; // the open elements, from the root down
};

CTemplateNode::CTemplateNode(const char* name, const IConstNamedAttributes& attributes, EKind kind)
    : attributes_(attributes), name_(name), kind_(kind) {}

CTemplateNode& CTemplateNode::AddChild(std::unique_ptr<CTemplateNode> child) {
    // Nodes are held by pointer, so the returned reference stays valid while further children are
    // added.
    return *children_.emplace_back(std::move(child));
}

bool CTemplateNode::Serialize(Serialization::IWriteDataStream& stream) const {
    const int count = static_cast<int>(children_.size());
    bool isWritten = stream.WriteString(kNameKey, name_);
    isWritten &=
        stream.WriteObject(kAttributesKey, Serialization::CNamedAttributesSerializer(attributes_));
    isWritten &= stream.WriteInt(kChildrenCountKey, count);
    for (int i = 0; i < count; ++i)
        isWritten &= stream.WriteObject(Serialization::IndexedKey(kChildKey, i), *children_[i]);
    return isWritten;
}

bool CTemplateNode::DeSerialize(const Serialization::IReadDataStream& stream) {
    Serialization::CNamedAttributesDeSerializer attributes(attributes_);
    int count = 0;
    if (!Serialization::ReadValue(stream, kNameKey, name_) ||
        !stream.ReadObject(kAttributesKey, attributes) || !stream.ReadInt(kChildrenCountKey, count))
        return false;
    for (int i = 0; i < count; ++i) {
        auto child = std::make_unique<CTemplateNode>();
        if (!stream.ReadObject(Serialization::IndexedKey(kChildKey, i), *child)) return false;
        AddChild(std::move(child));
    }
    return true;
}

CTemplateRootNode::CTemplateRootNode(const char* id, const IConstNamedAttributes& attributes)
    : CTemplateNode(id, attributes) {
    // The identifier names the template and must not serve as the default of a parameter called
    // id.
    attributes_.RemoveValue("id");
}

std::unique_ptr<IParsedTemplateInstance>
CTemplateRootNode::Instantiate(const IConstNamedAttributes& parameters,
                               IParserElementHandler* handler) {
    auto replay = std::make_unique<CTemplateReplay>(*this, parameters, *handler);
    // Null tells the caller that nothing is left to resume, be it that the body was played to its
    // end or that the handler refused an element.
    if (replay->Resume()) return nullptr;
    return replay;
}

} // namespace Vantor::AppEngine
