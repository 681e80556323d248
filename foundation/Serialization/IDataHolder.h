#pragma once

namespace Vantor::Serialization {

class ISerialize;
class IDeSerialize;

/// One value of any kind. A getter of another kind returns false and leaves its out-arguments
/// alone; texts and blocks are new char[] copies that belong to the caller.
class IConstDataHolder {
public:
    virtual ~IConstDataHolder() = default;
    virtual bool GetBool(bool& out) const = 0;
    virtual bool GetInt(int& out) const = 0;
    virtual bool GetFloat(float& out) const = 0;
    virtual bool GetDouble(double& out) const = 0;
    virtual bool GetString(char*& out) const = 0;
    virtual bool GetData(void*& out, int& size) const = 0;
    virtual bool GetObject(IDeSerialize& object) const = 0;
};

class IDataHolder : public IConstDataHolder {
public:
    virtual bool SetBool(const bool& value) = 0;
    virtual bool SetInt(const int& value) = 0;
    virtual bool SetFloat(const float& value) = 0;
    virtual bool SetDouble(const double& value) = 0;
    virtual bool SetString(const char* value) = 0;
    virtual bool SetData(const void* data, int size) = 0;
    virtual bool SetObject(const ISerialize& object) = 0;
};

} // namespace Vantor::Serialization
