#pragma once

#include "SkinEngine/model/collections/CItemFactoryBase.h"
#include "SkinEngine/model/collections/CRecordedContent.h"

namespace Vantor::AppEngine {

class ISkinModel;

/// The items of a collection in a model file. Each has a model of its own, whose objects are also
/// registered in the owner. What goes wrong while one is built is reported only as far as the
/// owner's dictionary sees it: duplicate and unknown identifiers.
class CSkinModelCollectionItemFactory : public CItemFactoryBase {
public:
    CSkinModelCollectionItemFactory(ISkinModel& owner, std::unique_ptr<CRecordedContent> content);

    void CreateItem(int index, const Containers::IConstNamedAttributes& parameters) override;

private:
    ISkinModel& owner_;
    std::unique_ptr<CRecordedContent> content_;
};

} // namespace Vantor::AppEngine
