#include "plugin_host/action/CParameterListener.h"

#include "foundation/Core/events/IEventProvider.h"

namespace Vantor::Audio::PluginHost {

CParameterListener::CParameterListener(const DataModel::Objects::IConstCaptureParam& param,
                                       System::IThreadInvoker* invoker)
    : param_(param), begun_(this, &CParameterListener::OnCaptureBegun, invoker),
      changed_(this, &CParameterListener::OnValueChanged, invoker),
      ended_(this, &CParameterListener::OnCaptureEnded, invoker) {
    if (!invoker) return;
    // The end first: whoever hears of a gesture's beginning must hear of that too.
    param.GetEndCaptureEvent().Connect(&ended_);
    param.GetValueChangedEvent().Connect(&changed_);
    param.GetBeginCaptureEvent().Connect(&begun_);
}

CParameterListener::~CParameterListener() {
    param_.GetBeginCaptureEvent().DisconnectAll(&begun_);
    param_.GetValueChangedEvent().DisconnectAll(&changed_);
    param_.GetEndCaptureEvent().DisconnectAll(&ended_);
}

} // namespace Vantor::Audio::PluginHost
