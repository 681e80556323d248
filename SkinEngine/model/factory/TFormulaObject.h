#pragma once

#include "SkinEngine/model/factory/CDependent.h"
#include "datamodel/CChangeStep.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/TListener.h"
#include "math/CFunctionSize.h"
#include "math/Constants.h"
#include "math/TIParametrizedFunction.h"

#include <bit>
#include <cstdint>
#include <functional>
#include <list>
#include <optional>
#include <string>
#include <utility>

namespace Vantor::AppEngine {

/// A read-only parameter, curve or surface, the Base, whose value is a formula over other objects:
/// its numbers are parameters, its calls with one argument curves, those with two surfaces. It
/// holds copies of their values, and passes on none of their gestures. A curve or surface that
/// would make it too large counts as 0. A number that has not changed, be it a source or the
/// result, notifies nobody.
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
        CBinding& binding =
            bindings_.emplace_back([this, name, &source, last = CNumber()]() mutable {
                DataModel::CChangeStep step;
                if constexpr (std::is_same_v<decltype(source.GetValue()), double>) {
                    if (!step.Spend(size_.GetBytes())) return;
                    const double value = source.GetValue();
                    if (!last.Change(value)) return;
                    formula_->SetParameter(name.c_str(), value);
                } else {
                    if (!step.Spend()) return;
                    Set(name.c_str(), source.GetValue());
                }
                if (HasChanged()) this->NotifyValueChanged();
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
    struct CNumber {
        /// False when it has that value already.
        bool Change(double value) {
            const auto next = std::bit_cast<std::uint64_t>(value); // so NaN equals NaN
            return std::exchange(bits, next) != next;
        }

        std::optional<std::uint64_t> bits;
    };

    struct CBinding {
        explicit CBinding(std::function<void()> itsUpdate) : update(std::move(itsUpdate)) {}
        void Update() { update(); }

        std::function<void()> update;
        Core::TListener<CBinding> listener{this, &CBinding::Update};
    };

    bool HasChanged() {
        if constexpr (std::is_same_v<Function, Math::IConstant>)
            return result_.Change(this->GetValue());
        return true;
    }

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
        DataModel::CChangeStep().Spend(size_); // the copy is made: it is later steps that pay
        return !size_.IsTooLarge();
    }

    std::unique_ptr<Formula> formula_;
    Math::CFunctionSize size_;
    CNumber result_; // of a parameter
    std::list<CBinding> bindings_;
};

} // namespace Vantor::AppEngine
