#include "audioeffect.h"

#include "platform/appkit/views/Embedding.h"
#include "platform/corefoundation/String.h"
#include "platform/vst/EditQueue.h"
#include "platform/vst/EditorsLock.h"
#include "platform/vst/HostText.h"

#include <cstring>
#include <exception>
#include <limits>
#include <optional>

using platform::EditorsLock;
using platform::appkit::HostWindow;

namespace {

AudioEffect& GetObject(AEffect* effect) {
    return *static_cast<AudioEffect*>(effect->object);
}

// Hosts call through C and catch nothing. A call that runs out of memory answers 0.
template <class Call>
auto CallEffect(AEffect* effect, Call call) {
    using Result = decltype(call(GetObject(effect)));
    try {
        return call(GetObject(effect));
    } catch (const std::exception&) {
        return Result();
    }
}

VstIntPtr Dispatch(AEffect* effect, VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr,
                   float opt) {
    const VstIntPtr result = CallEffect(effect, [=](AudioEffect& object) {
        return object.dispatcher(opcode, index, value, ptr, opt);
    });
    if (opcode != effClose) return result;
    delete &GetObject(effect);
    return 1;
}

void ProcessReplacing(AEffect* effect, float** inputs, float** outputs, VstInt32 frames) {
    CallEffect(effect,
               [=](AudioEffect& object) { object.processReplacing(inputs, outputs, frames); });
}

void ProcessDoubleReplacing(AEffect* effect, double** inputs, double** outputs, VstInt32 frames) {
    CallEffect(effect, [=](AudioEffect& object) {
        object.processDoubleReplacing(inputs, outputs, frames);
    });
}

void SetParameter(AEffect* effect, VstInt32 index, float value) {
    CallEffect(effect, [=](AudioEffect& object) { object.setParameter(index, value); });
}

float GetParameter(AEffect* effect, VstInt32 index) {
    return CallEffect(effect, [=](AudioEffect& object) { return object.getParameter(index); });
}

} // namespace

char* vst_strncpy(char* to, const char* from, size_t maxLength) {
    size_t length = strnlen(from, maxLength);
    if (from[length] != '\0')
        while (length > 0 && platform::IsInsideCharacter(from[length]))
            --length;
    std::memcpy(to, from, length);
    to[length] = '\0';
    return to;
}

AudioEffect::AudioEffect(audioMasterCallback audioMaster, VstInt32 numPrograms, VstInt32 numParams)
    : audioMaster_(audioMaster) {
    effect_.magic = kEffectMagic;
    effect_.dispatcher = Dispatch;
    // Hosts that still add the effect's output themselves clear the buffers first.
    effect_.process = effect_.processReplacing = [](AEffect* effect, float** inputs,
                                                    float** outputs, VstInt32 frames) {
        GetObject(effect).TellEdits();
        ProcessReplacing(effect, inputs, outputs, frames);
    };
    effect_.processDoubleReplacing = ProcessDoubleReplacing;
    effect_.setParameter = [](AEffect* effect, VstInt32 index, float value) {
        const auto& edits = GetObject(effect).edits_;
        if (!edits || !edits->IsHostUnaware(index)) SetParameter(effect, index, value);
    };
    effect_.getParameter = GetParameter;
    effect_.numPrograms = numPrograms;
    effect_.numParams = numParams;
    effect_.ioRatio = 1;
    effect_.version = 1;
    effect_.object = this;
}

AudioEffect::~AudioEffect() = default;

void AudioEffect::setParameterAutomated(VstInt32 index, float value) {
    setParameter(index, value);
    CallHost(audioMasterAutomate, index, 0, nullptr, value);
}

void AudioEffect::setEditor(AEffEditor* editor) {
    editor_.reset(editor);
    SetFlag(effFlagsHasEditor, editor != nullptr);
}

void AudioEffect::SetFlag(VstInt32 flag, bool state) {
    effect_.flags = state ? effect_.flags | flag : effect_.flags & ~flag;
}

// Ardour crashes when the thread of its VST editors automates a parameter in Touch or Latch: only
// its other threads know the tempo.
bool AudioEffect::TakesEditsWithBlocks() {
    char host[256] = "";
    CallHost(audioMasterGetProductString, 0, 0, host);
    return std::strcmp(host, "Ardour") == 0;
}

void AudioEffect::TellEdits() {
    if (!edits_) return;
    for (const auto& [opcode, index] : edits_->TakeAll())
        CallHost(opcode, index, 0, nullptr,
                 opcode == audioMasterAutomate ? getParameter(index) : 0);
}

VstIntPtr AudioEffect::CallHost(VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr,
                                float opt) {
    const EditorsLock::HostCall call;
    // The thread that closes the effect waits for the editors, perhaps with the host's lock.
    if (call.IsByHolder() && isAwaitingEditors_) return 0;
    const bool isEdit = opcode == audioMasterBeginEdit || opcode == audioMasterAutomate ||
                        opcode == audioMasterEndEdit;
    if (isEdit && edits_ && call.IsByHolder()) {
        edits_->Add({opcode, index});
        // There may be no block before the user quits, who has something to save.
        return opcode == audioMasterAutomate ? CallHost(audioMasterUpdateDisplay) : 1;
    }
    return audioMaster_ ? audioMaster_(&effect_, opcode, index, value, ptr, opt) : 0;
}

