#include "plugin_host/action/CParamMapper.h"

#include "SkinEngine/model/ISkinModel.h"
#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "SkinEngine/ui/window/ISkinWindow.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/descriptions/IParamPositionMapper.h"
#include "datamodel/Objects/descriptions/IStringInfo.h"
#include "datamodel/Objects/time/CCaptureParamTimerProxy.h"
#include "foundation/Core/CCharString.h"
#include "plugin_host/action/CParameterListener.h"
#include "plugin_host/values/CParamsMappingTable.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Vantor::Audio::PluginHost {
namespace {

using Entry = CParamsMappingTable::PluginParamIndex;
using Param = CHostingObjects::Param;
using ConstParam = CHostingObjects::ConstParam;

template <class Object>
Object* At(const std::vector<Object*>& objects, std::size_t position) {
    return position < objects.size() ? objects[position] : nullptr;
}

double ToControlValue(const ConstParam& hosted, const Param& control) {
    const double position =
        hosted.GetInfo().GetPositionMapper()->ValueToPosition(hosted.GetValue());
    return control.GetInfo().GetPositionMapper()->PositionToValue(position);
}

std::string NameOf(const ConstParam& param) {
    return Core::OrEmpty(param.GetInfo().GetName());
}

/// Whether a state brings the control's value, as it does for our own parameters and for all that
/// the skin stores. What a model file stores doesn't count: the history may miss what was just
/// posted to the thread of that model.
bool IsStored(const Param& control, AppEngine::ISkinModel& skin) {
    if (dynamic_cast<const DataModel::Objects::CCaptureParamTimerProxy*>(&control)) return true;
    const auto object = skin.GetPersistentObjects().CreateIterator();
    for (object->First(); !object->IsEnd(); object->Next())
        if (Runtime::Query<Param>(object->GetValue()) == &control) return true;
    return false;
}

} // namespace

/// A control follows changes only: it may be one of our own parameters, with a value that the user
/// gave it since. One that the user holds is left alone, and so is the user's gesture.
class CParamMapper::CMappedParameter : public CParameterListener {
public:
    CMappedParameter(const ConstParam& hosted, Param& control, System::IThreadInvoker* invoker)
        : CParameterListener(hosted, invoker), control_(control), seen_(hosted.GetValue()) {
        if (hosted.IsCaptured()) OnCaptureBegun();
    }
    ~CMappedParameter() override { OnCaptureEnded(); }

    void OnValueChanged() final {
        if (TakeNote() && control_.IsCaptured() == holdsControl_)
            control_.SetValue(ToControlValue(param_, control_));
    }
    /// Whether there is a change since the last time.
    bool TakeNote() {
        const double value = param_.GetValue();
        return std::islessgreater(std::exchange(seen_, value), value);
    }
    const Param& GetControl() const { return control_; }

private:
    void OnCaptureBegun() final {
        if (control_.IsCaptured()) return;
        holdsControl_ = true;
        control_.BeginCapture();
    }
    void OnCaptureEnded() final {
        if (std::exchange(holdsControl_, false)) control_.EndCapture();
    }

    Param& control_;
    double seen_;
    bool holdsControl_ = false;
};

class CParamMapper::CParamLearner : public CParameterListener {
public:
    CParamLearner(CParamMapper& mapper, int index)
        : CParameterListener(mapper.params_->GetItem(index), mapper.objects_.invoker),
          mapper_(mapper), index_(index) {}

private:
    void OnCaptureBegun() override { mapper_.Learn(index_); }
    void OnValueChanged() override { mapper_.Learn(index_); }
    void OnCaptureEnded() override { mapper_.Learn(index_); }

    CParamMapper& mapper_;
    const int index_;
};

CParamMapper::CParamMapper(const CHostingContext& context, const CHostingObjects& objects)
    : context_(context), objects_(objects) {
    tableListener_.ListenTo(GetChangesOf(objects.mapping));
}

CParamMapper::~CParamMapper() = default;

void CParamMapper::SetParameters(const Plugin::IAudioProcessor::Parameters* params) {
    StopLearn();
    params_ = params;
    RebuildMappedParameters();
}

const CParamsMappingTable& CParamMapper::GetTable() const {
    static const CParamsMappingTable kEmpty;
    const auto* const table =
        objects_.mapping ? Runtime::Query<CParamsMappingTable>(objects_.mapping->GetValue())
                         : nullptr;
    return table ? *table : kEmpty;
}

int CParamMapper::FindPosition(int param) const {
    const auto& entries = GetTable().GetEntries();
    const auto found =
        std::find(entries.rbegin(), entries.rend(), Entry(objects_.propertyIndex, param));
    return static_cast<int>(entries.rend() - found) - 1;
}

// Assigning

void CParamMapper::ClearOwnEntries(CParamsMappingTable& table) const {
    for (Entry& entry : table.GetEntries())
        if (entry.pluginPropIndex == objects_.propertyIndex) entry.Reset();
}

