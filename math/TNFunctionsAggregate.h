#pragma once

#include "math/CFunctionList.h"

namespace Vantor::Math {

/// A function of one variable that is made of an ordered list of others. It either owns all of them
/// or none; a clone, and one that was read, owns them.
class TNFunctionsAggregate : public IFunction {
public:
    TNFunctionsAggregate(int count, bool isOwner) : functions_("item", count, isOwner) {}

    TNFunctionsAggregate* Clone() const override = 0;

    int GetCount() const { return functions_.GetCount(); }
    /// New places are empty.
    void SetCount(int count) { functions_.SetCount(count); }
    /// Does nothing beyond the count: the caller keeps the function then.
    void SetFunctionAt(int index, IFunction* function) {
        if (index < GetCount()) functions_.Set(index, function);
    }
    void TakeOwnership() { functions_.TakeOwnership(); }

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteObject("functions", functions_);
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        if (stream.ReadObject("functions", functions_)) return true;
        if (!stream.IsIncremental()) SetCount(0);
        return stream.IsIncremental();
    }

protected:
    CFunctionList functions_;
};

} // namespace Vantor::Math
