/*
 * Links light widgets into trees, keeps their state and carries repaint requests up to the native
 * root. Only the top widget stores the root and the input manager; the others reach them by
 * climbing their parents. The children are stored from back to front, which decides whose area may
 * be left unpainted. A request starts in a setter or in the drawer's redraw and size events, which
 * ConnectGraphics hooks up once the drawer exists. Listeners may change the tree, so places are
 * looked up again after they have run.
 */
#include "gui/light/CLightWidget.h"

#include "foundation/Containers/TStdIterator.h"
#include "gui/light/CRecursiveGraphics.h"
#include "gui/light/LightGeometry.h"
#include "gui/light/LightInputTargets.h"
#include "gui/system/CCursor.h"
#include "gui/widgets/IWidget.h"

#include <algorithm>

namespace Vantor::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;
using Core::C2DVector;
using Private::GetAreaInParent;
using Private::GetOwnArea;
using Private::IsEmpty;

namespace {

struct CChildToWidget {
    static ILightWidget& Convert(const ILightWidget::CChild& child) { return *child.widget; }
};

/// A layout moves every child, and each would look at all above it: among more than these, that
/// costs more than the painting it saves.
constexpr size_t kMaxSiblingsToSearch = 256;

/// Takes from the area what the widget hides for certain. The area, and the frame outside which the
/// widget is not drawn, are in the coordinates of its parent.
void SubtractCoveredArea(C2DRectangle& area, const ILightWidget& widget, C2DRectangle frame) {
    // What lies behind shows through the children of a faded widget as well.
    if (!widget.IsVisible() || widget.GetOpacity() < 1) return;
    // The frame shrinks at each level, so a child that sticks out of its parent hides nothing
    // beyond the parent's edge.
    frame = frame.Intersection(GetAreaInParent(widget));
    if (IsEmpty(area.Intersection(frame))) return;
    if (!widget.IsTransparent()) {
        area.Subtract(frame);
        return;
    }
    // Children are measured from this widget's corner. With the widget at (10, 20), a point (30,
    // 50) of the area becomes (20, 30) for them.
    area.Offset(Private::Into(widget.GetPosition()));
    frame.Offset(Private::Into(widget.GetPosition()));
    for (const ILightWidget::CChild& child : widget.GetChildren())
        SubtractCoveredArea(area, *child.widget, frame);
    // The area is the caller's own object and has to return to the parent's coordinates. The frame
    // is a copy and needs no way back.
    area.Offset(C2DVector(widget.GetPosition()));
}

void NotifyGeometryOfChildren(const ILightWidget& widget) {
    // The span is fetched anew in each round, since adding a child may move the vector's storage
    // and leave an older span dangling.
    for (std::size_t i = 0; i < widget.GetChildren().size(); ++i) // listeners may change them
        widget.GetChildren()[i].widget->NotifyGeometryRecursive();
}

} // namespace

CLightWidget::CLightWidget()
    : cursor_(CreateSystemCursor(ECursorKind::Normal)),
      lightKeyboardTarget_(std::make_unique<CLightKeyboardTarget>(*this)),
      lightMouseTarget_(std::make_unique<CLightMouseTarget>(*this)),
      recursiveGraphics_(std::make_unique<CRecursiveGraphics>(*this)) {}

CLightWidget::~CLightWidget() {
    // From here on GetSize answers from lastSize_. The derived part with the drawer is gone, yet
    // the parent still asks for the area to repaint.
    isBeingDestroyed_ = true;
    deleteEvent_.Notify();
    // First of all, so that a half destroyed widget is not told that it loses the focus.
    if (IInputManager* manager = GetInputManager()) manager->Forget(*this);
    // The parent's RemoveChild reports whether it owned this widget, and SetParent ignores that,
    // so a widget being deleted is not deleted a second time.
    SetParent(nullptr, false);
    RemoveAllChildren();
}

void CLightWidget::ConnectGraphics() {
    // The first resize needs a previous size to repaint, so it is taken before the size event is
    // connected.
    lastSize_ = GetSize();
    GetGraphics().GetRedrawEvent().Connect(&invalidateCommand_);
    GetGraphics().GetSizeChangedEvent().Connect(&resizeCommand_);
}

void CLightWidget::DisconnectGraphics() {
    GetGraphics().GetRedrawEvent().DisconnectAll(&invalidateCommand_);
    GetGraphics().GetSizeChangedEvent().DisconnectAll(&resizeCommand_);
}

// State

void CLightWidget::SetEnabled(bool isEnabled) {
    if (isEnabled == isEnabled_) return;
    isEnabled_ = isEnabled;
    UpdateState();
    enabledChangedEvent_.Notify();
}

void CLightWidget::SetVisible(bool isVisible) {
    if (isVisible == isVisible_) return;
    // Hiding must invalidate before the flag changes and showing after it, because InvalidateRect
    // passes nothing upward for an invisible widget.
    if (isVisible_) Invalidate();
    isVisible_ = isVisible;
    if (isVisible_) Invalidate();
    visibleChangedEvent_.Notify();
}