bool CParamMapper::AssignParameter(CParamsMappingTable& table, int param) {
    auto& entries = table.GetEntries();
    const Entry wanted(objects_.propertyIndex, param);
    if (std::ranges::count(entries, wanted) > 0) {
        std::ranges::replace(entries, wanted, Entry());
        return true;
    }
    const std::size_t position = std::ranges::find_if(entries, &Entry::IsUnset) - entries.begin();
    if (position == entries.size()) {
        if (position >= objects_.controls.size()) return false;
        entries.emplace_back();
    }
    entries[position] = wanted;
    ShowAssignment(param, position);
    return true;
}

void CParamMapper::ShowAssignment(int param, std::size_t position) {
    Param* const control = At(objects_.controls, position);
    if (!control || param >= params_->GetCount()) return;
    const ConstParam& hosted = params_->GetItem(param);
    EditIfThere(control, ToControlValue(hosted, *control));
    EditIfThere(objects_.message, (NameOf(hosted) + " mapped to " + NameOf(*control)).c_str());
}

bool CParamMapper::ToggleParamMapping(int param) {
    if (!CanMap()) return false;
    const CUndoStep step(context_);
    CParamsMappingTable table = GetTable();
    if (!AssignParameter(table, param)) return false;
    EditIfThere(objects_.mapping, table);
    return true;
}

bool CParamMapper::MapAllParams() {
    if (!CanMap()) return true;
    const CUndoStep step(context_);
    CParamsMappingTable table = GetTable();
    ClearOwnEntries(table);
    bool fits = true;
    for (int param = 0; fits && param < params_->GetCount(); ++param)
        fits = AssignParameter(table, param);
    if (!fits) EditIfThere(objects_.message, "Not enough controls for all parameters.");
    EditIfThere(objects_.mapping, table);
    return fits;
}

void CParamMapper::ResetAssignments() {
    const CUndoStep step(context_);
    CParamsMappingTable table = GetTable();
    ClearOwnEntries(table);
    EditIfThere(objects_.mapping, table);
}

// Learning

void CParamMapper::ToggleLearnMode() {
    IsLearning() ? StopLearn() : StartLearn();
}

void CParamMapper::StartLearn() {
    if (!CanMap()) return;
    for (int param = 0; param < params_->GetCount(); ++param)
        learners_.push_back(std::make_unique<CParamLearner>(*this, param));
}

void CParamMapper::StopLearn() {
    learners_.clear();
}

void CParamMapper::Learn(int param) {
    if (objects_.alive->GetValue() == 0) return; // the state that is on its way has its own mapping
    if (FindPosition(param) >= 0 || ToggleParamMapping(param)) return;
    EditIfThere(objects_.message, "Mapping failed: no control available.");
}

// Following

void CParamMapper::ClearMappedParameters() {
    std::exchange(mapped_, {}).clear();
    if (objects_.mapping) ShowFreePositions();
}

void CParamMapper::RebuildMappedParameters() {
    ClearMappedParameters();
    if (!CanMap()) return;

    const auto entries = GetTable().GetEntries();
    for (std::size_t position = 0; position < entries.size(); ++position) {
        const Entry& entry = entries[position];
        Param* const control = At(objects_.controls, position);
        if (!control || entry.IsUnset() || entry.pluginPropIndex != objects_.propertyIndex ||
            entry.paramIndex >= params_->GetCount())
            continue;
        const ConstParam& hosted = params_->GetItem(entry.paramIndex);
        mapped_.push_back(std::make_unique<CMappedParameter>(hosted, *control, objects_.invoker));
        EditIfThere(At(objects_.controlNames, position), NameOf(hosted).c_str());
        EditIfThere(At(objects_.controlsEnabled, position), 1.0);
    }
}

void CParamMapper::OnTableChanged() {
    // What the listeners have still to hear would be lost with them, such as the values of an undo.
    UpdateControls();
    RebuildMappedParameters();
}

void CParamMapper::ShowFreePositions() {
    const auto isFree = [this](std::size_t position) {
        const auto& entries = GetTable().GetEntries();
        return position >= entries.size() || entries[position].IsUnset();
    };
    for (std::size_t position = 0; position < objects_.controlNames.size(); ++position) {
        CHostingObjects::String* const name = objects_.controlNames[position];
        if (name && isFree(position)) EditIfThere(name, name->GetInfo().GetDefaultValue());
    }
    for (std::size_t position = 0; position < objects_.controlsEnabled.size(); ++position)
        if (isFree(position)) EditIfThere(objects_.controlsEnabled[position], 0.0);
}

void CParamMapper::UpdateControls() {
    if (objects_.alive->GetValue() == 0) IgnoreState();
    for (std::size_t i = 0; i < mapped_.size(); ++i)
        mapped_[i]->OnValueChanged();
}

void CParamMapper::IgnoreState() {
    for (const auto& mapped : mapped_)
        if (IsStored(mapped->GetControl(), context_.window.GetSkinUI().GetSkinModel()))
            mapped->TakeNote();
    if (!IsLearning()) return;
    StopLearn(); // with all that the learners have still to hear
    StartLearn();
}

} // namespace Vantor::Audio::PluginHost
