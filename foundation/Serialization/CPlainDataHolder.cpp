#include "foundation/Serialization/CPlainDataHolder.h"

#include <string_view>

namespace Vantor::Serialization {

bool CPlainDataHolder::GetBool(bool& out) const {
    // The byte may come from a file, where any value but 0 stands for true.
    unsigned char byte;
    if (!Get(EDataKind::Bool, byte)) return false;
    out = byte != 0;
    return true;
}

bool CPlainDataHolder::GetString(char*& out) const {
    if (kind_ != EDataKind::String) return false;
    if (bytes_.empty()) {
        out = nullptr;
        return true;
    }
    // Bytes from a file need not end with a terminator.
    out = new char[bytes_.size() + 1];
    std::memcpy(out, bytes_.c_str(), bytes_.size() + 1);
    return true;
}

bool CPlainDataHolder::GetData(void*& out, int& size) const {
    if (kind_ != EDataKind::Data) return false;
    char* copy = bytes_.empty() ? nullptr : new char[bytes_.size()];
    if (copy) std::memcpy(copy, bytes_.data(), bytes_.size());
    out = copy;
    size = static_cast<int>(bytes_.size());
    return true;
}

bool CPlainDataHolder::SetString(const char* value) {
    return Set(EDataKind::String, value, value ? static_cast<int>(std::strlen(value)) + 1 : 0);
}

bool CPlainDataHolder::SetData(const void* data, int size) {
    return size >= 0 && Set(EDataKind::Data, data, size);
}

bool CPlainDataHolder::Set(EDataKind kind, const void* data, int size) {
    kind_ = kind;
    bytes_.assign(size ? static_cast<const char*>(data) : "", size);
    return true;
}

bool CPlainDataHolder::Equals(const bool& value) const {
    bool held;
    return GetBool(held) && held == value;
}

bool CPlainDataHolder::Equals(const int& value) const {
    int held;
    return GetInt(held) && held == value;
}

bool CPlainDataHolder::Equals(const float& value) const {
    float held;
    return GetFloat(held) && held == value;
}

bool CPlainDataHolder::Equals(const double& value) const {
    double held;
    return GetDouble(held) && held == value;
}

bool CPlainDataHolder::Equals(const char* value) const {
    if (kind_ != EDataKind::String || !value || bytes_.empty())
        return kind_ == EDataKind::String && !value && bytes_.empty();
    return std::strcmp(bytes_.c_str(), value) == 0;
}

bool CPlainDataHolder::Equals(const void* data, int size) const {
    if (kind_ != EDataKind::Data || size < 0) return false;
    return bytes_ == std::string_view(size ? static_cast<const char*>(data) : "", size);
}

} // namespace Vantor::Serialization
