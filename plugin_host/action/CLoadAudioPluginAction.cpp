#include "plugin_host/action/CLoadAudioPluginAction.h"

#include "foundation/Core/CCharStringTokenizer.h"
#include "plugin_host/action/CPluginMenu.h"
#include "plugin_host/action/CPluginSlot.h"

namespace Vantor::Audio::PluginHost {
namespace {

int ReadPropertyIndex(Core::CCharString id) {
    id.Replace("dsp.input_property", "");
    int index = 0;
    return id.ToInt(index) ? index : -1;
}

} // namespace

CLoadAudioPluginAction::CLoadAudioPluginAction(const CHostingContext& context,
                                               const Containers::IConstNamedAttributes& attributes)
    : context_(context), attributes_(attributes) {}

const char* CLoadAudioPluginAction::GetAttribute(const char* name, const char* fallback) const {
    const char* const value = attributes_.GetValue(name);
    return value && *value ? value : fallback;
}

template <class Object>
void CLoadAudioPluginAction::Require(Model& model, const char* id, Object*& object) const {
    object = Find<Object>(model, id, "object");
}

template <class Object>
void CLoadAudioPluginAction::FindOptional(Model& model, const char* attribute,
                                          Object*& object) const {
    if (const char* const id = GetAttribute(attribute, nullptr)) Require(model, id, object);
}

/// An empty entry is a position without object.
template <class Object>
void CLoadAudioPluginAction::FindList(Model& model, const char* attribute,
                                      std::vector<Object*>& objects) const {
    const Core::CCharString list(GetAttribute(attribute));
    Core::CCharStringTokenizer ids(list, ';');
    for (ids.First(); !ids.IsEnd(); ids.Next()) {
        Object*& object = objects.emplace_back();
        if (!ids.GetToken().IsEmpty()) Require(model, ids.GetToken(), object);
    }
}

CHostingObjects CLoadAudioPluginAction::FindObjects(Model& model) const {
    CHostingObjects objects;
    objects.invoker = model.GetThreadInvoker();
    objects.titlePrefix = GetAttribute("display_prefix");
    const char* const propertyId = GetAttribute("plugin_property_id");
    objects.propertyIndex = ReadPropertyIndex(propertyId);

    Require(model, propertyId, objects.plugin);
    Require(model, GetAttribute("sample_rate_param_id", "dsp.sample_rate"), objects.sampleRate);
    Require(model, GetAttribute("max_block_size_param_id", "dsp.max_block_size"),
            objects.maxBlockSize);
    Require(model, "dsp.connected_inputs_count", objects.connectedInputs);
    Require(model, "dsp.connected_outputs_count", objects.connectedOutputs);
    Require(model, "alive", objects.alive);

    FindOptional(model, "plugin_name_string_id", objects.name);
    FindOptional(model, "plugin_error_param_id", objects.error);
    FindOptional(model, "plugin_loaded_param_id", objects.loaded);
    FindOptional(model, "plugin_bypass_param_id", objects.bypass);
    FindOptional(model, "plugin_show_editor_param_id", objects.showEditor);
    FindOptional(model, "plugin_editor_h_position_param_id", objects.editorX);
    FindOptional(model, "plugin_editor_v_position_param_id", objects.editorY);
    FindOptional(model, "track_plugin_undo_param_id", objects.trackUndo);
    FindOptional(model, "vst_path_string_id", objects.pluginsFolder);
    FindOptional(model, "param_mapping_property_id", objects.mapping);
    FindOptional(model, "message_string_id", objects.message);

    FindList(model, "mapping_parameters_ids", objects.controls);
    FindList(model, "mapping_parameters_names_strings_ids", objects.controlNames);
    FindList(model, "mapping_enabled_param_ids", objects.controlsEnabled);
    return objects;
}

bool CLoadAudioPluginAction::Connect(Model& model) {
    Disconnect();
    CHostingObjects objects = FindObjects(model);
    if (!objects.plugin || !objects.sampleRate || !objects.alive) return false;
    slot_ = std::make_shared<CPluginSlot>(context_, std::move(objects));
    return true;
}

void CLoadAudioPluginAction::Disconnect() {
    if (const auto slot = std::move(slot_)) slot->Disconnect();
}

void CLoadAudioPluginAction::Execute() {
    if (slot_) CPluginMenu(slot_).Show();
}

} // namespace Vantor::Audio::PluginHost
