#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "gui/Layout/ILayoutCell.h"

namespace Vantor::Layout {

/// The base of every cell: size, position, visibility and the road by which a change reaches the
/// screen. Belongs to its parent or to whoever made it; cells may die in any order.
class CLayoutCell : public virtual ILayoutCell {
public:
    CLayoutCell(const CLayoutCell&) = delete;
    CLayoutCell& operator=(const CLayoutCell&) = delete;
    ~CLayoutCell() override;

    Core::C2DSize GetSize() const override { return size_; }
    /// Lays nothing out and does not tell the parent: it is what the parent calls.
    void SetSize(const Core::C2DSize& size) override;
    Core::IEventProvider& GetSizeChangedEvent() const override { return sizeChangedEvent_; }
    void SetFixedSize(const Core::C2DSize& size) override;
    void SetFixedHeight(const Core::C2DSize& size) override;
    void SetFixedWidth(const Core::C2DSize& size) override;

    void PlaceAt(const Core::C2DPoint& origin) override;
    void Reposition() override { PlaceAt(Core::C2DPoint(origin_)); }
    Core::C2DPoint GetPosition() const override { return position_; }
    Core::IEventProvider& GetPositionChangedEvent() const override { return positionChangedEvent_; }
    Core::C2DVector GetOffset() const override { return offset_; }
    void SetOffset(const Core::C2DVector& offset) override;

    bool HasParent() const override { return parent_ != nullptr; }
    void SetParent(IGroupLayoutCell* parent, ILayoutOptions* options) override;
    /// What the parent keeps for this cell. Null without a parent.
    ILayoutOptions* GetOptions() const { return options_; }
    void Detach() override;

    void SetVisible(bool isVisible) override;
    bool IsVisible() const override { return isVisible_; }
    bool IsShown() const override { return isVisible_ && (!parent_ || parent_->IsShown()); }

    void SetLayoutEnabled(bool isEnabled) override;
    bool IsLayoutEnabled() const override { return isLayoutEnabled_; }
    void Relayout() override;
    bool EnableNotifications(bool isEnabled) override;

protected:
    CLayoutCell() = default;

    /// What every Place starts with. Answers the cell's corner: the origin with the offset.
    Core::C2DPoint RecordPlace(const Core::C2DPoint& origin, const Core::C2DPoint& position);
    /// The content may need another size.
    bool IsDirty() const { return isDirty_; }
    void SetDirty(bool isDirty) { isDirty_ = isDirty; }
    bool IsWidthFixed() const { return isWidthFixed_; }
    bool IsHeightFixed() const { return isHeightFixed_; }

    /// For a property that the layout depends on.
    template <class T>
    void SetAndRelayout(T& member, const T& value) {
        if (member == value) return;
        member = value;
        Relayout();
    }

private:
    void ChangeFixedSize(const Core::C2DSize& size);
    void OnFixedSizeChanged();
    void KeepSidesSizedByParent(const Core::C2DSize& previous);
    void PlaceAgain() { Place(Core::C2DPoint(origin_), Core::C2DPoint(position_)); }

    IGroupLayoutCell* parent_ = nullptr;
    ILayoutOptions* options_ = nullptr; // the parent's
    Core::C2DVector offset_;
    Core::C2DPoint origin_;
    Core::C2DPoint position_;
    Core::C2DSize size_;
    Core::C2DPoint announcedPosition_; // these two while notifications are off
    Core::C2DSize announcedSize_;
    mutable Core::CEventProvider sizeChangedEvent_;
    mutable Core::CEventProvider positionChangedEvent_;
    bool isDirty_ = true;
    bool notifies_ = true;
    bool isLayoutEnabled_ = false;
    bool isVisible_ = true;
    bool hasVisibilityChanged_ = false;
    bool isWidthFixed_ = false;
    bool isHeightFixed_ = false;
};

} // namespace Vantor::Layout
