#pragma once

#include "dsp/IFilterProperties.h"
#include "dsp/ParamsValues.h"
#include "foundation/Containers/ValueVector.h"
#include "foundation/Core/RefCountItem.h"
#include "foundation/Core/values/IDirty.h"
#include "foundation/CoreUtilities/TCollection.h"

#include <array>

namespace Vantor::Audio::DSP {

class IFilter;

/// A snapshot of a filter's inputs. One thread at a time uses it. Once it has its size, writing
/// values and marks allocates nothing.
class CFilterProperties : public IFilterProperties {
public:
    const CDynamicParamsValues& GetParamsValues() const override { return params_; }
    const Containers::IConstValueVector<CStringItem*>& GetStrings() const override {
        return strings_;
    }
    const Containers::IConstValueVector<CCurveItem*>& GetCurves() const override { return curves_; }
    const Containers::IConstValueVector<CSurfaceItem*>& GetSurfaces() const override {
        return surfaces_;
    }
    const Containers::IConstValueVector<CCustomPropertyItem*>&
    GetCustomProperties() const override {
        return customProperties_;
    }
    const Containers::IConstVector<Core::IDirty>& GetDirtyFlags(int kind) const override {
        return flags_[kind];
    }

    CDynamicParamsValues& GetParamsValues() override { return params_; }
    Containers::IValueVector<CStringItem*>& GetStrings() override { return strings_; }
    Containers::IValueVector<CCurveItem*>& GetCurves() override { return curves_; }
    Containers::IValueVector<CSurfaceItem*>& GetSurfaces() override { return surfaces_; }
    Containers::IValueVector<CCustomPropertyItem*>& GetCustomProperties() override {
        return customProperties_;
    }
    Containers::IVector<Core::IDirty>& GetDirtyFlags(int kind) override { return flags_[kind]; }

    /// Makes room for the filter's inputs. What was there stays; new marks are clear.
    void Resize(const IFilter& filter);
    /// Puts every input at its default and marks it as changed.
    void SetDefaults(const IFilter& filter);
    /// Takes over values and marks; items are shared, not copied.
    void CopyFrom(const IConstFilterProperties& source);
    /// Takes over the values that the source marks as changed, and leaves the marks.
    void TakeChanges(const IConstFilterProperties& source);
    void MarkAllDirty();
    void ClearDirty();
    /// Lets go of all items, so that a copy doesn't keep them alive. Counts and marks stay.
    void ReleaseObjects();

private:
    template <class T>
    using TItems = Containers::ValueVector<Core::IRefCountItem<T>*, Core::RefCountItemPtr<T>>;
    using CFlags = CoreUtilities::TDynamicCollection<Core::CDirty, Core::IDirty,
                                                     Containers::IVector<Core::IDirty>>;

    CDynamicParamsValues params_;
    TItems<const char*> strings_;
    TItems<const Math::IFunction&> curves_;
    TItems<const Math::IBinaryFunction&> surfaces_;
    TItems<const DataModel::Objects::IDynamicPropertyValue&> customProperties_;
    std::array<CFlags, kPropertyKinds> flags_;
};

} // namespace Vantor::Audio::DSP
