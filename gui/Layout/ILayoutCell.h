#pragma once

#include "foundation/Core/Align.h"
#include "graphics/drawers/I2DGraphics.h"

namespace Vantor::Layout {

using Core::Align::EHAlign;
using Core::Align::EVAlign;

class CLayoutOptions;
class IGroupLayoutCell;

/// How a group treats one of its children.
class ILayoutOptions {
public:
    /// Where the child sits across a row or column, in a stack, and in its box of a table.
    virtual void SetVAlign(EVAlign alignment) = 0;
    virtual void SetHAlign(EHAlign alignment) = 0;
    /// From the group's corner, margins not counted. Once set, it replaces the alignment.
    virtual void SetHPosition(int position) = 0;
    virtual void SetVPosition(int position) = 0;
    /// The child's part of what lies within the group's margins. Negative: none.
    virtual void SetWidthRatio(float ratio) = 0;
    virtual void SetHeightRatio(float ratio) = 0;
    /// The child's weight when the spare room is shared out.
    virtual void SetFlex(float flex) = 0;

    virtual EVAlign GetVAlign() const = 0;
    virtual EHAlign GetHAlign() const = 0;
    virtual int GetHPosition() const = 0;
    virtual int GetVPosition() const = 0;
    virtual float GetWidthRatio() const = 0;
    virtual float GetHeightRatio() const = 0;
    virtual float GetFlex() const = 0;
    virtual Core::IEventProvider& GetChangedEvent() const = 0;
    virtual ~ILayoutOptions() = default;
};

/// A rectangle in a tree that arranges widgets. Whoever builds a tree either calls PlaceAt on its
/// root, once, or enables the layout, after which every change is followed. User-interface thread
/// only.
class ILayoutCell : public virtual Graphics::I2DSize {
public:
    virtual void RemoveAllChildren() = 0;

    /// Lays the cell out as a root.
    virtual void PlaceAt(const Core::C2DPoint& origin) = 0;
    virtual void Reposition() = 0;
    /// Takes the size that the content asks for.
    virtual void ApplySize() = 0;
    /// The origin is in the coordinates of the widget around; the position is the same place as the
    /// cell will report it, counted from within its parent's margins.
    virtual void Place(const Core::C2DPoint& origin, const Core::C2DPoint& position) = 0;

    virtual bool HasParent() const = 0;
    /// For groups only.
    virtual void SetParent(IGroupLayoutCell* parent, ILayoutOptions* options) = 0;
    /// Leaves the parent, which does not delete the cell.
    virtual void Detach() = 0;

    /// A hidden cell takes no room.
    virtual void SetVisible(bool isVisible) = 0;
    virtual bool IsVisible() const = 0;
    /// Also false when an ancestor is hidden.
    virtual bool IsShown() const = 0;

    /// For the descendants too.
    virtual void SetLayoutEnabled(bool isEnabled) = 0;
    virtual bool IsLayoutEnabled() const = 0;
    /// The content has changed. Climbs the tree as far as sizes change.
    virtual void Relayout() = 0;
    /// For the descendants too; answers the previous state. Switching on announces what differs.
    virtual bool EnableNotifications(bool isEnabled) = 0;

    virtual Core::C2DPoint GetPosition() const = 0;
    virtual Core::IEventProvider& GetPositionChangedEvent() const = 0;
    /// From now on SetSize leaves that side alone.
    virtual void SetFixedSize(const Core::C2DSize& size) = 0;
    virtual void SetFixedHeight(const Core::C2DSize& size) = 0;
    virtual void SetFixedWidth(const Core::C2DSize& size) = 0;
    /// Shifts the cell from its place without disturbing its neighbours.
    virtual Core::C2DVector GetOffset() const = 0;
    virtual void SetOffset(const Core::C2DVector& offset) = 0;
};

/// A cell that arranges other cells, and deletes those of them that it owns.
class IGroupLayoutCell : public virtual ILayoutCell {
public:
    /// Answers the group's copy of the options, which lives as long as the child stays, or null
    /// when the child was not taken.
    virtual ILayoutOptions* AddChild(ILayoutCell* child, const CLayoutOptions& options,
                                     bool isOwned) = 0;
    /// Only an owned child is destroyed.
    virtual void RemoveChild(ILayoutCell* child, bool destroy) = 0;
    /// For a child that dies. Nothing is laid out: the other cells' widgets may be gone as well.
    virtual void ForgetChild(const ILayoutCell* child) = 0;
    /// Where the next children go. Null: to the front.
    virtual void SetInsertAfter(ILayoutCell* child) = 0;
    /// No child: to the end.
    virtual void SetInsertBefore(ILayoutCell* child) = 0;
    virtual ILayoutCell* GetInsertAfter() const = 0;

    /// A side that is not automatic has the preferred size in place of that of the content.
    virtual void SetAutoWidth(bool isAutomatic) = 0;
    virtual void SetAutoHeight(bool isAutomatic) = 0;
    virtual void SetPreferredSize(const Core::C2DSize& size) = 0;

    /// Where the content sits in a group that is larger.
    virtual void SetInternalAlign(EHAlign horizontal, EVAlign vertical) = 0;
    virtual void SetInternalHAlign(EHAlign alignment) = 0;
    virtual EHAlign GetInternalHAlign() const = 0;
    virtual void SetInternalVAlign(EVAlign alignment) = 0;
    virtual EVAlign GetInternalVAlign() const = 0;
    virtual void SetHMargin(int margin) = 0;
    virtual int GetHMargin() const = 0;
    virtual void SetVMargin(int margin) = 0;
    virtual int GetVMargin() const = 0;
};

/// A row of a table, which owns it.
class ITableLayoutRow {
public:
    /// Destroys the row and the cells it owns.
    virtual void Remove() = 0;
    virtual ~ITableLayoutRow() = default;
};

} // namespace Vantor::Layout
