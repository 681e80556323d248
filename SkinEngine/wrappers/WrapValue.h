#pragma once

#include "SkinEngine/wrappers/ParamInfos.h"
#include "SkinEngine/wrappers/TCaptureValueWrapper.h"
#include "foundation/Core/Numbers.h"

#include <cmath>
#include <functional>
#include <memory>
#include <type_traits>

// Each function makes a wrapper of one property of an owner, described by a copy of the info:
//
//     WrapParam(MakeBooleanInfo("Off;On"), cell, &CCell::IsReflow, &CCell::SetReflow);
//     WrapConstParam(MakeBooleanInfo(), widget, &IWidget::IsMouseOver, widget.GetMouseOverEvent());
//
// Getters and setters are member functions, or anything else that can be called with the owner as
// its first argument. A property is a bool, a number or an enumeration.

namespace Vantor::DataModel {

/// What a property of type T makes of a parameter's value. Whole numbers are cut off, not rounded.
template <typename T>
T ToPropertyValue(double value) {
    if constexpr (std::is_same_v<T, bool>)
        return std::islessgreater(value, 0.0);
    else if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(value);
    else
        return static_cast<T>(Core::TruncateToInt(value));
}

template <typename Owner, typename Getter>
std::function<double()> BindGetter(Owner& owner, Getter getter) {
    return [&owner, getter] { return static_cast<double>(std::invoke(getter, owner)); };
}

template <typename Owner, typename Getter>
std::unique_ptr<CConstParamWrapper> WrapConstParam(const Objects::IConstParamInfo& info,
                                                   Owner& owner, Getter getter,
                                                   const COwnerEvents& events = {}) {
    return std::make_unique<CConstParamWrapper>(info, BindGetter(owner, getter), events);
}

/// The getter returns a text that the owner keeps.
template <typename Owner, typename Getter>
std::unique_ptr<CConstStringWrapper> WrapConstString(const Objects::IConstStringInfo& info,
                                                     Owner& owner, Getter getter,
                                                     const COwnerEvents& events = {}) {
    std::function<const char*()> read = [&owner, getter]() -> const char* {
        return std::invoke(getter, owner);
    };
    return std::make_unique<CConstStringWrapper>(info, std::move(read), events);
}

/// The setter takes what the getter returns. That of an enumeration may take an int instead, and
/// must expect any.
template <typename Owner, typename Getter, typename Setter>
std::unique_ptr<CParamWrapper> WrapParam(const Objects::IConstParamInfo& info, Owner& owner,
                                         Getter getter, Setter setter,
                                         const COwnerEvents& events = {}) {
    using T = std::decay_t<std::invoke_result_t<Getter, Owner&>>;
    constexpr bool takesInt = std::is_enum_v<T> && std::is_invocable_v<Setter, Owner&, int>;
    using Argument = std::conditional_t<takesInt, int, T>;
    std::function<void(double)> write = [&owner, setter](double value) {
        std::invoke(setter, owner, ToPropertyValue<Argument>(value));
    };
    return std::make_unique<CParamWrapper>(info, BindGetter(owner, getter), std::move(write),
                                           events);
}

/// One member of a structure that the owner returns as a whole, such as the width of a size.
template <typename Owner, typename Getter, typename Struct>
std::unique_ptr<CConstParamWrapper>
WrapConstMember(const Objects::IConstParamInfo& info, Owner& owner, Getter getter,
                int (Struct::*getMember)() const, const COwnerEvents& events = {}) {
    const auto read = [=](Owner& from) { return (std::invoke(getter, from).*getMember)(); };
    return WrapConstParam(info, owner, read, events);
}

/// Writing hands the owner its current structure with that one member changed.
template <typename Owner, typename Getter, typename Setter, typename Struct>
std::unique_ptr<CParamWrapper>
WrapMember(const Objects::IConstParamInfo& info, Owner& owner, Getter getter, Setter setter,
           int (Struct::*getMember)() const, void (Struct::*setMember)(int),
           const COwnerEvents& events = {}) {
    const auto read = [=](Owner& from) { return (std::invoke(getter, from).*getMember)(); };
    const auto write = [=](Owner& to, int value) {
        Struct whole = std::invoke(getter, to);
        (whole.*setMember)(value);
        std::invoke(setter, to, whole);
    };
    return WrapParam(info, owner, read, write, events);
}

} // namespace Vantor::DataModel
