#pragma once

#include "datamodel/IDisconnectAndPause.h"
#include "datamodel/TCaptureListener.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/IEnable.h"

#include <algorithm>
#include <list>
#include <utility>
#include <vector>

namespace Vantor::DataModel {

/// Drives several destinations from several sources: whenever a source changes, Update merges the
/// values of all and writes the result. While a source is captured, so are the other destinations;
/// gestures that the link began end when it is disabled or unbound.
///
/// An object may be source and destination. Owns none of them: all are alive whenever the link is
/// disabled, disconnected or destroyed. Runs on the thread that changes the sources.
template <typename Source, typename Target>
class TMultipleCaptureObjectLink : public Core::IEnable, public virtual IDisconnectAndPause {
public:
    ~TMultipleCaptureObjectLink() override {
        sources_.clear(); // the end of a gesture may change one
        EndOwnCaptures();
    }

    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

    void SetEnabled(bool isEnabled) override {
        if (isEnabled == isEnabled_) return;
        isEnabled_ = isEnabled;
        if (isEnabled)
            Activate();
        else
            EndOwnCaptures();
        enabledChangedEvent_.Notify();
    }

    /// Nobody hears of that as of a switch: links may follow it.
    void Pause(bool isPaused) override {
        if (isPaused == isPaused_) return;
        isPaused_ = isPaused;
        if (isPaused || !isEnabled_) return;
        EndOwnCaptures();
        Activate();
    }

    void Disconnect() override {
        RemoveAllDestinations();
        RemoveAllSources();
    }

    /// Null is ignored.
    void AddSource(const Source* source) {
        if (!source) return;
        sources_.emplace_back(this, source);
        Trigger(source);
    }

    /// Null is ignored.
    void AddDestination(Target* destination) {
        if (!destination) return;
        destinations_.push_back({destination});
        Trigger(nullptr);
    }

    void RemoveAllSources() {
        EndOwnCaptures();
        sources_.clear();
    }

    void RemoveAllDestinations() {
        EndOwnCaptures();
        destinations_.clear();
    }

    /// Lets only changes of the sources write the destinations, not adding, enabling or new
    /// settings.
    void SetTriggerOnModify(bool isTriggeredOnModify) {
        isTriggeredOnModify_ = isTriggeredOnModify;
    }

protected:
    /// Writes the destinations. Null: no source in particular changed.
    virtual void Update(const Source* changed) = 0;

    /// For new settings, which count while paused too.
    void UpdateForSettings() {
        if (isEnabled_ && !isTriggeredOnModify_) RunUpdate(nullptr);
    }

    bool HasSources() const { return !sources_.empty(); }

    bool IsSource(const Source* object) const {
        return std::any_of(sources_.begin(), sources_.end(),
                           [&](const CSource& source) { return source.object == object; });
    }

    template <typename Use>
    void ForEachSource(Use use) const {
        for (const CSource& source : sources_)
            use(*source.object);
    }

    /// What is written may lead to new destinations or to none.
    template <typename Use>
    void ForEachDestination(Use use) {
        for (size_t i = 0; i < destinations_.size(); ++i)
            use(*destinations_[i].object);
    }

private:
    struct CSource {
        CSource(TMultipleCaptureObjectLink* owner, const Source* source)
            : link(owner), object(source),
              listener(this, &CSource::OnValueChanged, &CSource::OnBeginCapture,
                       &CSource::OnEndCapture) {
            listener.ListenTo(source);
        }

        void OnValueChanged() { link->OnSourceValueChanged(object); }
        void OnBeginCapture() { link->OnSourceBeginCapture(object); }
        void OnEndCapture() { link->OnSourceEndCapture(object); }

        TMultipleCaptureObjectLink* link;
        const Source* object;
        TCaptureListener<CSource> listener;
    };

    struct CDestination {
        Target* object;
        bool isCaptureBegun = false; // by this link
    };

    void Activate() {
        if (std::any_of(sources_.begin(), sources_.end(),
                        [](const CSource& source) { return source.object->IsCaptured(); }))
            OnSourceBeginCapture(nullptr);
        Trigger(nullptr);
    }

    void Trigger(const Source* changed) {
        if (!isTriggeredOnModify_) OnSourceValueChanged(changed);
    }

    // What comes back from the destinations during an update is no new change.
    void OnSourceValueChanged(const Source* source) {
        if (IsActive() && !isUpdating_) RunUpdate(source);
    }

    void RunUpdate(const Source* changed) {
        if (!CChangeStep().Spend((sources_.size() + destinations_.size()) * sizeof(double))) return;
        const bool wasUpdating = std::exchange(isUpdating_, true);
        Update(changed);
        isUpdating_ = wasUpdating;
    }

    // The gestures of destinations that are sources too come back while they are changed here.
    void OnSourceBeginCapture(const Source* source) {
        if (!IsActive() || isChangingCaptures_) return;
        ChangeCaptures([&](CDestination& destination) {
            Target* object = destination.object;
            if (object == source || object->IsCaptured()) return;
            destination.isCaptureBegun = true;
            object->BeginCapture();
        });
    }

    void OnSourceEndCapture(const Source* source) {
        if (!IsActive() || isChangingCaptures_) return;
        ChangeCaptures([&](CDestination& destination) {
            Target* object = destination.object;
            if (object == source || !object->IsCaptured()) return;
            destination.isCaptureBegun = false;
            object->EndCapture();
        });
    }

    void EndOwnCaptures() {
        ChangeCaptures([](CDestination& destination) {
            if (std::exchange(destination.isCaptureBegun, false)) destination.object->EndCapture();
        });
    }

    template <typename Change>
    void ChangeCaptures(Change change) {
        const bool wasChanging = std::exchange(isChangingCaptures_, true);
        for (size_t i = 0; i < destinations_.size(); ++i)
            change(destinations_[i]);
        isChangingCaptures_ = wasChanging;
    }

    bool IsActive() const { return isEnabled_ && !isPaused_; }

    std::list<CSource> sources_;
    std::vector<CDestination> destinations_;
    bool isEnabled_ = false;
    bool isPaused_ = false;
    bool isTriggeredOnModify_ = false;
    bool isUpdating_ = false;
    bool isChangingCaptures_ = false;
    mutable Core::CEventProvider enabledChangedEvent_;
};

} // namespace Vantor::DataModel
