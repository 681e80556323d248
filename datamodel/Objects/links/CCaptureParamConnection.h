#pragma once

#include "datamodel/CReverse.h"
#include "datamodel/IDisconnectAndPause.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/EParamValueCurve.h"
#include "datamodel/TCaptureListener.h"
#include "foundation/Core/values/IEnable.h"

namespace Vantor::DataModel::Objects {

/// Keeps two parameters together: when one changes, the other follows through the response curve or
/// its inverse, and a gesture on one is mirrored on the other. In diff mode they move by the same
/// steps instead. Whenever the connection is made, the first takes the second's value.
///
/// Constrained, a parameter whose partner cannot follow is taken back to what the partner can do.
///
/// Owns neither parameter; runs on the thread that changes them. Disable or disconnect it before
/// one of them dies.
class CCaptureParamConnection : public virtual Core::IEnable,
                                public CReverse,
                                public virtual IDisconnectAndPause {
public:
    /// Starts disabled; either parameter may be null.
    explicit CCaptureParamConnection(ICaptureParam* first = nullptr,
                                     ICaptureParam* second = nullptr);
    ~CCaptureParamConnection() override { Release(); }

    void SetFirst(ICaptureParam* param) { Bind(first_, param); }
    void SetSecond(ICaptureParam* param) { Bind(second_, param); }

    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }
    void SetEnabled(bool isEnabled) override;
    /// Gestures are mirrored while paused too.
    void Pause(bool isPaused) override;
    void Disconnect() override;

    void SetResponseCurve(EParamValueCurve curve);
    void SetNormalized(bool isNormalized);
    void SetDiffMode(bool isDiffMode);
    bool IsDiffMode() const { return isDiffMode_; }
    void SetConstrained(bool isConstrained) { isConstrained_ = isConstrained; }

protected:
    void ApplyReverse() override { Synchronize(); }

private:
    struct CEnd {
        ICaptureParam* param;
        TCaptureListener<CCaptureParamConnection> listener;
        double lastValue = 0;
        bool isMirrored = false; // its gesture, on the other parameter
    };

    void Bind(CEnd& end, ICaptureParam* param);
    void Hold();
    void Release();
    void Synchronize();

    void Transfer(CEnd& from, CEnd& to);
    void Follow(const CEnd& from, const CEnd& to);
    double Map(double value, const CEnd& from, const CEnd& to) const;
    static void MirrorBegin(CEnd& from, CEnd& to);
    static void MirrorEnd(CEnd& from, CEnd& to);

    void OnFirstValueChanged() { Transfer(first_, second_); }
    void OnFirstBeginCapture() { MirrorBegin(first_, second_); }
    void OnFirstEndCapture() { MirrorEnd(first_, second_); }
    void OnSecondValueChanged() { Transfer(second_, first_); }
    void OnSecondBeginCapture() { MirrorBegin(second_, first_); }
    void OnSecondEndCapture() { MirrorEnd(second_, first_); }

    CEnd first_;
    CEnd second_;
    const Math::IFunction* forward_; // from the first to the second
    const Math::IFunction* inverse_;
    bool isNormalized_ = false;
    bool isConstrained_ = false;
    bool isDiffMode_ = false;
    bool isTransferring_ = false;
    bool isEnabled_ = false;
    bool isPaused_ = false;
    mutable Core::CEventProvider enabledChangedEvent_;
};

} // namespace Vantor::DataModel::Objects