bool CLightWidget::IsShown() const {
    const IWidget* root = isVisible_ ? GetRoot() : nullptr;
    return root && root->IsShown();
}

void CLightWidget::SetOpacity(float opacity) {
    if (opacity == opacity_) return;
    opacity_ = opacity;
    Invalidate();
    opacityChangedEvent_.Notify();
}

bool CLightWidget::IsTransparent() const {
    return opacity_ < 1 || GetGraphics().IsTransparent();
}

void CLightWidget::UpdateState() {
    // The first match wins: an enabled widget with both the mouse and the focus is MouseOver, and
    // becomes Focused once this runs without the mouse.
    state_.SetValue(!isEnabled_    ? EWidgetState::Disabled
                    : isMouseOver_ ? EWidgetState::MouseOver
                    : HasFocus()   ? EWidgetState::Focused
                                   : EWidgetState::Normal);
}

// Geometry

void CLightWidget::SetPosition(const C2DPoint& position) {
    if (position == position_) return;
    // Two requests are needed: the first uncovers what lay behind the old place, the second paints
    // the new one.
    Invalidate();
    position_ = position;
    Invalidate();
    NotifyGeometryRecursive();
}

void CLightWidget::Move(const C2DVector& offset) {
    SetPosition(GetPosition() += offset);
}

C2DPoint CLightWidget::GetAbsolutePosition() const {
    // The sum changes only the returned copy, not the parent. A child at (5, 5) in a top widget at
    // (10, 20) gives (15, 25).
    return parent_ ? parent_->GetAbsolutePosition() += C2DVector(position_) : position_;
}

void CLightWidget::NotifyGeometryRecursive() {
    geometryEvent_.Notify();
    NotifyGeometryOfChildren(*this);
}

Core::C2DSize CLightWidget::GetSize() const {
    return isBeingDestroyed_ ? lastSize_ : GetGraphics().GetSize();
}

bool CLightWidget::HitTest(const C2DPoint& point) const {
    return GetGraphics().HitTest(point);
}

void CLightWidget::OnGraphicsResized() {
    // The exchange yields the old size and stores the new one. Shrinking from 100 to 80 wide first
    // repaints all 100, so the strip that was given up is cleared too.
    InvalidateRect({C2DPoint(), std::exchange(lastSize_, GetSize())});
    Invalidate();
    NotifyGeometryOfChildren(*this); // more or less of them is in sight
    sizeChangedEvent_.Notify();
}

// The tree

IInputManager* CLightWidget::GetInputManager() const {
    return parent_ ? parent_->GetInputManager() : inputManager_;
}

void CLightWidget::SetRoot(IWidget* root, IInputManager* inputManager) {
    // Must come before the assignments, as SetParent clears both fields. It also makes a former
    // manager forget this widget.
    SetParent(nullptr, false);
    root_ = root;
    inputManager_ = inputManager;
}

NativeHandle CLightWidget::GetWindow() const {
    const IWidget* root = GetRoot();
    return root ? root->GetWindow() : nullptr;
}

// Either side may start to link or unlink a child; the other one's call back finds the work done.
void CLightWidget::SetParent(ILightWidget* parent, bool isOwned) {
    if (inputManager_) inputManager_->Forget(*this);
    root_ = nullptr;
    inputManager_ = nullptr;
    // Ends the mutual calls. AddChild calls SetParent, which calls AddChild again; that inner call
    // gets back here with equal parents, then stores the entry, and the outer one finds it.
    if (parent == parent_) return;
    if (parent_) parent_->RemoveChild(this);
    parent_ = parent;
    if (parent) parent->AddChild(this, isOwned);
}

std::vector<ILightWidget::CChild>::iterator CLightWidget::FindChild(const ILightWidget* child) {
    return std::ranges::find(children_, child, &CChild::widget);
}

void CLightWidget::AddChild(ILightWidget* child, bool isOwned) {
    child->SetParent(this, isOwned);
    if (const auto entry = FindChild(child); entry != children_.end()) {
        entry->isOwned = isOwned;
        return;
    }
    // The end of the vector is the front, so a new child lies above its siblings.
    children_.push_back({child, isOwned});
    InvalidateRect(GetAreaInParent(*child));
}

bool CLightWidget::RemoveChild(ILightWidget* child) {
    if (FindChild(child) == children_.end()) return false;
    if (IInputManager* manager = GetInputManager()) {
        // The focus may sit deep inside the child. It is given up while the child is still linked,
        // before the manager forgets it.
        if (IsWithin(manager->GetFocus(), *child)) manager->SetFocus(nullptr);
        manager->Forget(*child);
    }
    // Looked for again: whoever heard of the lost focus may have changed the children.
    const auto entry = FindChild(child);
    if (entry == children_.end()) return false;
    const bool wasOwned = entry->isOwned;
    // Erased before the child is unlinked, so that the child's own call of RemoveChild finds no
    // entry and returns false.
    children_.erase(entry);
    child->SetParent(nullptr, false);
    InvalidateRect(GetAreaInParent(*child));
    // True hands the child over: the caller now has to delete it or keep it.
    return wasOwned;
}

