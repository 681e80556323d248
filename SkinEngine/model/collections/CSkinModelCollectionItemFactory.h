#pragma once

#include "SkinEngine/model/collections/CRecordedContent.h"
#include "SkinEngine/model/collections/CRetiredItems.h"

namespace Vantor::AppEngine {

class ISkinModel;

/// The items of a collection in a model file. Each has a model of its own, whose objects are also
/// registered in the owner. What goes wrong while one is built is reported only as far as the
/// owner's dictionary sees it: duplicate and unknown identifiers.
class CSkinModelCollectionItemFactory : public ISkinCollectionItemFactory {
public:
    CSkinModelCollectionItemFactory(ISkinModel& owner, std::unique_ptr<CRecordedContent> content);

    int GetCount() const override { return static_cast<int>(items_.size()); }
    void Grow(int delta) override;
    void CreateItem(int index, const Containers::IConstNamedAttributes& parameters) override;
    void DeleteItem(int index) override { retired_.Add(std::move(items_[index])); }
    ISkinCollectionItem* GetItem(int index) override { return items_[index].get(); }
    void Shrink(int delta) override;

private:
    ISkinModel& owner_;
    std::unique_ptr<CRecordedContent> content_;
    std::vector<std::unique_ptr<ISkinCollectionItem>> items_;
    CRetiredItems retired_;
};

} // namespace Vantor::AppEngine
