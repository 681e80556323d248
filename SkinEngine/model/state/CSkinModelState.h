#pragma once

#include "foundation/Serialization/ISerializable.h"

#include <memory>

namespace Vantor::Runtime {
class IDynamicObjectsDictionary;
}

namespace Vantor::AppEngine {

/// The values of a model's persistent writable objects and the counts of its persistent
/// collections, by identifier. It holds copies, so it outlasts the model: this is what a skin
/// window keeps while it is closed. CSkinModel::CollectState and ApplyState fill and use it.
class CSkinModelState : public Serialization::ISerializable {
public:
    /// Documents come from anywhere, and every item of a collection takes time to build.
    static constexpr int kMaxCollectionCount = 4096;

    CSkinModelState();
    ~CSkinModelState() override;

    void Clear();
    void Collect(const Runtime::IDynamicObjectsDictionary& persistentObjects);
    /// Skips what the dictionary does not have, or has as another kind. Returns copies of that and
    /// of the numbers that were beyond the range of their parameter.
    std::unique_ptr<CSkinModelState> Apply(Runtime::IDynamicObjectsDictionary& persistentObjects,
                                           bool isIncremental) const;
    /// Whether any value would be taken as it is.
    bool IsAnyTaken(const Runtime::IDynamicObjectsDictionary& persistentObjects) const;

    /// Adds copies of the source's values, but for those that `except`, which may be this, has too.
    void Add(const CSkinModelState& source, const CSkinModelState& except);
    /// Has each property go on with what its namesake has loaded; see ILoadOnDemand.
    void TakeOver(const CSkinModelState& predecessor);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    struct CLists;

    std::unique_ptr<CLists> lists_;
};

} // namespace Vantor::AppEngine
