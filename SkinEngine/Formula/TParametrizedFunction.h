#pragma once

#include "SkinEngine/Formula/TFormulaClasses.h"
#include "foundation/Containers/TStdIterator.h"
#include "foundation/CoreUtilities/TTextMap.h"
#include "math/Proxies.h"
#include "math/TIParametrizedFunction.h"

#include <memory>
#include <vector>

namespace Vantor::Math {

/// A function and, by name, the objects in it that stand for its parameters. The formula builder
/// registers them while it builds the function they belong to.
template <class T>
class TParametrizedFunction : public TIParametrizedFunction<T> {
public:
    using Constant = typename TFormulaClasses<T>::Constant;

    void SetFunction(std::unique_ptr<T> function) { function_ = std::move(function); }

    void Add(const char* name, Constant* number) { numbers_[name].push_back(number); }
    void Add(const char* name, CFunctionProxy* proxy) { functions_[name].push_back(proxy); }
    void Add(const char* name, CBinaryFunctionProxy* proxy) {
        binaryFunctions_[name].push_back(proxy);
    }

    const T* GetFunction() const override { return function_.get(); }

    bool SetParameter(const char* name, double value) override {
        const auto found = Find(numbers_, name);
        if (found == numbers_.end()) return false;
        for (Constant* number : found->second)
            number->SetValue(value);
        return true;
    }
    bool SetFunctionParameter(const char* name, const IFunction& function) override {
        return Bind(functions_, name, function);
    }
    bool SetBinaryFunctionParameter(const char* name, const IBinaryFunction& function) override {
        return Bind(binaryFunctions_, name, function);
    }

    using typename TIParametrizedFunction<T>::NameIterator;
    std::unique_ptr<NameIterator> NewParameterNameIterator() const override {
        return NewIterator(numbers_);
    }
    std::unique_ptr<NameIterator> NewFunctionParameterNameIterator() const override {
        return NewIterator(functions_);
    }
    std::unique_ptr<NameIterator> NewBinaryFunctionParameterNameIterator() const override {
        return NewIterator(binaryFunctions_);
    }

private:
    template <class Object>
    using TNames = CoreUtilities::TTextMap<std::vector<Object*>>;

    template <class Names>
    static typename Names::const_iterator Find(const Names& names, const char* name) {
        return name ? names.find(name) : names.end();
    }

    /// All proxies of a name share one clone; the first one owns it.
    template <class Proxy, class Function>
    static bool Bind(const TNames<Proxy>& names, const char* name, const Function& function) {
        const auto found = Find(names, name);
        if (found == names.end()) return false;
        Function* clone = function.Clone();
        for (Proxy* proxy : found->second)
            proxy->SetTarget(clone, proxy == found->second.front());
        return true;
    }

    template <class Names>
    static std::unique_ptr<NameIterator> NewIterator(const Names& names) {
        using Iterator = Containers::TStdConstValueIterator<const char*, Names,
                                                            Containers::TStdPairFirstValueAccess>;
        return std::make_unique<Iterator>(names);
    }

    TNames<Constant> numbers_;
    TNames<CFunctionProxy> functions_;
    TNames<CBinaryFunctionProxy> binaryFunctions_;
    std::unique_ptr<T> function_;
};

} // namespace Vantor::Math
