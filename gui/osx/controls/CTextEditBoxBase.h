#pragma once

#include "datamodel/TICaptureValue.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "foundation/Core/events/TListener.h"
#include "graphics/CColor.h"
#include "gui/osx/views/CWidget.h"

#include <string>

namespace Vantor::Graphics {
class IFont;
}

namespace Vantor::GUI::Widgets {

/// The platform's one-line edit box, bound to a text value that must outlive it and announce its
/// changes on the user-interface thread. It shows the value, except while the user is editing: from
/// the first change to the Return key, the loss of the keyboard or the end of the box. That time
/// is one gesture on the value.
class CTextEditBoxBase : public CWidget {
public:
    using TextValue = DataModel::TICaptureValue<const char*>;

    explicit CTextEditBoxBase(TextValue* value);
    ~CTextEditBoxBase() override;

    TextValue* GetTextValue() const { return &value_; }
    /// The Return key was released in the box.
    Core::IEventProvider& GetReturnEvent() const { return returnEvent_; }

    /// On, as it is at first, every change is written at once. Off, the text is written when the
    /// editing ends, and only if it is not the one that was shown, which may be a rounded number.
    void SetLiveUpdate(bool isLive) { isLive_ = isLive; }
    void SetTextColor(const Graphics::CColor& color);
    void SetBackgroundColor(const Graphics::CColor& color);
    const Graphics::CColor& GetBackgroundColor() const { return backgroundColor_; }
    /// Kept, but not shown on this platform.
    void SetEditBackgroundColor(const Graphics::CColor& color) { editBackgroundColor_ = color; }
    const Graphics::CColor& GetEditBackgroundColor() const { return editBackgroundColor_; }
    void SetFont(const Graphics::IFont& font);
    void SetBordered(bool isBordered);

    void SelectAll();
    /// Drops what was typed and not yet written.
    void CancelEditing();
    /// When the keyboard has gone, unheard so far, the text is complete and about to be written.
    void DropEdit() override;

    /// Also shows the value's text.
    void Invalidate() override;

protected:
    bool CreateNativeInWidget(IWidget* parent) override;
    Class CreateObjCClass(Class superclass, const char* name) override;
    void OnNativeInputEvent(const Private::COSXNativeNSEvent& event) override;
    void OnNativeKeysLost() override { FinishEditing(); }
    void DetachView() override;

private:
    struct CFieldMethods;

    std::string GetFieldText() const;
    void ShowValue();
    void BeginGesture();
    void WriteText();
    void OnEditingBegin();
    void OnTextChange();
    void FinishEditing(); // may be the end of the box
    void LeaveField();
    bool HandleKeyEquivalent(id event);

    TextValue& value_;
    Core::TListener<CTextEditBoxBase> valueListener_{this, &CTextEditBoxBase::Invalidate};
    mutable Core::CEventProvider returnEvent_;
    std::string shownText_; // the last one that came from the value
    Graphics::CColor textColor_;
    Graphics::CColor backgroundColor_;
    Graphics::CColor editBackgroundColor_;
    std::unique_ptr<Graphics::IFont> font_;
    bool isLive_ = true;
    bool isBordered_ = true;
    bool isEditing_ = false;
    bool hasGesture_ = false;
    Core::CLifeGuard life_;
};

} // namespace Vantor::GUI::Widgets
