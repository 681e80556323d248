#pragma once

#include "SkinEngine/model/factory/CDependent.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/TListener.h"
#include "math/TIParametrizedFunction.h"

#include <functional>
#include <list>
#include <string>

namespace Vantor::AppEngine {

/// A read-only parameter, curve or surface, the Base, whose value is a formula over other objects:
/// its numbers are parameters, its calls with one argument curves, those with two surfaces. It
/// holds copies of their values, and passes on none of their gestures.
template <class Base, class Function>
class TFormulaObject : public Base, public CDependent, public virtual Core::IDisconnect {
public:
    using Formula = Math::TIParametrizedFunction<Function>;

    explicit TFormulaObject(std::unique_ptr<Formula> formula)
        : Base(formula->GetFunction(), false), formula_(std::move(formula)) {}

    /// The source outlives this object, or Disconnect comes first.
    template <class Source>
    void Bind(const std::string& name, const Source& source) {
        CBinding& binding = bindings_.emplace_back([this, name, &source] {
            Set(name.c_str(), source.GetValue());
            this->NotifyValueChanged();
        });
        binding.listener.ListenTo(&source.GetValueChangedEvent());
        binding.Update();
    }

    /// Keeps the last values.
    void Disconnect() override {
        ForgetSources();
        for (CBinding& binding : bindings_) // one of them may be running
            binding.listener.ListenTo(nullptr);
    }

private:
    struct CBinding {
        explicit CBinding(std::function<void()> itsUpdate) : update(std::move(itsUpdate)) {}
        void Update() { update(); }

        std::function<void()> update;
        Core::TListener<CBinding> listener{this, &CBinding::Update};
    };

    void Set(const char* name, double value) { formula_->SetParameter(name, value); }
    void Set(const char* name, const Math::IFunction& curve) {
        formula_->SetFunctionParameter(name, curve);
    }
    void Set(const char* name, const Math::IBinaryFunction& surface) {
        formula_->SetBinaryFunctionParameter(name, surface);
    }

    std::unique_ptr<Formula> formula_;
    std::list<CBinding> bindings_;
};

} // namespace Vantor::AppEngine
