#pragma once

#include <string>

namespace Vantor::Audio::Plugin {

/// The family of products that a plug-in belongs to, and which of its editions it is. Texts are
/// never null.
class IPackageInfo {
public:
    virtual const char* GetVendor() const = 0;
    virtual const char* GetFamilyName() const = 0;
    virtual const char* GetSubName() const = 0;
    virtual ~IPackageInfo() = default;
};

class CPackageInfo : public IPackageInfo {
public:
    /// Null stands for the empty text.
    CPackageInfo(const char* vendor, const char* familyName, const char* subName);

    const char* GetVendor() const override { return vendor_.c_str(); }
    const char* GetFamilyName() const override { return familyName_.c_str(); }
    const char* GetSubName() const override { return subName_.c_str(); }

    void CopyFrom(const IPackageInfo& source);

private:
    std::string vendor_;
    std::string familyName_;
    std::string subName_;
};

} // namespace Vantor::Audio::Plugin