bool AudioEffect::GetEditorRect(ERect** rect) {
    const EditorsLock lock;
    // An editor may have to make its views to know its size.
    if (!MayHaveViews()) editorThread_ = std::this_thread::get_id();
    return editor_->getRect(rect);
}

bool AudioEffect::OpenEditor(unsigned long window) {
    if (EditorsLock::IsInHostCall()) {
        EditorsLock::DoOrLeave(
            this, [=, this] { OpenEditor(window); }, EditorsLock::Dialogs::Wait);
        return true;
    }
    const EditorsLock lock;
    editorThread_ = std::this_thread::get_id();
    auto hostWindow = std::make_unique<HostWindow>(window);
    const bool opened = editor_->open(hostWindow->View());
    // An editor that was open already has moved: only now may the old window go.
    hostWindow_ = std::move(hostWindow);
    return opened;
}

// In this order, since left work that is done in between may make views.
bool AudioEffect::MayNeedClosing() const {
    return EditorsLock::HasLeftWork(this) || MayHaveViews();
}

void AudioEffect::CloseEditor() {
    if (editor_) editor_->close();
    hostWindow_.reset();
    editorThread_ = std::thread::id();
}

// Unlike the editor, the effect is gone when the host's call returns: this cannot be left to
// others.
void AudioEffect::CloseEditorForGood() {
    isAwaitingEditors_ = true;
    const EditorsLock lock(EditorsLock::Dialogs::Cancel);
    isAwaitingEditors_ = false;
    CloseEditor();
    lock.DropLeftWork(this);
}

void AudioEffect::IdleEditor() {
    editor_->idle();
    if (MayHaveViews()) platform::appkit::TurnEventLoop();
}

VstInt32 AudioEffect::LoadChunk(void* data, VstInt32 byteSize, bool isPreset) {
    // On its own thread the editor follows at once. No other thread may have to wait for a dialog.
    std::optional<EditorsLock> lock;
    if (editorThread_ == std::this_thread::get_id()) lock.emplace();
    return setChunk(data, byteSize, isPreset);
}

VstIntPtr AudioEffect::dispatcher(VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr,
                                  float opt) {
    const auto writeText = [&](auto write) {
        return platform::WriteHostText(ptr, kVstMaxProgNameLen, [&](char* text) {
            write(text);
            return 0;
        });
    };

    switch (opcode) {
    case effOpen:
        if (TakesEditsWithBlocks()) edits_ = std::make_unique<platform::EditQueue>();
        open();
        return 0;
    case effClose:
        // Ardour only hides editors, and closes the effect on another thread than theirs.
        if (MayNeedClosing()) CloseEditorForGood();
        close();
        return 0;
    case effSetProgram:
        if (value >= 0 && value < effect_.numPrograms) setProgram(static_cast<VstInt32>(value));
        return 0;
    case effGetProgram:
        return getProgram();
    case effSetProgramName:
        if (ptr) setProgramName(static_cast<char*>(ptr));
        return 0;
    case effGetProgramName:
        return writeText([&](char* text) { getProgramName(text); });
    case effGetParamLabel:
        return writeText([&](char* text) { getParameterLabel(index, text); });
    case effGetParamDisplay:
        return writeText([&](char* text) { getParameterDisplay(index, text); });
    case effGetParamName:
        return writeText([&](char* text) { getParameterName(index, text); });
    case effSetSampleRate:
        setSampleRate(opt);
        return 0;
    case effSetBlockSize:
        setBlockSize(static_cast<VstInt32>(value));
        return 0;
    case effMainsChanged:
        value ? resume() : suspend();
        return 0;
    case effEditGetRect:
        return editor_ && ptr && GetEditorRect(static_cast<ERect**>(ptr));
    case effEditOpen:
        return editor_ && OpenEditor(reinterpret_cast<unsigned long>(ptr));
    case effEditClose:
        if (MayNeedClosing())
            EditorsLock::DoOrLeave(
                this, [this] { CloseEditor(); }, EditorsLock::Dialogs::Cancel);
        return 0;
    case effEditIdle:
        if (editor_) EditorsLock::DoOrSkip([this] { IdleEditor(); });
        return 0;
    case effIdentify:
        return CCONST('N', 'v', 'E', 'f');
    case effGetChunk:
        return ptr ? getChunk(static_cast<void**>(ptr), index != 0) : 0;
    case effSetChunk:
        if (value < 0 || value > std::numeric_limits<VstInt32>::max()) return 0;
        return LoadChunk(ptr, static_cast<VstInt32>(value), index != 0);
    default:
        return 0;
    }
}
