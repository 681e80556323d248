#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "foundation/Containers/IVector.h"
#include "foundation/System/threads/CMTEventProvider.h"

#include <deque>
#include <memory>

struct AEffect;

namespace Vantor::Audio::VSTHost {

/// One parameter of a hosted plug-in, from 0 to 1. It keeps no value: the plug-in is asked and told
/// on the caller's thread. The events fire on any thread, whichever side makes the change.
class CVSTHostParamAdapter
    : public DataModel::TCaptureGesture<
          DataModel::TDescribedCapture<DataModel::Objects::IConstCaptureParam,
                                       DataModel::Objects::CParamInfo, System::CMTEventProvider>,
          DataModel::Objects::ICaptureParam> {
public:
    CVSTHostParamAdapter(AEffect& effect, int index);
    ~CVSTHostParamAdapter() override { Detach(); }

    double GetValue() const override;
    void SetValue(double value) override;

    /// The plug-in reports a change.
    void OnAutomated();
    /// Before the plug-in is closed: copies of the description may live on, and give no texts then.
    void Detach();

private:
    struct CLink;
    class CValueToText;

    AEffect& effect_;
    const int index_;
    const std::shared_ptr<CLink> link_;
};

/// All parameters of a hosted plug-in.
class CVSTHostParamsAdapter : public Containers::IVector<DataModel::Objects::ICaptureParam> {
public:
    explicit CVSTHostParamsAdapter(AEffect& effect);

    int GetCount() const override { return static_cast<int>(params_.size()); }
    const CVSTHostParamAdapter& GetItem(int index) const override { return params_[index]; }
    CVSTHostParamAdapter& GetItem(int index) override { return params_[index]; }
    /// Null for an index that the plug-in does not have.
    CVSTHostParamAdapter* Find(int index);

    void Detach();

private:
    std::deque<CVSTHostParamAdapter> params_;
};

} // namespace Vantor::Audio::VSTHost
