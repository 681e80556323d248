#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/Objects/descriptions/ICurveInfo.h"
#include "datamodel/Objects/descriptions/ISurfaceInfo.h"
#include "foundation/Core/events/TCommand.h"

#include <array>
#include <memory>

namespace Vantor::DataModel::Objects {

/// The axes of a description. The last one is that of the function's value.
inline std::array<const IConstParamInfo*, 2> GetAxes(const IConstCurveInfo& info) {
    return {&info.GetXInfo(), &info.GetYInfo()};
}

inline std::array<const IConstParamInfo*, 3> GetAxes(const IConstSurfaceInfo& info) {
    return {&info.GetXInfo(), &info.GetYInfo(), &info.GetZInfo()};
}

/// The description of a curve or a surface: what Interface asks for, without the accessors of the
/// axes. A change of an axis is a change of the description.
///
/// The default function is the constant of the value axis's default; a copy keeps the function that
/// its source had when it was copied.
template <typename Interface, typename Function, typename ConstantFunction, size_t kAxes>
class TFunctionInfo : public virtual Interface {
public:
    const char* GetName() const override { return name_.Get(); }
    const char* GetComment() const override { return comment_.Get(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    const Function& GetDefaultFunction() const override { return default_ ? *default_ : constant_; }

    void SetName(const char* name) {
        name_.Set(name);
        changedEvent_.Notify();
    }

    void SetComment(const char* comment) {
        comment_.Set(comment);
        changedEvent_.Notify();
    }

    void CopyFrom(const Interface& source) {
        DisconnectAxes();
        const auto sourceAxes = GetAxes(source);
        for (size_t i = 0; i < kAxes; ++i)
            axes_[i].CopyFrom(*sourceAxes[i]);
        comment_.Set(source.GetComment());
        name_.Set(source.GetName());
        default_.reset(source.GetDefaultFunction().Clone());
        ConnectAxes();
        changedEvent_.Notify();
    }

protected:
    TFunctionInfo(const char* name, const char* comment)
        : name_(name), comment_(comment), axisListener_(this, &TFunctionInfo::OnAxisChanged) {
        ConnectAxes();
    }

    explicit TFunctionInfo(const Interface& source) : TFunctionInfo(nullptr, nullptr) {
        CopyFrom(source);
    }

    TFunctionInfo(const TFunctionInfo& source)
        : TFunctionInfo(static_cast<const Interface&>(source)) {}

    TFunctionInfo& operator=(const TFunctionInfo& source) {
        CopyFrom(source);
        return *this;
    }

    ~TFunctionInfo() override { DisconnectAxes(); }

    std::array<CParamInfo, kAxes> axes_;

private:
    void ConnectAxes() {
        for (CParamInfo& axis : axes_)
            axis.GetChangedEvent().Connect(&axisListener_);
    }

    void DisconnectAxes() {
        for (CParamInfo& axis : axes_)
            axis.GetChangedEvent().DisconnectAll(&axisListener_);
    }

    void OnAxisChanged() {
        constant_.SetValue(axes_.back().GetDefault());
        changedEvent_.Notify();
    }

    Core::TStoredValue<const char*> name_;
    Core::TStoredValue<const char*> comment_;
    std::unique_ptr<const Function> default_;
    ConstantFunction constant_{0};
    mutable Core::CEventProvider changedEvent_;
    Core::TCommand<TFunctionInfo> axisListener_;
};

} // namespace Vantor::DataModel::Objects
