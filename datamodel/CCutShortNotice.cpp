/*
 * Creates the one notice on first use, never deletes it, and fires only on going from Quiet to
 * Raised.
 */
#include "datamodel/CCutShortNotice.h"

namespace Vantor::DataModel {

CCutShortNotice& CCutShortNotice::GetInstance() {
    static auto& notice = *new CCutShortNotice;
    return notice;
}

void CCutShortNotice::Raise() {
    if (Move(EState::Quiet, EState::Raised)) raisedEvent_.Notify();
}

} // namespace Vantor::DataModel
