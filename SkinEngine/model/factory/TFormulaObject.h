#pragma once

#include "SkinEngine/model/factory/CDependent.h"
#include "datamodel/CChangeStep.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/TListener.h"
#include "math/CFunctionSize.h"
#include "math/Constants.h"
#include "math/TIParametrizedFunction.h"

#include <functional>
#include <list>
#include <string>

namespace Vantor::AppEngine {

/// A read-only parameter, curve or surface, the Base, whose value is a formula over other objects:
/// its numbers are parameters, its calls with one argument curves, those with two surfaces. It
/// holds copies of their values, and passes on none of their gestures. A curve or surface that
/// would make it too large counts as 0.
template <class Base, class Function>
class TFormulaObject : public Base, public CDependent, public virtual Core::IDisconnect {
public:
    using Formula = Math::TIParametrizedFunction<Function>;

    explicit TFormulaObject(std::unique_ptr<Formula> formula)
        : Base(formula->GetFunction(), false), formula_(std::move(formula)),
          size_(*formula_->GetFunction()) {}

    /// The source outlives this object, or Disconnect comes first.
    template <class Source>
    void Bind(const std::string& name, const Source& source) {
        CBinding& binding = bindings_.emplace_back([this, name, &source] {
            DataModel::CChangeStep step;
            if (!step.Spend(size_.GetBytes())) return;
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
        if (Fits()) return;
        formula_->SetFunctionParameter(name, Math::CConstantFunction(0));
        Measure();
    }
    void Set(const char* name, const Math::IBinaryFunction& surface) {
        formula_->SetBinaryFunctionParameter(name, surface);
        if (Fits()) return;
        formula_->SetBinaryFunctionParameter(name, Math::CConstantBinaryFunction(0));
        Measure();
    }

    void Measure() { size_ = Math::CFunctionSize(*formula_->GetFunction()); }
    bool Fits() {
        Measure();
        return DataModel::CChangeStep().Spend(size_);
    }

    std::unique_ptr<Formula> formula_;
    Math::CFunctionSize size_;
    std::list<CBinding> bindings_;
};

} // namespace Vantor::AppEngine
