#pragma once

#include "foundation/Containers/IVector.h"

namespace Vantor::Core {
class IDirty;
template <class T>
class IRefCountItem;
} // namespace Vantor::Core

namespace Vantor::Math {
class IBinaryFunction;
class IFunction;
} // namespace Vantor::Math

namespace Vantor::DataModel::Objects {
class IDynamicPropertyValue;
}

namespace Vantor::Audio::DSP {

/// The kinds of a filter's inputs, wherever one is chosen by number.
enum EPropertyKind : int {
    kParams,
    kStrings,
    kCurves,
    kSurfaces,
    kCustomProperties,
    kPropertyKinds, // how many there are
};

// Input values that are no numbers are shared, counted items. An item never changes: a new value is
// a new item.
using CStringItem = Core::IRefCountItem<const char*>;
using CCurveItem = Core::IRefCountItem<const Math::IFunction&>;
using CSurfaceItem = Core::IRefCountItem<const Math::IBinaryFunction&>;
using CCustomPropertyItem = Core::IRefCountItem<const DataModel::Objects::IDynamicPropertyValue&>;

/// The values of all inputs of a filter, each with a mark that says whether it changed. Values
/// stand in the order of the filter's descriptions. An item that was never set or was released is
/// null.
class IConstFilterProperties {
public:
    virtual const Containers::IConstValueVector<double>& GetParamsValues() const = 0;
    virtual const Containers::IConstValueVector<CStringItem*>& GetStrings() const = 0;
    virtual const Containers::IConstValueVector<CCurveItem*>& GetCurves() const = 0;
    virtual const Containers::IConstValueVector<CSurfaceItem*>& GetSurfaces() const = 0;
    virtual const Containers::IConstValueVector<CCustomPropertyItem*>&
    GetCustomProperties() const = 0;
    virtual const Containers::IConstVector<Core::IDirty>& GetDirtyFlags(int kind) const = 0;
    virtual ~IConstFilterProperties() = default;

    /// Whether any value of the kind changed.
    bool IsDirty(int kind) const;
};

/// Lets the owner of a snapshot write values; it sets the changed mark itself.
class IFilterProperties : public virtual IConstFilterProperties {
public:
    using IConstFilterProperties::GetCurves;
    using IConstFilterProperties::GetCustomProperties;
    using IConstFilterProperties::GetDirtyFlags;
    using IConstFilterProperties::GetParamsValues;
    using IConstFilterProperties::GetStrings;
    using IConstFilterProperties::GetSurfaces;

    virtual Containers::IValueVector<double>& GetParamsValues() = 0;
    virtual Containers::IValueVector<CStringItem*>& GetStrings() = 0;
    virtual Containers::IValueVector<CCurveItem*>& GetCurves() = 0;
    virtual Containers::IValueVector<CSurfaceItem*>& GetSurfaces() = 0;
    virtual Containers::IValueVector<CCustomPropertyItem*>& GetCustomProperties() = 0;
    virtual Containers::IVector<Core::IDirty>& GetDirtyFlags(int kind) = 0;
};

} // namespace Vantor::Audio::DSP
