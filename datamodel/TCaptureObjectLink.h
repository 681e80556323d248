#pragma once

#include "datamodel/IDisconnectAndPause.h"
#include "datamodel/TCaptureListener.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/IEnable.h"
#include "math/CFunctionSize.h"
#include "math/IFunction.h"

#include <cstring>
#include <type_traits>
#include <utility>

namespace Vantor::DataModel {

/// Makes one capture object, the target, follow another, the source: writes what Update makes of
/// the source's value, and holds the target captured while the source is, so that a host sees one
/// edit gesture. A gesture that the link began ends with the binding.
///
/// Owns neither end: both are alive whenever the link is rebound, disconnected or destroyed. Runs
/// on the thread that changes the source; for sources on other threads there are the timer proxies.
///
/// Starts disabled and unbound: a class whose constructor takes the ends binds them in its body,
/// where its own hooks run.
template <typename Source, typename Target>
class TBaseCaptureObjectLink : public Core::IEnable, public virtual IDisconnectAndPause {
public:
    ~TBaseCaptureObjectLink() override {
        sourceListener_.Leave(); // the end of the gesture may change the source
        EndTargetCapture();
    }

    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

    void SetEnabled(bool isEnabled) override {
        if (isEnabled == isEnabled_) return;
        ApplyEnabled(isEnabled);
        enabledChangedEvent_.Notify();
    }

    void Pause(bool isPaused) override {
        if (isPaused == isPaused_) return;
        isPaused_ = isPaused;
        if (isPaused || !isEnabled_) return;
        ApplyEnabled(false);
        ApplyEnabled(true);
    }

    void Disconnect() override {
        SetSource(nullptr);
        SetTarget(nullptr);
    }

    /// An enabled link is disabled meanwhile, and says so.
    void SetSource(const Source* source) {
        const bool wasEnabled = isEnabled_;
        SetEnabled(false);
        source_ = source;
        sourceListener_.ListenTo(source);
        OnSourceAttached();
        SetEnabled(wasEnabled);
    }

    /// A new target is captured from the source's next gesture on.
    void SetTarget(Target* target) {
        EndTargetCapture();
        target_ = target;
        OnTargetAttached();
        if (target && !isTriggeredOnModify_) OnSourceValueChanged();
    }

    /// Lets only changes of the source write the target, not binding, enabling or new settings.
    void SetTriggerOnModify(bool isTriggeredOnModify) {
        isTriggeredOnModify_ = isTriggeredOnModify;
    }

    /// Writes the target, whether enabled or not.
    virtual void Update() = 0;

protected:
    TBaseCaptureObjectLink()
        : sourceListener_(this, &TBaseCaptureObjectLink::OnSourceValueChanged,
                          &TBaseCaptureObjectLink::OnSourceBeginCapture,
                          &TBaseCaptureObjectLink::OnSourceEndCapture) {}

    virtual void OnEnabled() {}
    virtual void OnSourceAttached() {}
    virtual void OnTargetAttached() {}

    virtual void OnSourceBeginCapture() {
        if (!IsActive() || !target_) return;
        isTargetCaptureBegun_ = true;
        target_->BeginCapture();
    }

    virtual void OnSourceEndCapture() {
        if (IsActive()) EndTargetCapture();
    }

    void OnSourceValueChanged() {
        if (IsActive()) Update();
    }

    bool IsPaused() const { return isPaused_; }

    /// For new settings.
    void UpdateUnlessTriggeredOnModify() {
        if (!isTriggeredOnModify_) Update();
    }

    void EndTargetCapture() {
        if (std::exchange(isTargetCaptureBegun_, false)) target_->EndCapture();
    }

    const Source* source_ = nullptr;
    Target* target_ = nullptr;
    bool isTriggeredOnModify_ = false;
    bool isTargetCaptureBegun_ = false; // only while there is a target

private:
    bool IsActive() const { return isEnabled_ && !isPaused_; }

    void ApplyEnabled(bool isEnabled) {
        isEnabled_ = isEnabled;
        if (!isEnabled) return EndTargetCapture();
        if (!source_) return;
        if (source_->IsCaptured()) OnSourceBeginCapture();
        OnEnabled();
        if (!isTriggeredOnModify_) OnSourceValueChanged();
    }

    bool isEnabled_ = false;
    bool isPaused_ = false;
    mutable Core::CEventProvider enabledChangedEvent_;
    TCaptureListener<TBaseCaptureObjectLink> sourceListener_;
};

/// Hands the value on as it is.
template <typename Source, typename Target>
class TCaptureObjectLink : public TBaseCaptureObjectLink<Source, Target> {
public:
    explicit TCaptureObjectLink(const Source* source = nullptr, Target* target = nullptr) {
        this->SetSource(source);
        this->SetTarget(target);
    }

    void Update() override {
        if (!this->source_ || !this->target_) return;
        const auto& value = this->source_->GetValue();
        if (MayCopy(value)) this->target_->SetValue(value);
    }

private:
    template <typename Value>
    static bool MayCopy(const Value& value) {
        CChangeStep step;
        if constexpr (std::is_same_v<Value, const char*>)
            return step.Spend(value ? std::strlen(value) : 0);
        else if constexpr (std::is_base_of_v<Math::IFunction, Value>)
            // Measuring is work too.
            return step.Spend() && step.Spend(Math::CFunctionSize(value).GetBytes());
        else
            return true;
    }
};

} // namespace Vantor::DataModel