void CLightWidget::RemoveAllChildren() {
    // Starts from the front each time instead of iterating, as removing or deleting a child may
    // change the list. A child is deleted only after it has been unlinked.
    while (!children_.empty()) {
        ILightWidget* child = children_.front().widget;
        if (RemoveChild(child)) delete child;
    }
}

void CLightWidget::BringToFront() {
    if (parent_) parent_->BringChildToFront(this);
}

void CLightWidget::BringChildToFront(ILightWidget* child) {
    const auto entry = FindChild(child);
    if (entry == children_.end()) return;
    // Moves one entry to the end and keeps the order of the rest: B in A, B, C, D gives A, C, D,
    // B. Invalidating afterwards means the former upper siblings no longer cut its area.
    std::rotate(entry, entry + 1, children_.end());
    child->Invalidate();
}

std::unique_ptr<Containers::I2WaysIterator<ILightWidget>> CLightWidget::CreateChildIterator() {
    using Iterator =
        Containers::TStd2WaysIterator<ILightWidget, std::vector<CChild>, CChildToWidget>;
    return std::make_unique<Iterator>(children_);
}

// Input

void CLightWidget::SetFocus(bool hasFocus) {
    IInputManager* manager = GetInputManager();
    if (!manager) return;
    // Giving up the focus works only for its holder; otherwise this would take it from another
    // widget.
    if (hasFocus)
        manager->SetFocus(this);
    else if (HasFocus())
        manager->SetFocus(nullptr);
}

bool CLightWidget::HasFocus() const {
    const IInputManager* manager = GetInputManager();
    return manager && manager->GetFocus() == this;
}

void CLightWidget::SetFocusOnMouseOver(bool takesFocus) {
    if (takesFocus == takesFocusOnMouseOver_) return;
    takesFocusOnMouseOver_ = takesFocus;
    // The mouse may be here already, and then no further enter event is needed to take the focus.
    if (takesFocus && isMouseOver_) SetFocus(true);
}

void CLightWidget::SetCursor(const ICursor* cursor) {
    // The widget owns a clone, so the caller keeps its cursor. Null leaves the widget without one.
    cursor_.reset(cursor ? cursor->Clone() : nullptr);
}

IKeyboardTarget& CLightWidget::GetLightKeyboardTarget() {
    return *lightKeyboardTarget_;
}

IMouseTarget& CLightWidget::GetLightMouseTarget() {
    return *lightMouseTarget_;
}

// Drawing

void CLightWidget::InvalidateRect(const C2DRectangle& area) {
    if (IsEmpty(area)) return;
    // Marked even if the widget is hidden, so that an old picture is not used when it is shown
    // again.
    recursiveGraphics_->SetDirty();
    if (!IsShown()) {
        // Nothing is painted, but the pictures that the ancestors keep for later are out of date.
        if (isVisible_ && parent_) parent_->Invalidate();
        return;
    }
    // IsShown has made sure of a root, so a widget without a parent can use root_ unchecked.
    if (parent_)
        InvalidateInParent(area);
    else
        root_->InvalidateRect(area);
    invalidatedRectEvent_.Notify(area);
    invalidatedEvent_.Notify();
}

void CLightWidget::InvalidateInParent(C2DRectangle area) {
    // Needs a parent and a root. A 20 wide area of a widget at x = 90 in a parent 100 wide becomes
    // 90 to 110 and is cut to 90 to 100.
    const C2DRectangle frame = GetOwnArea(*parent_);
    area.Offset(C2DVector(position_));
    area = area.Intersection(frame);
    // Without a view there is no painting to save, and this is when a tree's widgets all move.
    const std::span<const CChild> siblings = parent_->GetChildren();
    if (GetRoot()->IsCreated() && siblings.size() <= kMaxSiblingsToSearch) {
        auto above = std::ranges::find(siblings, this, &CChild::widget);
        // Steps past this widget first, as only later siblings lie above it. If it is not in the
        // list, the loop does not run.
        while (above != siblings.end() && ++above != siblings.end())
            SubtractCoveredArea(area, *above->widget, frame);
    }
    // If siblings cover everything, the area is empty and the parent's InvalidateRect returns at
    // once.
    parent_->InvalidateRect(area);
}

void CLightWidget::Invalidate() {
    InvalidateRect(GetOwnArea(*this));
}

Graphics::I2DGraphics& CLightWidget::GetRecursiveGraphics() {
    return *recursiveGraphics_;
}

void CLightWidget::SetCached(bool isCached) {
    recursiveGraphics_->SetCached(isCached);
}

bool CLightWidget::IsCached() const {
    return recursiveGraphics_->IsCached();
}

} // namespace Vantor::GUI
