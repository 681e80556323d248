#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "dsp/CFilterPropertiesVariations.h"
#include "plugin/io/CInputObjects.h"

namespace Vantor::Audio::MIDI {
class IConstMIDIEvent;
}

namespace Vantor::Audio::Plugin {

class CFilterLock;
class IMIDIController;

/// All that goes into the filter, and how its changes get there. Editor, host, presets and MIDI
/// write the parameters and objects on threads of their own; the thread that holds the processing
/// lock takes over what differs from what the filter has.
class CFilterInputs {
public:
    using CParams = Containers::IVector<DataModel::Objects::ICaptureParam>;

    CFilterInputs(DSP::IFilter& filter, CFilterLock& filterLock);

    /// The parameters as the host has them: the bypass, then the filter's own.
    void Connect(CParams& params) { params_ = &params; }
    /// Null until they are connected.
    CParams* GetParams() const { return params_; }
    CInputObjects& GetObjects() { return objects_; }

    bool IsBypassed() const;
    /// Puts every input at its default, without edit gestures.
    void ResetInputs();

    /// Lets the parameters whose settings name the controller of a control change follow it, each
    /// by an edit gesture unless somebody holds it already. False for other events.
    bool ProcessMIDIEvent(const MIDI::IConstMIDIEvent& event, const IMIDIController& settings);

    // With the processing lock held:

    /// Makes room for so many variations of each input during a block.
    void Resize(int paramBlocks);
    /// Outside a block.
    void ApplyAllInputs();
    void ApplyInputChanges();

    /// What changes during the coming block, or null. Neither waits nor allocates.
    const DSP::CFilterPropertiesVariations* GetInputChangesForBlock(int samples);
    /// After a block with changes.
    void EndBlock() { variations_.ApplyChanges(); }

private:
    bool CollectParams(DSP::CFilterProperties& properties) const;
    bool CollectInputChanges(bool mayWait);
    void Apply();

    DSP::IFilter& filter_;
    CFilterLock& filterLock_;
    CParams* params_ = nullptr;
    CInputObjects objects_;
    DSP::CFilterPropertiesVariations variations_; // start: what the filter has; end: what it gets
};

} // namespace Vantor::Audio::Plugin
