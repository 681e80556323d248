#pragma once

#include "gui/widgets/CCustomWidget.h"

namespace Vantor::GUI {

/// The one view that a plug-in puts into the view of its host; all its others lie inside. The
/// host's view stays as the host made it, as long as nobody asks this widget for its parent.
class CIsolationWidget : public CCustomWidget {
public:
    bool Create(NativeHandle parentView) { return CreateDefaultNativeView(parentView); }
};

} // namespace Vantor::GUI
