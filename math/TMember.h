#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/Serialization/TypedObjects.h"
#include "math/Constants.h"
#include "math/TBinaryFunction.h"
#include "math/TFunction.h"

#include <type_traits>

namespace Vantor::Math {

/// A function object that another one is built from. It is never null: a default stands in for a
/// missing one. A borrowed object, such as a shared instance of the library, is neither deleted nor
/// changed: reading replaces it, or changes a clone. A copy owns a clone.
template <class Interface>
class TMember {
public:
    TMember() { SetDefault(); }
    TMember(Interface* object, bool isOwned) { Set(object, isOwned); }
    TMember(const TMember& other) : object_(other->Clone(), true) {}
    TMember& operator=(const TMember&) = delete;

    /// Null gives the default.
    void Set(Interface* object, bool isOwned) {
        if (!object) return SetDefault();
        object_.Set(object, isOwned);
    }

    const Interface* operator->() const { return object_.GetObject(); }

    bool Write(Serialization::IWriteDataStream& stream, const char* name) const {
        return stream.WriteObject(name, Serialization::CTypeSerializer(object_.GetObject()));
    }

    /// False when the stream holds no such object. The member then stays in an increment, and
    /// becomes the default otherwise.
    bool Read(const Serialization::IReadDataStream& stream, const char* name) {
        CReader reader(object_);
        if (stream.ReadObject(name, reader)) return true;
        if (!stream.IsIncremental()) SetDefault();
        return false;
    }

private:
    using Holder = Core::TOwnershipWithClone<Interface>;

    /// Takes a stored null for a missing object.
    class CReader : public Serialization::IDeSerialize {
    public:
        explicit CReader(Holder& object) : object_(object) {}

        bool DeSerialize(const Serialization::IReadDataStream& stream) override {
            bool isNull = false;
            if (stream.ReadBool("isNull", isNull) && isNull) return false;
            return Serialization::TOwnershipWithCloneTypeDeSerializer<Interface>(object_)
                .DeSerialize(stream);
        }

    private:
        Holder& object_;
    };

    void SetDefault() {
        if constexpr (std::is_same_v<Interface, IConstant>)
            object_.Set(new CConstant, true);
        else if constexpr (std::is_same_v<Interface, IFunction>)
            object_.Set(TFunction<FunctionsLibrary::Identity>::GetInstance(), false);
        else
            object_.Set(TBinaryFunction<FunctionsLibrary::Average>::GetInstance(), false);
    }

    Holder object_;
};

} // namespace Vantor::Math
