#pragma once

namespace Vantor::GUI {

class ILightWidget;
class IWidget;
class IWindow;

/// Brings an object to the screen inside a parent of any kind. False when it is not there
/// afterwards.
class IChildCreate {
public:
    virtual bool CreateInLightWidget(ILightWidget* parent) = 0;
    virtual bool CreateInWidget(IWidget* parent) = 0;
    virtual bool CreateInWindow(IWindow* parent) = 0;
    virtual ~IChildCreate() = default;
};

} // namespace Vantor::GUI
