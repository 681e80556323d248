#pragma once

#include "gui/osx/views/CWidget.h"

namespace Vantor::GUI {

/// A native widget without a control of the platform: it shows its drawer and takes input through
/// its own targets.
class CCustomWidget : public CWidget {
protected:
    bool CreateNativeInWidget(IWidget* parent) override {
        return CreateDefaultNativeViewInWidget(parent);
    }
};

} // namespace Vantor::GUI
