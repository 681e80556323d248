#pragma once

#include "gui/osx/views/CWidgetBase.h"

namespace Vantor::GUI {

class IObjectAdapter {
public:
    /// Gives the native object back as it was found.
    virtual void Detach() = 0;
    virtual ~IObjectAdapter() = default;
};

/// The widget of a view that somebody else made, such as the content view of a new window. The view
/// gets a class derived from its own for as long as it is adopted, so a host's view is better left
/// alone. Made by GetOrCreateWidgetOfNativeView; it deletes itself when the view goes, or with the
/// module.
class CWidgetAdapter : public CWidgetBase, public IObjectAdapter {
public:
    /// Stays without a view when that has a widget already.
    explicit CWidgetAdapter(id view);
    ~CWidgetAdapter() override;

    void Detach() override;
    void SetOffscreenType(EOffscreenType) override {}

private:
    void AdoptNativeView(id view);
    void DetachView() override;
    void OnNativeDealloc(const Private::COSXNativeEvent& event) override;
};

} // namespace Vantor::GUI
