/*
 * Pairs a name with a number or text, with a borrowed object or with an owned object of varying
 * class, and stores each pair under the keys "name" and "value". Reading tries both parts whatever
 * the first gives, and what a missing part means depends on whether the stream is incremental. The
 * owning record leaves creating and replacing its object to TRuntimeDeSerializer and only settles
 * who deletes what.
 */
#pragma once

#include "foundation/Serialization/TypedObjects.h"

#include <concepts>
#include <memory>

// The records of lists whose elements carry their own name.

namespace Vantor::Serialization {

/// A number or a text (as CCharString).
template <class T>
class TSerializableNamedValue : public ISerializable {
public:
    // ReadList appends elements without arguments and then reads into them, so a record kept in
    // such a list needs this constructor.
    TSerializableNamedValue() = default;
    TSerializableNamedValue(const char* name, const T& value) : name_(name), value_(value) {}

    const char* GetName() const { return name_; }
    const T& GetValue() const { return value_; }

    bool Serialize(IWriteDataStream& stream) const override {
        return WriteValue(stream, "name", name_) & WriteValue(stream, "value", value_);
    }

    bool DeSerialize(const IReadDataStream& stream) override {
        constexpr bool isText = std::same_as<T, Core::CCharString>;
        // The single & runs both reads, so a value is still taken when the name is missing.
        const bool isRead = ReadValue(stream, "name", name_) & ReadValue(stream, "value", value_);
        return isRead || (isText && stream.IsIncremental());
    }

private:
    Core::CCharString name_;
    T value_{};
};

/// An object that is there already and belongs to somebody else.
template <class T>
class TSerializableNamedPointer : public ISerializable {
public:
    TSerializableNamedPointer(const char* name, T* object) : name_(name), object_(object) {}

    const char* GetName() const { return name_; }

    bool Serialize(IWriteDataStream& stream) const override {
        return WriteValue(stream, "name", name_) & stream.WriteObject("value", *object_);
    }

    bool DeSerialize(const IReadDataStream& stream) override {
        const bool isRead = ReadValue(stream, "name", name_) & stream.ReadObject("value", *object_);
        // An increment may leave out either part; a full document must hold both.
        return isRead || stream.IsIncremental();
    }

private:
    Core::CCharString name_;
    // Dereferenced unchecked by both directions, so it must not be null and must outlive the
    // record.
    T* object_;
};

/// An object of a class that is stored with it, owned; null is allowed.
template <class Interface>
class TSerializableNamedTypedPointer : public ISerializable {
public:
    TSerializableNamedTypedPointer() = default;
    TSerializableNamedTypedPointer(const char* name, std::unique_ptr<Interface> object)
        : name_(name), object_(std::move(object)) {}

    const char* GetName() const { return name_; }
    // Stays owned by the record; DeSerialize may delete it and put another in its place.
    const Interface* GetObject() const { return object_.get(); }
    Interface* GetObject() { return object_.get(); }

    bool Serialize(IWriteDataStream& stream) const override {
        return WriteValue(stream, "name", name_) &
               stream.WriteObject("value", CTypeSerializer(object_.get()));
    }

    bool DeSerialize(const IReadDataStream& stream) override {
        const bool hasName = ReadValue(stream, "name", name_);
        // The reader changes only this local pointer and never deletes, so object_ still owns the
        // old object until the two are compared.
        Interface* object = object_.get();
        TRuntimeDeSerializer<Interface> reader(object);
        const bool isRead = stream.ReadObject("value", reader);
        if (!isRead && !stream.IsIncremental()) object = nullptr;
        // Resetting to the same pointer would delete the object that was just updated and keep a
        // dangling pointer to it.
        if (object != object_.get()) object_.reset(object);
        return (hasName && isRead) || stream.IsIncremental();
    }

private:
    Core::CCharString name_;
    std::unique_ptr<Interface> object_;
};

} // namespace Vantor::Serialization
