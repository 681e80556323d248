/*
 * Declares a text widget that is also the editor of its string. The viewer of the base class is a
 * CStringControl, so the same object supplies the text and takes the new value; the nested mouse
 * target reaches it through its owner.
 */
#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "SkinEngine/widgets/TViewerWidget.h"
#include "SkinEngine/widgets/native/FineEditOpeners.h"
#include "datamodel/Controls/StringControls.h"
#include "graphics/text/CTextDrawer.h"

namespace Vantor::DataModel::GUIWidgets {

/// The text of a string, which a click lets the user type anew and a right click resets.
class CGUIStringEditableViewer
    : public TViewerWidget<Controls::CStringControl, Graphics::CTextDrawer> {
public:
    CGUIStringEditableViewer(Objects::ICaptureString& string, bool hasTransparentBackground);

    GUI::IMouseTarget& GetMouseTarget() override { return mouseEvents_; }

private:
    class CMouseEvents : public GUI::CMouseTarget {
    public:
        explicit CMouseEvents(CGUIStringEditableViewer& owner) : owner_(owner) {}

        void OnLeftClick(const GUI::IMouseEvent& event) override;
        void OnLeftDoubleClick(const GUI::IMouseEvent& event) override { OnLeftClick(event); }
        void OnRightButtonDown(const GUI::IMouseEvent& event) override;

    private:
        CGUIStringEditableViewer& owner_;
        // Reads owner_ when it is initialised, so it must stay declared after it.
        CGesture reset_{&owner_.GetViewer()};
        CStringFineEditOpener fineEdit_;
    };

    // Built after the base class, whose viewer the reset gesture needs.
    CMouseEvents mouseEvents_{*this};
};

} // namespace Vantor::DataModel::GUIWidgets
