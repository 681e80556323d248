#include "plugin_host/vst/CVSTHostParamAdapter.h"

#include "datamodel/Objects/texts/IParamValueToText.h"
#include "datamodel/Objects/texts/ValueText.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/CCharString.h"
#include "plugin_host/vst/Dispatch.h"

#include <atomic>
#include <cmath>

namespace Vantor::Audio::VSTHost {

using namespace DataModel::Objects;

/// The way from the converters to the plug-in.
struct CVSTHostParamAdapter::CLink {
    System::CCriticalSection lock;
    AEffect* effect = nullptr;
    std::atomic<bool> isTryingValue = false;
};

class CVSTHostParamAdapter::CValueToText : public IParamValueToText {
public:
    CValueToText(std::shared_ptr<CLink> link, int index) : link_(std::move(link)), index_(index) {}

    void ToText(char*& text, double value) const override {
        const Core::CAutoLock lock(link_->lock);
        const std::string shown = link_->effect ? Show(*link_->effect, value) : "";
        text = shown.empty() ? nullptr : Core::StringDuplicate(shown.c_str());
    }
    bool FromText(const char* text, double* value) const override {
        return ParseValueText(text, value, kFloat);
    }
    IParamValueToText* Clone() const override { return new CValueToText(*this); }

private:
    /// A plug-in can only show the value that it has: any other is set for a moment.
    std::string Show(AEffect& effect, double value) const {
        const float current = effect.getParameter(&effect, index_);
        const auto wanted = static_cast<float>(value);
        if (wanted == current) return AskText(effect, effGetParamDisplay, index_);

        link_->isTryingValue = true;
        effect.setParameter(&effect, index_, wanted);
        const std::string shown = AskText(effect, effGetParamDisplay, index_);
        effect.setParameter(&effect, index_, current);
        link_->isTryingValue = false;
        return shown;
    }

    std::shared_ptr<CLink> link_;
    int index_;
};

CVSTHostParamAdapter::CVSTHostParamAdapter(AEffect& effect, int index)
    : effect_(effect), index_(index), link_(std::make_shared<CLink>()) {
    link_->effect = &effect;
    CParamInfo& info = GetInfo();
    info.SetName(AskText(effect, effGetParamName, index).c_str());
    info.SetUnit(AskText(effect, effGetParamLabel, index).c_str());
    info.SetMax(1);
    info.SetValueToText(new CValueToText(link_, index), true);
}

double CVSTHostParamAdapter::GetValue() const {
    return effect_.getParameter(&effect_, index_);
}

void CVSTHostParamAdapter::SetValue(double value) {
    if (!std::islessgreater(value, GetValue())) return;
    effect_.setParameter(&effect_, index_, static_cast<float>(value));
    NotifyValueChanged();
}

void CVSTHostParamAdapter::OnAutomated() {
    // Some plug-ins report whatever they are told.
    if (!link_->isTryingValue) NotifyValueChanged();
}

void CVSTHostParamAdapter::Detach() {
    const Core::CAutoLock lock(link_->lock);
    link_->effect = nullptr;
}

CVSTHostParamsAdapter::CVSTHostParamsAdapter(AEffect& effect) {
    for (int index = 0; index < effect.numParams; ++index)
        params_.emplace_back(effect, index);
}

CVSTHostParamAdapter* CVSTHostParamsAdapter::Find(int index) {
    return index >= 0 && index < GetCount() ? &params_[index] : nullptr;
}

void CVSTHostParamsAdapter::Detach() {
    for (CVSTHostParamAdapter& param : params_)
        param.Detach();
}

} // namespace Vantor::Audio::VSTHost
