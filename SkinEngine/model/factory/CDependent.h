#pragma once

#include <vector>

namespace Vantor::AppEngine {

/// An object that takes its value from others. It knows those of them that do so in turn, so that a
/// circle is found before it is closed.
class CDependent {
public:
    virtual ~CDependent() = default;

    /// False, and nothing noted, when the source depends on this object. Null is no dependent.
    bool DependOn(const CDependent* source);

protected:
    void ForgetSources() { sources_.clear(); }

private:
    std::vector<const CDependent*> sources_;
};

/// Makes an object with a Disconnect operation a dependent.
template <class Base>
class TDependent : public Base, public CDependent {
public:
    using Base::Base;

    void Disconnect() override {
        ForgetSources();
        Base::Disconnect();
    }
};

} // namespace Vantor::AppEngine
