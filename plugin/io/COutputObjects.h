#pragma once

#include "datamodel/Objects/captured/ICaptureObjectFactories.h"
#include "datamodel/Objects/descriptions/CCurveInfo.h"
#include "datamodel/Objects/descriptions/CCustomPropertyInfo.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "plugin/io/TFactorySet.h"
#include "plugin/io/TMTCaptureObjectFactory.h"

namespace Vantor::Audio::DSP {
class IFilter;
}

namespace Vantor::Audio::Plugin {

/// All outputs of one kind.
template <class T, class Info, class CInfo>
class TConstMTCaptureObjectFactories
    : public TFactorySet<TMTCaptureObjectFactory<T, Info, CInfo>,
                         DataModel::TIConstCaptureObjectFactory<T, Info>> {
public:
    TConstMTCaptureObjectFactories(const Containers::IConstVector<Info>& infos,
                                   const Containers::IConstValueVector<T>& values,
                                   Core::ILock& lock) {
        for (int i = 0; i < infos.GetCount(); ++i)
            this->factories_.emplace_back(infos.GetItem(i), values.GetValue(i), lock);
    }
};

using COutputStrings =
    TConstMTCaptureObjectFactories<const char*, DataModel::Objects::IConstStringInfo,
                                   DataModel::Objects::CStringInfo>;
using COutputCurves =
    TConstMTCaptureObjectFactories<const Math::IFunction&, DataModel::Objects::IConstCurveInfo,
                                   DataModel::Objects::CCurveInfo>;
using COutputSurfaces = TConstMTCaptureObjectFactories<const Math::IBinaryFunction&,
                                                       DataModel::Objects::IConstSurfaceInfo,
                                                       DataModel::Objects::CSurfaceInfo>;
using COutputCustomProperties =
    TConstMTCaptureObjectFactories<const DataModel::Objects::IDynamicPropertyValue&,
                                   DataModel::Objects::IConstCustomPropertyInfo,
                                   DataModel::Objects::CCustomPropertyInfo>;

/// The outputs of a filter that are no numbers, as other threads see them. The plug-in core owns
/// it. They must not be read any more once the filter is gone.
class COutputObjects {
public:
    explicit COutputObjects(const DSP::IFilter& filter);

    COutputStrings& GetStrings() { return strings_; }
    COutputCurves& GetCurves() { return curves_; }
    COutputSurfaces& GetSurfaces() { return surfaces_; }
    COutputCustomProperties& GetCustomProperties() { return customProperties_; }
    bool IsEmpty() const;

    /// Shows what the filter's outputs have become: `update` lets the filter bring them up to date
    /// while nobody reads them. False when somebody does and the caller must not wait. One thread
    /// at a time; nothing is copied.
    template <class Update>
    bool Publish(DSP::IFilter& filter, bool mayWait, Update update) {
        if (mayWait)
            lock_.Lock();
        else if (!lock_.TryLock())
            return false;
        update();
        TakeChanges(filter);
        lock_.Unlock();
        NotifyChanges();
        return true;
    }

    /// Before the plug-in's model goes.
    void DisconnectPreferences();

private:
    void TakeChanges(DSP::IFilter& filter);
    void NotifyChanges();

    System::CCriticalSection lock_;
    COutputStrings strings_;
    COutputCurves curves_;
    COutputSurfaces surfaces_;
    COutputCustomProperties customProperties_;
};

} // namespace Vantor::Audio::Plugin
