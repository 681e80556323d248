#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/System/threads/TAsyncCommand.h"

namespace Vantor::Audio::PluginHost {

/// Brings the events of a hosted parameter, which fire on any thread, to that of the skin in their
/// order. The parameter outlives it. Events that are still on their way when it dies are dropped.
class CParameterListener {
public:
    /// Without an invoker it hears nothing.
    CParameterListener(const DataModel::Objects::IConstCaptureParam& param,
                       System::IThreadInvoker* invoker);
    CParameterListener(const CParameterListener&) = delete;
    CParameterListener& operator=(const CParameterListener&) = delete;
    virtual ~CParameterListener();

protected:
    virtual void OnCaptureBegun() = 0;
    virtual void OnValueChanged() = 0;
    virtual void OnCaptureEnded() = 0;

    const DataModel::Objects::IConstCaptureParam& param_;

private:
    System::TAsyncCommand<CParameterListener> begun_;
    System::TAsyncCommand<CParameterListener> changed_;
    System::TAsyncCommand<CParameterListener> ended_;
};

} // namespace Vantor::Audio::PluginHost
