/*
 * Builds an item by replaying the recorded content into a model of its own, through a parser and a
 * factory that last only for the call. The finished item goes into a slot of the base class.
 */
#include "SkinEngine/model/collections/CSkinModelCollectionItemFactory.h"

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/exposure/RemoveModelObjects.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"

namespace Vantor::AppEngine {

namespace {

class CSkinModelCollectionItem : public ISkinCollectionItem {
public:
    explicit CSkinModelCollectionItem(ISkinModel& owner)
        : owner_(owner), model_(owner.GetTimerProvider(), owner.GetThreadInvoker(), nullptr) {}
    // Covers an item that nobody has disconnected; after an explicit Disconnect the same steps run
    // again.
    ~CSkinModelCollectionItem() override { CSkinModelCollectionItem::Disconnect(); }

    ISkinModel& GetModel() { return model_; }

    void Disconnect() override {
        // The owner gives up the objects before the model that holds them is disconnected.
        RemoveModelObjects(owner_, model_);
        model_.DisconnectAll();
    }

private:
    ISkinModel& owner_;
    CSkinModel model_;
};

} // namespace

CSkinModelCollectionItemFactory::CSkinModelCollectionItemFactory(
    ISkinModel& owner, std::unique_ptr<CRecordedContent> content)
    : CItemFactoryBase(owner.GetThreadInvoker()), owner_(owner), content_(std::move(content)) {}

void CSkinModelCollectionItemFactory::CreateItem(
    int index, const Containers::IConstNamedAttributes& parameters) {
    auto item = std::make_unique<CSkinModelCollectionItem>(owner_);
    CSkinParser parser(nullptr);
    CSkinModelFactory factory(nullptr, parser, item->GetModel(), &owner_);
    content_->Replay(factory, parameters);
    factory.LinkObjects();
    // Stored only once linked: until then GetItem gives what the slot held before, null in one
    // fresh from Grow.
    SetItem(index, std::move(item));
}

} // namespace Vantor::AppEngine
