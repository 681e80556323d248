/*
 * Lets a test act as a serialized object, present stored values as an increment and check single
 * values in one line. CScript hands the stream to the function a test supplied. CIncrement passes
 * reads on to another stream and changes just the answer of IsIncremental, for nested objects too.
 * TextOf and IntOf turn a failed read into a fixed fallback, so a plain comparison can replace a
 * check of the result.
 */
#pragma once

#include "foundation/Serialization/Values.h"

#include <functional>
#include <string>

namespace Vantor::Serialization {

/// Serializes with whatever functions a test gives it.
class CScript : public ISerializable {
public:
    using Writer = std::function<bool(IWriteDataStream&)>;
    using Reader = std::function<bool(const IReadDataStream&)>;

    explicit CScript(Writer write) : write_(std::move(write)) {}
    // With a reader alone write_ stays empty, and calling Serialize would throw
    // std::bad_function_call; with a writer alone the same holds for DeSerialize.
    explicit CScript(Reader read) : read_(std::move(read)) {}
    CScript(Writer write, Reader read) : write_(std::move(write)), read_(std::move(read)) {}

    bool Serialize(IWriteDataStream& stream) const override { return write_(stream); }
    bool DeSerialize(const IReadDataStream& stream) override { return read_(stream); }

private:
    Writer write_;
    Reader read_;
};

/// Any set of values as an increment: only what it holds has changed.
class CIncrement : public IReadDataStream {
public:
    explicit CIncrement(const IReadDataStream& values) : values_(values) {}

    bool IsIncremental() const override { return true; }
    bool ReadBool(const char* name, bool& out) const override {
        return values_.ReadBool(name, out);
    }
    bool ReadInt(const char* name, int& out) const override { return values_.ReadInt(name, out); }
    bool ReadFloat(const char* name, float& out) const override {
        return values_.ReadFloat(name, out);
    }
    bool ReadDouble(const char* name, double& out) const override {
        return values_.ReadDouble(name, out);
    }
    bool ReadString(const char* name, char*& out) const override {
        return values_.ReadString(name, out);
    }
    bool ReadData(const char* name, void*& out, int& size) const override {
        return values_.ReadData(name, out, size);
    }
    bool ReadObject(const char* name, IDeSerialize& object) const override {
        // The nested object gets a stream of its own from values_, so it has to be wrapped again;
        // otherwise it would not learn that it reads an increment.
        CNested nested(object);
        return values_.ReadObject(name, nested);
    }

private:
    class CNested : public IDeSerialize {
    public:
        explicit CNested(IDeSerialize& object) : object_(object) {}
        bool DeSerialize(const IReadDataStream& stream) override {
            return object_.DeSerialize(CIncrement(stream));
        }

    private:
        IDeSerialize& object_;
    };

    // Not owned: the wrapped stream has to outlive this object.
    const IReadDataStream& values_;
};

/// The text held under a name, or "<none>".
inline std::string TextOf(const IReadDataStream& stream, const char* name) {
    Core::CCharString text;
    return ReadValue(stream, name, text) ? text.GetString() : "<none>";
}

/// The number held under a name, or -1.
inline int IntOf(const IReadDataStream& stream, const char* name) {
    int value = -1;
    stream.ReadInt(name, value);
    return value;
}

} // namespace Vantor::Serialization
