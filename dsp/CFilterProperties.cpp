#include "dsp/CFilterProperties.h"

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/descriptions/ICurveInfo.h"
#include "datamodel/Objects/descriptions/ICustomPropertyInfo.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/descriptions/IStringInfo.h"
#include "datamodel/Objects/descriptions/ISurfaceInfo.h"
#include "dsp/IFilter.h"
#include "foundation/Core/CCharString.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

namespace Vantor::Audio::DSP {

bool IConstFilterProperties::IsDirty(int kind) const {
    const auto& flags = GetDirtyFlags(kind);
    for (int i = 0; i < flags.GetCount(); ++i)
        if (flags.GetItem(i).IsDirty()) return true;
    return false;
}

namespace {

/// An item that owns the object.
template <class Object>
Core::IRefCountItem<const Object&>* MakeItem(const Object* object) {
    return new Core::RefCountItem<const Object&, Core::OwnedPtr<const Object>>(object);
}

CStringItem* MakeDefault(const DataModel::Objects::IConstStringInfo& info) {
    return new Core::RefCountItem<const char*, Core::CCharString>(info.GetDefaultValue());
}

CCurveItem* MakeDefault(const DataModel::Objects::IConstCurveInfo& info) {
    return MakeItem<Math::IFunction>(info.GetDefaultFunction().Clone());
}

CSurfaceItem* MakeDefault(const DataModel::Objects::IConstSurfaceInfo& info) {
    return MakeItem<Math::IBinaryFunction>(info.GetDefaultFunction().Clone());
}

CCustomPropertyItem* MakeDefault(const DataModel::Objects::IConstCustomPropertyInfo& info) {
    return MakeItem<DataModel::Objects::IDynamicPropertyValue>(info.GetDefaultValue().Clone());
}

template <class Items, class Infos>
void SetDefaultItems(Items& items, const Infos& infos) {
    for (int i = 0; i < infos.GetCount(); ++i) {
        auto* const item = MakeDefault(infos.GetItem(i));
        items.SetValue(i, item);
        item->Release();
    }
}

template <class Items, class Source>
void CopyItems(Items& items, const Source& source) {
    items.SetCount(source.GetCount());
    for (int i = 0; i < source.GetCount(); ++i)
        items.SetValue(i, source.GetValue(i));
}

template <class Values, class Source>
void TakeMarked(Values& values, const Source& source,
                const Containers::IConstVector<Core::IDirty>& marks) {
    for (int i = 0; i < marks.GetCount(); ++i)
        if (marks.GetItem(i).IsDirty()) values.SetValue(i, source.GetValue(i));
}

void ResizeFlags(Core::TDynamicVector<Core::CDirty>& flags, int count) {
    const int kept = flags.GetSize();
    flags.Resize(count, true);
    for (int i = kept; i < count; ++i)
        flags[i].SetClean();
}

template <class Items>
void ReleaseItems(Items& items) {
    for (int i = 0; i < items.GetCount(); ++i)
        items.SetValue(i, nullptr);
}

} // namespace

void CFilterProperties::Resize(const IFilter& filter) {
    params_.Resize(filter.GetInputParamsInfos().GetCount());
    strings_.SetCount(filter.GetInputStringsInfos().GetCount());
    curves_.SetCount(filter.GetInputCurvesInfos().GetCount());
    surfaces_.SetCount(filter.GetInputSurfacesInfos().GetCount());
    customProperties_.SetCount(filter.GetInputCustomPropertiesInfos().GetCount());

    ResizeFlags(flags_[kParams].GetStorage(), params_.GetCount());
    ResizeFlags(flags_[kStrings].GetStorage(), strings_.GetCount());
    ResizeFlags(flags_[kCurves].GetStorage(), curves_.GetCount());
    ResizeFlags(flags_[kSurfaces].GetStorage(), surfaces_.GetCount());
    ResizeFlags(flags_[kCustomProperties].GetStorage(), customProperties_.GetCount());
}

void CFilterProperties::SetDefaults(const IFilter& filter) {
    Resize(filter);
    for (int i = 0; i < params_.GetCount(); ++i)
        params_.SetValue(i, filter.GetInputParamsInfos().GetItem(i).GetDefault());
    SetDefaultItems(strings_, filter.GetInputStringsInfos());
    SetDefaultItems(curves_, filter.GetInputCurvesInfos());
    SetDefaultItems(surfaces_, filter.GetInputSurfacesInfos());
    SetDefaultItems(customProperties_, filter.GetInputCustomPropertiesInfos());
    MarkAllDirty();
}

void CFilterProperties::CopyFrom(const IConstFilterProperties& source) {
    params_.CopyFrom(source.GetParamsValues());
    CopyItems(strings_, source.GetStrings());
    CopyItems(curves_, source.GetCurves());
    CopyItems(surfaces_, source.GetSurfaces());
    CopyItems(customProperties_, source.GetCustomProperties());
    for (int kind = 0; kind < kPropertyKinds; ++kind) {
        const auto& sourceFlags = source.GetDirtyFlags(kind);
        auto& flags = flags_[kind].GetStorage();
        flags.Resize(sourceFlags.GetCount(), true);
        for (int i = 0; i < flags.GetSize(); ++i)
            sourceFlags.GetItem(i).IsDirty() ? flags[i].SetDirty() : flags[i].SetClean();
    }
}

void CFilterProperties::TakeChanges(const IConstFilterProperties& source) {
    TakeMarked(params_, source.GetParamsValues(), source.GetDirtyFlags(kParams));
    TakeMarked(strings_, source.GetStrings(), source.GetDirtyFlags(kStrings));
    TakeMarked(curves_, source.GetCurves(), source.GetDirtyFlags(kCurves));
    TakeMarked(surfaces_, source.GetSurfaces(), source.GetDirtyFlags(kSurfaces));
    TakeMarked(customProperties_, source.GetCustomProperties(),
               source.GetDirtyFlags(kCustomProperties));
}

void CFilterProperties::MarkAllDirty() {
    for (CFlags& flags : flags_)
        for (Core::CDirty& flag : flags.GetStorage())
            flag.SetDirty();
}

void CFilterProperties::ClearDirty() {
    for (CFlags& flags : flags_)
        for (Core::CDirty& flag : flags.GetStorage())
            flag.SetClean();
}

void CFilterProperties::ReleaseObjects() {
    ReleaseItems(strings_);
    ReleaseItems(curves_);
    ReleaseItems(surfaces_);
    ReleaseItems(customProperties_);
}

} // namespace Vantor::Audio::DSP
