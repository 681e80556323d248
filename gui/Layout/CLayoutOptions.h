/*
 * Holds what a group knows about one child beyond the cell itself: alignment, position, ratios and
 * flex. The setters go through Set, which notifies the listeners when a value really changes. The
 * layout code reads the values by axis, so that rows and columns can share their code.
 */
#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "gui/Layout/Axes.h"
#include "gui/Layout/ILayoutCell.h"

#include <optional>

namespace Vantor::Layout {

/// The options that a child is added with; the group keeps a copy. By default a child is centred
/// and keeps its own size.
class CLayoutOptions : public ILayoutOptions {
public:
    CLayoutOptions() = default;
    /// Without the listeners.
    CLayoutOptions(const CLayoutOptions& other) : ILayoutOptions(), values_(other.values_) {}
    CLayoutOptions& operator=(const CLayoutOptions&) = delete;

    void SetVAlign(EVAlign alignment) override { Set(values_.vAlign, alignment); }
    void SetHAlign(EHAlign alignment) override { Set(values_.hAlign, alignment); }
    void SetHPosition(int position) override { SetPosition(values_.x, position); }
    void SetVPosition(int position) override { SetPosition(values_.y, position); }
    void SetWidthRatio(float ratio) override { SetNumber(values_.widthRatio, ratio); }
    void SetHeightRatio(float ratio) override { SetNumber(values_.heightRatio, ratio); }
    void SetFlex(float flex) override { SetNumber(values_.flex, flex); }

    EVAlign GetVAlign() const override { return values_.vAlign; }
    EHAlign GetHAlign() const override { return values_.hAlign; }
    // Zero also stands for no position at all; GetPosition keeps the two apart.
    int GetHPosition() const override { return values_.x.value_or(0); }
    int GetVPosition() const override { return values_.y.value_or(0); }
    float GetWidthRatio() const override { return values_.widthRatio; }
    float GetHeightRatio() const override { return values_.heightRatio; }
    float GetFlex() const override { return values_.flex; }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }

    EAlign GetAlign(EAxis axis) const {
        // The casts need EHAlign and EVAlign to number their values in the same order as EAlign.
        return Choose(axis, EAlign(values_.hAlign), EAlign(values_.vAlign));
    }
    std::optional<int> GetPosition(EAxis axis) const { return Choose(axis, values_.x, values_.y); }
    float GetRatio(EAxis axis) const {
        return Choose(axis, values_.widthRatio, values_.heightRatio);
    }
    // Zero is a ratio too and asks for a side of nothing; only a negative value, the default,
    // means none.
    bool HasRatio(EAxis axis) const { return GetRatio(axis) >= 0; }

private:
    struct CValues {
        EHAlign hAlign = EHAlign::Center;
        EVAlign vAlign = EVAlign::Center;
        // While empty, the alignment decides in that direction.
        std::optional<int> x;
        std::optional<int> y;
        float widthRatio = -1;
        float heightRatio = -1;
        float flex = 0;
    };

    template <class T>
    void Set(T& member, const T& value) {
        // Without this check, setting the same value again would notify. The new value is stored
        // before the event, so listeners already read it.
        if (member == value) return;
        member = value;
        changedEvent_.Notify();
    }
    void SetPosition(std::optional<int>& member, int position);
    void SetNumber(float& member, float value);

    CValues values_;
    // Mutable so that the const GetChangedEvent can hand out a reference that listeners register
    // with.
    mutable Core::CEventProvider changedEvent_;
};

} // namespace Vantor::Layout
