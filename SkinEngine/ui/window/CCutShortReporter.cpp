#include "SkinEngine/ui/window/CCutShortReporter.h"

#include "datamodel/CCutShortNotice.h"
#include "foundation/System/threads/Invoke.h"
#include "gui/system/SystemServices.h"

namespace Vantor::AppEngine {

using DataModel::CCutShortNotice;

void CCutShortReporter::Start() {
    CCutShortNotice& notice = CCutShortNotice::GetInstance();
    notice.Renew();
    listener_.ListenTo(&notice.GetRaisedEvent());
    if (notice.IsRaised()) PostReport();
}

// The host may close the editor while the box is open, so it refers to nothing.
void CCutShortReporter::PostReport() {
    System::Post(invoker_, [] {
        if (!CCutShortNotice::GetInstance().Take()) return;
        GUI::ShowWarningMessage(nullptr,
                                "A change was stopped: the formulas and links ask for too much "
                                "work. Some values are not up to date.",
                                "Skin Warning");
    });
}

} // namespace Vantor::AppEngine
