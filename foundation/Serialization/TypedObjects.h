#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/ICommand.h"
#include "foundation/Runtime/CObjectsFactory.h"
#include "foundation/Serialization/Values.h"

// Members whose concrete class varies are stored with the identifier of their class, so that
// reading can create them. These adapters are made on the stack for one WriteObject or ReadObject.

namespace Vantor::Serialization {

/// Writes an object, or that there is none, with its class.
class CTypeSerializer : public ISerialize {
public:
    explicit CTypeSerializer(const ITypeSerializable* object) : object_(object) {}
    bool Serialize(IWriteDataStream& stream) const override;

private:
    const ITypeSerializable* object_;
};

/// Reads what CTypeSerializer wrote as the object's own values.
bool ReadTypedContent(const IReadDataStream& stream, ITypeSerializable& object);

/// Reads into the object that a pointer refers to when it is of the stored class, and lets the
/// pointer refer to a new object otherwise, or to none. Never deletes the previous object: the
/// pointer's owner compares. The command, if any, gets each new object before its values are read.
template <class Interface>
class TRuntimeDeSerializer : public IDeSerialize {
public:
    using CreatedCommand = Core::TIArgCommand<Interface&>;

    explicit TRuntimeDeSerializer(Interface*& object, CreatedCommand* onCreated = nullptr)
        : object_(object), onCreated_(onCreated) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        bool isNull = false;
        if (!stream.ReadBool("isNull", isNull) && !stream.IsIncremental()) return false;
        if (isNull) {
            object_ = nullptr;
            return true;
        }
        Core::CCharString classId;
        if (ReadValue(stream, "type", classId)) {
            if (!object_ || !(classId == object_->GetClassId())) return Create(stream, classId);
        } else if (!stream.IsIncremental()) {
            return false;
        }
        return object_ && ReadTypedContent(stream, *object_);
    }

private:
    bool Create(const IReadDataStream& stream, const char* classId) {
        auto object = Runtime::CreateObject<Interface>(classId);
        if (object && onCreated_) onCreated_->Execute(*object);
        if (object && !ReadTypedContent(stream, *object)) object.reset();
        object_ = object.release();
        return object_;
    }

    Interface*& object_;
    CreatedCommand* onCreated_;
};

/// Looks at a typed object without reading it.
class CTypeDeSerializerTester : public IDeSerialize {
public:
    bool DeSerialize(const IReadDataStream& stream) override;

    /// The stream holds changes for an object of the same class, which the reader must provide.
    bool NeedsObject() const { return needsObject_; }

private:
    bool needsObject_ = false;
};

/// Reads into a holder. A borrowed object, which others may use too, is never changed: changes go
/// to a clone, anything else makes a new object, and the holder then owns it. Keeps what it holds
/// when nothing usable is stored.
template <class Interface>
class TOwnershipWithCloneTypeDeSerializer : public IDeSerialize {
public:
    explicit TOwnershipWithCloneTypeDeSerializer(Core::TOwnershipWithClone<Interface>& holder)
        : holder_(holder) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        Interface* const held = holder_.GetObject();
        Interface* object = holder_.IsOwned() ? held : nullptr;
        if (held && !object) {
            CTypeDeSerializerTester tester;
            tester.DeSerialize(stream);
            if (tester.NeedsObject()) object = held->Clone();
        }
        if (TRuntimeDeSerializer<Interface>(object).DeSerialize(stream)) {
            holder_.Set(object, true);
            return true;
        }
        if (object != held) delete object;
        return stream.IsIncremental();
    }

private:
    Core::TOwnershipWithClone<Interface>& holder_;
};

} // namespace Vantor::Serialization
