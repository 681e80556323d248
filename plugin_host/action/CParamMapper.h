#pragma once

#include "foundation/Core/events/TListener.h"
#include "plugin_host/IAudioProcessor.h"
#include "plugin_host/action/CHostingContext.h"
#include "plugin_host/action/CHostingObjects.h"

#include <memory>

namespace Vantor::Audio::PluginHost {

class CParamsMappingTable;

/// Assigns the parameters of one hosted plug-in to a skin's row of controls, which other plug-ins
/// may share, and lets the controls follow them. Moving a control does not move the plug-in. For
/// the thread of the skin.
class CParamMapper {
public:
    CParamMapper(const CHostingContext& context, const CHostingObjects& objects);
    ~CParamMapper();

    /// Null: no plug-in. Ends the learning.
    void SetParameters(const Plugin::IAudioProcessor::Parameters* params);
    bool CanMap() const { return params_ && objects_.mapping && objects_.propertyIndex >= 0; }
    /// In the mapping; -1 for a parameter that has none.
    int FindPosition(int param) const;

    /// Gives the parameter the first free position, or takes its position away. False when none is
    /// free.
    bool ToggleParamMapping(int param);
    /// False when the controls did not suffice; those that did are assigned.
    bool MapAllParams();
    void ResetAssignments();

    /// While learning, each parameter that is touched gets a position.
    bool IsLearning() const { return !learners_.empty(); }
    void ToggleLearnMode();

    /// After a change of which the plug-in does not tell: moves those whose parameter it affected.
    void UpdateControls();

private:
    class CMappedParameter;
    class CParamLearner;

    const CParamsMappingTable& GetTable() const;
    void ClearOwnEntries(CParamsMappingTable& table) const;
    bool AssignParameter(CParamsMappingTable& table, int param);
    void ShowAssignment(int param, std::size_t position);
    void StartLearn();
    void StopLearn();
    void Learn(int param);
    void ClearMappedParameters();
    void RebuildMappedParameters();
    void OnTableChanged();
    /// What a state changes in the plug-in is no edit: it brings the controls' own values, and
    /// there is nothing to learn from it.
    void IgnoreState();
    void ShowFreePositions();

    const CHostingContext& context_;
    const CHostingObjects& objects_;
    const Plugin::IAudioProcessor::Parameters* params_ = nullptr;
    std::vector<std::unique_ptr<CMappedParameter>> mapped_;
    std::vector<std::unique_ptr<CParamLearner>> learners_;
    Core::TListener<CParamMapper> tableListener_{this, &CParamMapper::OnTableChanged};
};

} // namespace Vantor::Audio::PluginHost
