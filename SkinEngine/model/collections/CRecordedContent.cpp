/*
 * Stores the recorder's public parser state and the refresh times beside the recorded elements,
 * and plays all three into another factory.
 */
#include "SkinEngine/model/collections/CRecordedContent.h"

#include "SkinEngine/model/collections/CItemBudget.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"

namespace Vantor::AppEngine {

CRecordedContent::CRecordedContent(std::unique_ptr<IParsedTemplate> elements, CSkinParser& recorder,
                                   const Containers::IConstNamedAttributes& refreshTimes)
    : elements_(std::move(elements)), refreshTimes_(refreshTimes) {
    // Saved once, so each Replay starts from the state at the time of recording.
    recorder.GetPublicState().Serialize(parserState_);
}

void CRecordedContent::Replay(CSkinModelFactory& factory,
                              const Containers::IConstNamedAttributes& parameters) {
    CSkinParser& parser = factory.GetParser();
    CItemBudget& budget = factory.GetOwnerModel().GetItemBudget();
    // State and limit have to be set before Instantiate feeds the parser.
    parser.GetPublicState().DeSerialize(parserState_);
    parser.SetExpansionLimit(budget.GetElementsLeft());
    factory.OnModelOpen(refreshTimes_);
    elements_->Instantiate(parameters, &parser);
    // Paid afterwards, since the expansion is known only then. The receipt goes to the item's
    // model.
    factory.GetModel().AddDisconnect(budget.PayForItem(parser.GetExpansion()).release(), true);
}

} // namespace Vantor::AppEngine
