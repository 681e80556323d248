#pragma once

#include "datamodel/Objects/captured/ICaptureObjectFactories.h"
#include "datamodel/Objects/descriptions/CCurveInfo.h"
#include "datamodel/Objects/descriptions/CCustomPropertyInfo.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"
#include "plugin/io/TFactorySet.h"
#include "plugin/io/TMTRefCountCaptureObjectFactory.h"

namespace Vantor::Audio::DSP {
struct CAudioSettings;
class IFilter;
class IFilterProperties;
} // namespace Vantor::Audio::DSP

namespace Vantor::Audio::Plugin {

/// All inputs of one kind.
template <class T, class Info, class CInfo>
class TMTRefCountCaptureObjectFactories
    : public TFactorySet<TMTRefCountCaptureObjectFactory<T, Info, CInfo>,
                         DataModel::TICaptureObjectFactory<T, Info>> {
public:
    TMTRefCountCaptureObjectFactories(const Containers::IConstVector<Info>& infos,
                                      Core::ILock& lock) {
        for (int i = 0; i < infos.GetCount(); ++i)
            this->factories_.emplace_back(infos.GetItem(i), lock);
    }
};

using CInputStrings =
    TMTRefCountCaptureObjectFactories<const char*, DataModel::Objects::IConstStringInfo,
                                      DataModel::Objects::CStringInfo>;
using CInputCurves =
    TMTRefCountCaptureObjectFactories<const Math::IFunction&, DataModel::Objects::IConstCurveInfo,
                                      DataModel::Objects::CCurveInfo>;
using CInputSurfaces = TMTRefCountCaptureObjectFactories<const Math::IBinaryFunction&,
                                                         DataModel::Objects::IConstSurfaceInfo,
                                                         DataModel::Objects::CSurfaceInfo>;
using CInputCustomProperties =
    TMTRefCountCaptureObjectFactories<const DataModel::Objects::IDynamicPropertyValue&,
                                      DataModel::Objects::IConstCustomPropertyInfo,
                                      DataModel::Objects::CCustomPropertyInfo>;

/// The inputs of a filter that are no numbers, on their way from the editor, presets and projects
/// to the audio thread. The plug-in core owns it. Values may be set on any thread; what else each
/// operation needs is said with it.
class CInputObjects {
public:
    /// Every input starts at its default.
    explicit CInputObjects(const DSP::IFilter& filter);

    CInputStrings& GetStrings() { return strings_; }
    CInputCurves& GetCurves() { return curves_; }
    CInputSurfaces& GetSurfaces() { return surfaces_; }
    CInputCustomProperties& GetCustomProperties() { return customProperties_; }
    bool IsEmpty() const;
    std::vector<Core::IEventProvider*> GetValueChangedEvents();

    void ResetInputObjects();

    /// Hands what changed since the last time to the filter's properties and marks it there. The
    /// audio thread must not wait: what somebody is just setting comes with the next block.
    bool CollectChanges(DSP::IFilterProperties& properties, bool mayWait);

    /// Before processing starts: prepares those values that process sound themselves.
    void InitCustomProperties(const DSP::CAudioSettings& settings);
    /// Before the plug-in's model goes.
    void DisconnectPreferences();

    /// Frees what the audio thread has let go of. To be called now and then on another thread.
    void ReleaseUnusedItems();

private:
    template <class Function>
    void ForEach(Function function);

    System::CCriticalSection lock_;
    CInputStrings strings_;
    CInputCurves curves_;
    CInputSurfaces surfaces_;
    CInputCustomProperties customProperties_;
};

} // namespace Vantor::Audio::Plugin
