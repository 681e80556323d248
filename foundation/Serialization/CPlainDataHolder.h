#pragma once

#include "foundation/Serialization/IDataHolder.h"

#include <cstring>
#include <string>

namespace Vantor::Serialization {

/// The codes are part of stored documents.
enum class EDataKind : int {
    Empty = -1,
    Object = 0,
    Bool = 1,
    Int = 2,
    Float = 3,
    Double = 4,
    String = 5,
    Data = 6,
};

/// The kinds of value that are a block of bytes, for the holders that differ only in how they keep
/// a nested object. Numbers are held in machine byte order, texts with their terminator; the null
/// string and the empty block are no bytes at all.
class CPlainDataHolder : public IDataHolder {
public:
    bool GetBool(bool& out) const override;
    bool GetInt(int& out) const override { return Get(EDataKind::Int, out); }
    bool GetFloat(float& out) const override { return Get(EDataKind::Float, out); }
    bool GetDouble(double& out) const override { return Get(EDataKind::Double, out); }
    bool GetString(char*& out) const override;
    bool GetData(void*& out, int& size) const override;

    bool SetBool(const bool& value) override { return Set(EDataKind::Bool, &value, sizeof value); }
    bool SetInt(const int& value) override { return Set(EDataKind::Int, &value, sizeof value); }
    bool SetFloat(const float& value) override {
        return Set(EDataKind::Float, &value, sizeof value);
    }
    bool SetDouble(const double& value) override {
        return Set(EDataKind::Double, &value, sizeof value);
    }
    bool SetString(const char* value) override;
    bool SetData(const void* data, int size) override;

    // Whether the holder has a value of this kind that is equal.
    bool Equals(const bool& value) const;
    bool Equals(const int& value) const;
    bool Equals(const float& value) const;
    bool Equals(const double& value) const;
    bool Equals(const char* value) const;
    bool Equals(const void* data, int size) const;

protected:
    /// Sets kind and bytes; the holder of a nested object drops it first.
    virtual bool Set(EDataKind kind, const void* data, int size);

    template <class T>
    bool Get(EDataKind kind, T& out) const {
        if (kind_ != kind || bytes_.size() != sizeof out) return false;
        std::memcpy(&out, bytes_.data(), sizeof out);
        return true;
    }

    EDataKind kind_ = EDataKind::Empty;
    std::string bytes_;
};

} // namespace Vantor::Serialization
