#pragma once

#include "gui/widgets/IWidget.h"

namespace Vantor::GUI {

/// Walks the widgets of a widget's subviews, from back to front. The widget must outlive it.
class CWidgetIterator : public Containers::I2WaysIterator<IWidget> {
public:
    explicit CWidgetIterator(const IWidget& widget) : widget_(widget) {}

    bool IsEnd() const override { return current_ == nullptr; }
    void GoToEnd() override { current_ = nullptr; }
    void First() override { GoTo(0); }
    void Next() override { GoTo(index_ + 1); }
    void Last() override;
    void Previous() override { IsEnd() ? Last() : GoTo(index_ - 1); }
    const IWidget& GetValue() const override { return *current_; }
    IWidget& GetValue() override { return *current_; }

private:
    NativeHandle GetSubviews() const;
    void GoTo(long index);

    const IWidget& widget_;
    IWidget* current_ = nullptr;
    long index_ = -1;
};

} // namespace Vantor::GUI
